namespace Velorn.Game.Tests;

public sealed class UtilsTests : GameTest
{
    private readonly SceneObject thing;

    public UtilsTests() => thing = new SceneObject("Thing");

    [Theory]
    [InlineData(-30, 330)]
    [InlineData(720, 360)]
    [InlineData(360, 360)]
    [InlineData(361, 1)]
    [InlineData(-360, 0)]
    [InlineData(-725, 355)]
    public void AnglesAreNormalised(float angle, float expected) => Assert.Equal(expected, Utils.NormalizeAngle(angle));

    [Theory]
    [InlineData(350, -60, 60, -10)]
    [InlineData(200, -60, 60, -60)]
    [InlineData(70, -60, 60, 60)]
    [InlineData(20, 300, 60, 20)]
    public void AnglesAreClamped(float angle, float min, float max, float expected) =>
        Assert.Equal(expected, Utils.ClampAngle(angle, min, max));

    [Fact]
    public void AnglesBetweenDirectionsHaveASign()
    {
        Assert.Equal(90, Utils.AngleSigned(Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY), 3);
        Assert.Equal(-90, Utils.AngleSigned(Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY), 3);
    }

    [Fact]
    public void AnObjectChangesOneFrameAfterItsDelay()
    {
        thing.SetActive(false, 0.5f);
        Pass(0.5f);
        Assert.True(thing.Active);
        PassFrames(1);
        Assert.False(thing.Active);
    }

    [Fact]
    public void APauseHoldsBackGameTimeOnly()
    {
        World.Time.Scale = 0;
        thing.SetActive(false, 0.1f);
        var other = new SceneObject("Other");
        other.SetActive(false, 0.1f, ignoreTimeScale: true, destroyAfter: true);
        Pass(1);
        Assert.True(thing.Active);
        Assert.False(other.Exists());
    }

    [Fact]
    public void NoDelayActsAtOnceAndDestroysNothing()
    {
        thing.SetActive(false, -1, ignoreTimeScale: false, destroyAfter: true);
        Assert.False(thing.Active);
        PassFrames(2);
        Assert.True(thing.Exists());
    }

    [Fact]
    public void CancellingDropsTheEarliestChange()
    {
        thing.SetActive(false, 0.1f);
        thing.SetActive(false, 0.3f);
        thing.CancelDelayedSetActive();
        Pass(0.2f);
        Assert.True(thing.Active);
        Pass(0.2f);
        Assert.False(thing.Active);
    }

    [Fact]
    public void WhatAnActivationCancelsInTheSamePassIsNotApplied()
    {
        var second = new SceneObject("Second", active: false);
        var first = new SceneObject("First", active: false);
        first.Add<Canceller>().Victim = second;
        first.SetActive(true, 0.1f);
        second.SetActive(true, 0.1f);
        Pass(0.3f);
        Assert.True(first.Active);
        Assert.False(second.Active);
    }

    [Fact]
    public void ANewSceneDropsWhatIsPending()
    {
        thing.SetActive(false, 0.1f);
        new SceneObject("Next").Add<Utils>();
        Pass(0.5f);
        Assert.True(thing.Active);
    }

    [Fact]
    public void ABatchGoesOutByDelay()
    {
        var heard = thing.Add<Listener>();
        Messenger Record(string method, float delay) => new() { target = thing, methodName = method, delay = delay };

        Utils.instance!.MessengerSend([Record("Late", 2), Record("First", 0), Record("Middle", 1), Record("AlsoMiddle", 1)]);
        Assert.Empty(heard.Calls);
        PassFrames(1);
        Assert.Equal(["First"], heard.Calls);
        Pass(1);
        Assert.Equal(["First", "Middle"], heard.Calls);
        PassFrames(1);
        Assert.Equal(["First", "Middle", "AlsoMiddle"], heard.Calls);
        Pass(1.05f);
        Assert.Equal(["First", "Middle", "AlsoMiddle", "Late"], heard.Calls);
    }

    [Fact]
    public void ARecordCanWakeItsTarget()
    {
        thing.SetActive(false);
        var heard = thing.Add<Listener>();
        new Messenger { target = thing, methodName = "First" }.Send();
        Assert.Empty(heard.Calls);
        new Messenger { target = thing, methodName = "First", delay = 3, forceActive = true }.Send();
        Assert.Equal(["First"], heard.Calls);
        new Messenger { methodName = "First" }.Send();
        new Messenger { target = thing, methodName = "Unknown" }.Send();
    }

    [Fact]
    public void AComponentRecordTellsItsCinematicEveryTime()
    {
        ExpectsErrors = true;
        var cinematic = new SceneObject("Cinematic").Add<KineScript>();
        var record = new SceneObject("Step").Add<COMPONENT_Messenger>();
        cinematic.EventIsDoneIn(record.Object, 4, 2.5f);
        record.SetupKineEvent(cinematic, 2.5f, 4);
        record.Send();
        Assert.True(cinematic.IsEventAlreadyExecuted(record.Object, 4));

        record.Object.Send("ResetKineEvent");
        Assert.Null(record.currentKine);

        record.target = thing;
        record.methodName = "Unknown";
        record.Send();
        Assert.Equal(1, Log.ErrorCount);
    }

    [Fact]
    public void PlacesHaveHelpers()
    {
        var child = new SceneObject("Child", thing, active: false);
        new SceneObject("Grandchild", child);
        Assert.Same(child, thing.FindChildEvenInactive("Child"));
        Assert.Null(thing.FindChildEvenInactive("Grandchild"));

        thing.WorldAngles = new Vector3(0, 350, 0);
        Assert.Equal(370, thing.GetClosestVersion(new Vector3(0, 10, 0)).Y, 2);
        thing.WorldAngles = new Vector3(0, 10, 0);
        Assert.Equal(350, thing.GetClosestVersion(new Vector3(0, 350, 0)).Y, 2);

        thing.Position = new Vector3(1, 2, 0);
        thing.RotateAroundPivot(new Vector3(0, 2, 0), new Vector3(0, 90, 0));
        Assert.Equal(-1, thing.Position.Z, 4);
    }

    private sealed class Listener : Component
    {
        public readonly List<string> Calls = [];

        private void First() => Calls.Add("First");

        private void Middle() => Calls.Add("Middle");

        private void AlsoMiddle() => Calls.Add("AlsoMiddle");

        private void Late() => Calls.Add("Late");
    }

    private sealed class Canceller : Component
    {
        public SceneObject? Victim;

        protected override void OnEnable() => Victim.CancelDelayedSetActive();
    }
}

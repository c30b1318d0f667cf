using Velorn.Game.Tests;
using Velorn.Templates;

namespace Velorn.Tests;

/// <summary>The first half of chapter 3 in one go, and from each checkpoint to the next, as whoever loads a saved game plays it.</summary>
public sealed class Chapter3RunTests : GameTest
{
    private static readonly (string Name, Action<Chapter3Player> Play)[] way = Chapter3Player.Way;

    public static TheoryData<string> Checkpoints => [.. way.Select(part => part.Name)];

    private static string Saved => VelornSave.GetString("Last_Checkpoint", "", true);

    /// <summary>On a fast display.</summary>
    [Fact]
    public void IsPlayedInOneGo()
    {
        var player = Load("Start", framesPerSecond: 144);
        way.PlayAll(player);
        Assert.Equal("Signals", Saved);
    }

    [Theory, MemberData(nameof(Checkpoints))]
    public void GoesOnFrom(string checkpoint)
    {
        var player = Load(checkpoint);
        var at = Array.FindIndex(way, part => part.Name == checkpoint);
        way[at].Play(player);
        Assert.Equal(at + 1 < way.Length ? way[at + 1].Name : "Signals", Saved);
    }

    [Fact]
    public void WhatIsHiddenCanBeFound()
    {
        Load("Start").GoUnderTheFirstRoof();
        Assert.Null(World.FindAny("Recording7"));
        Load("Roofs2").ClimbTheHighestMast();
        Assert.True(TaserCustomizationManager.ColorIsUnlocked(ColorPack.ColorPackType.YELLOW));
        Load("Chimneys").LookIntoTheTallestChimney();
        Assert.False(World.FindAny("Santa")!.Active);
    }

    [Fact]
    public void SomebodyIsOnlyThereForWhoLooksThroughTheTelescope()
    {
        var player = Load("Roofs2");
        var (air, eyes) = (World.Stage.Surroundings, Controls.Instance!.view.Camera);
        var haze = air.FogDensity;
        // Twice, and by either key.
        foreach (var back in (ReadOnlySpan<InputAction>)[Robot.Actions.Cancel, Robot.Actions.Interact])
        {
            player.LookThroughTheTelescope(back);
            Assert.Equal((true, haze, false), (eyes.IsActiveAndEnabled, air.FogDensity, Controls.Instance!.control.IsPaused));
            Assert.DoesNotContain(World.All<TelescopeController>(includeInactive: true), one => one.there.Active);
        }
    }

    [Fact]
    public void TheWarmAirCarriesUpToTheHighRoof() => Load("Roofs1").LetTheVentCarryHim();

    [Fact]
    public void WhoeverFallsBeforeHeHasFlownIsShownHow()
    {
        // On the first roof, it shows from the start.
        Load("SecondRoof");
        Assert.True(IsShownAfter(Fall));
        // It doesn't stay until he flies.
        Pass(9);
        Assert.False(Controls.Hud.IsTutorialActive(InGameUIManager.Tutorials.JETPACK));
        Assert.False(IsShownAfter(() => Controls.Instance!.health.Damage(200)));
        Experience.Current.HasFlown = true;
        Assert.False(IsShownAfter(Fall));
        // Who flies and still falls is told how one lands. The pause has had that from the start.
        Assert.False(IsAdvised());
        Assert.Contains("DynHint_RoofsShort", Controls.Instance!.hints.Texts);
        Assert.False(IsShownAfter(Fall));
        // First she speaks, and he reads that.
        Assert.True(Controls.Hud.ShowsWords);
        Assert.False(IsAdvised());
        PassUntil(() => !Controls.Hud.ShowsWords, 8);
        Pass(0.4f);
        Assert.True(IsAdvised());

        static bool IsAdvised() => GUIController.Instance!.IsActiveTutorial("RoofsShort");

        bool IsShownAfter(Action death)
        {
            WakeAfter(death);
            Pass(4);
            return Controls.Hud.IsTutorialActive(InGameUIManager.Tutorials.JETPACK);
        }
    }

    /// <summary>She speaks of the clouds to whoever fell into them, line by line, whatever else killed him in between.</summary>
    [Fact]
    public void OnlyWhoFellHearsAboutTheClouds()
    {
        Load("Start");
        foreach (var (death, line) in (ReadOnlySpan<(Action, int)>)[(Burn, 0), (Fall, 1), (Burn, 0), (Burn, 0), (Fall, 2), (Fall, 3), (Burn, 0), (Fall, 4), (Fall, 0)])
        {
            WakeAfter(death);
            Pass(1);
            var said = Controls.Hud.dialogController!.Clip?.Name;
            Assert.Equal(line > 0 ? $"RespawnDialog_Level3_{line}_Part1" : null, said?.StartsWith("Respawn") == true ? said : null);
        }

        static void Burn() => Controls.Instance!.health.Burn(200);
    }

    /// <summary>Neither one that sits there nor one that flies up.</summary>
    [Theory]
    [InlineData("SecondRoof")]
    [InlineData("Roofs2")]
    [InlineData("Roofs3")]
    [InlineData("Chimneys2")]
    public void NobodyWakesWithABirdBeforeHisEyes(string checkpoint)
    {
        Load(checkpoint);
        AssertFree();
        WakeAfter(() => Controls.Instance!.health.Burn(200));
        AssertFree();

        void AssertFree()
        {
            for (var waited = 0; waited < 30; waited++)
            {
                Pass(0.1f);
                var eye = Controls.Instance!.view.Head.Position;
                Assert.DoesNotContain(World.All<MeshRenderer>(), part => part.Object is { Name: "Body", Parent.Name: "Dove" or "Bird" } && Vector3.Distance(part.Object.Position, eye) < 4);
            }
        }
    }

    /// <summary>Again and again at the gallery's first gap: after the fourth fall a hint is offered.</summary>
    [Fact]
    public void WhoKeepsFallingInTheGalleryIsHelped()
    {
        Load("Vanes");
        for (var fall = 1; fall <= 4; fall++)
        {
            Assert.False(Controls.Instance!.hints.IsOffered);
            // Past what notices that he flew too short.
            WakeAfter(() => Controls.Instance!.Object.Position = World.Find("LevelDesign/Vanes")!.ToWorld(new(2, -3, 11)));
            Pass(3);
        }
        Assert.True(Controls.Instance!.hints.IsOffered);
    }

    private static void Fall() => Controls.Instance!.Object.Position = new(20, -12, -20);

    private void WakeAfter(Action death)
    {
        var before = Controls.Instance!;
        death();
        PassUntil(() => Controls.Instance != before, 20);
    }

    /// <summary>Also at its outer edge, where one lands after the longest flight.</summary>
    [Fact]
    public void TheGallerysPorchIsAPlaceToComeBackTo()
    {
        Load("Roofs2");
        var gallery = World.Find("LevelDesign/Vanes")!;
        Controls.Instance!.Object.Position = gallery.ToWorld(new(3, 1.2f, -5));
        Pass();
        Assert.Equal("Vanes", Saved);
        Load("Vanes");
        Pass();
        var place = World.Find("LevelDesign/Vanes")!.ToLocal(Controls.Instance!.Object.Position);
        Assert.InRange(place.Z, 0, 1.4f);
        Assert.InRange(place.Y, 0.5f, 1.5f);

        void Pass()
        {
            for (var i = 0; i < 60; i++)
                World.Advance(1 / 60f);
        }
    }

    [Fact]
    public void TheArmsOfAWheelKeepTheirDistance()
    {
        Load("Vanes");
        for (var i = 0; i < 300; i++)
            World.Advance(1 / 60f);
        foreach (var wheel in World.Find("LevelDesign/Vanes")!.Children.Where(child => child.Name == "Wheel"))
        {
            var arms = wheel.FindChild("Axle/Star")!.Children.Where(child => child.Name == "Mine").ToArray();
            for (var i = 0; i < arms.Length; i++)
                Assert.Equal(360f / arms.Length, Angles.Between(arms[i].Forward, arms[(i + 1) % arms.Length].Forward), 0.5f);
        }
    }

    /// <summary>Near its hub, all arms of a wheel touch him at once.</summary>
    [Fact]
    public void AWheelOfLightHurtsOnceAtATime()
    {
        Load("Vanes");
        var player = Controls.Instance!;
        player.Object.Position = World.Find("LevelDesign/Vanes")!.ToWorld(new(0.3f, 2, 35.5f));
        for (var i = 0; i < 20; i++)
            World.Advance(1 / 60f);
        Assert.Equal(80, player.health.Points);
    }

    /// <summary>Whoever looks out of the round in an upper corner is safe, legs and all. There is no other way past.</summary>
    /// <param name="x">His eyes, from the wheel's hub.</param>
    [Theory]
    [InlineData(5.9f, 4.2f, true)]
    [InlineData(4.7f, 4.3f, true)]
    [InlineData(3.4f, 5.25f, true)]
    [InlineData(-4.6f, 5.25f, true)]
    [InlineData(-5.9f, 5.9f, true)]
    [InlineData(0, 0.4f, false)]
    [InlineData(3, 3, false)]
    [InlineData(0, 6, false)]
    [InlineData(5.9f, 0.2f, false)]
    public void TheCornersOverTheBeamsAreSafe(float x, float y, bool isSafe)
    {
        Load("Vanes");
        var player = Controls.Instance!;
        foreach (var wheel in World.Find("LevelDesign/Vanes")!.Children.Where(child => child.Name == "Wheel"))
        {
            player.health.Points = 100;
            var eyes = player.view.Camera.Object.Position - player.Object.Position;
            // Before it until each place was swept, and then through.
            for (var i = 0; i < 320 && player.health.Points == 100; i++)
            {
                player.Object.Position = wheel.ToWorld(new(x, y, MathF.Max(0, i - 240) / 40f - 0.5f)) - eyes;
                World.Advance(1 / 60f);
            }
            Assert.Equal(isSafe, player.health.Points == 100);
        }
    }

    [Theory]
    [InlineData(-6.6f, 8)]
    [InlineData(-8.6f, 17.7f)]
    public void WhatCannotBeShotFromTheSundialsFloorAnswers(float x, float z)
    {
        Load("Sundial");
        var hall = World.Find("LevelDesign/Sundial")!;
        var (from, to) = (hall.ToWorld(new(x, 0.5f, 3)), hall.ToWorld(new(x, z < 10 ? 0.5f : 3.1f, z)));
        Assert.True(World.Physics.RayCast(from, Vector3.Normalize(to - from), 30, out var hit, GameLayers.Shot, hitTriggers: false));
        Assert.NotNull(hit.Object.GetInParents<WrongTarget>());
    }

    /// <summary>Whoever walks off the dish towards the door falls there.</summary>
    [Theory]
    [InlineData(-8, 16.6f)]
    [InlineData(0, 15.9f)]
    [InlineData(0, 16.3f)]
    [InlineData(0.5f, 17)]
    [InlineData(8, 16.6f)]
    public void NobodyIsCaughtInAHorn(float x, float z)
    {
        Load("Sundial");
        var hall = World.Find("LevelDesign/Sundial")!;
        var player = Controls.Instance!.Object;
        player.Position = hall.ToWorld(new(x, 10, z));
        for (var i = 0; i < 240; i++)
            World.Advance(1 / 60f);
        Assert.InRange(hall.ToLocal(player.Position).Y, -0.1f, 1.5f);
    }

    /// <summary>Whoever has got through the gallery never has to do it again, and whoever always falls before its second place to stand is told how to fly.</summary>
    [Fact]
    public void TheGalleryIsOverAtItsLastPlaceToStand()
    {
        Load("Vanes");
        var gallery = World.Find("LevelDesign/Vanes")!;
        Assert.Equal("DynHint_Vanes1", Controls.Instance!.hints.NextText);
        Controls.Instance.Object.Position = gallery.ToWorld(new(2, -3, 11));
        Pass(0.7f);
        Assert.Equal("DynHint_VanesShort", Controls.Instance.hints.NextText);
        Load("Vanes3");
        Controls.Instance.Object.Position = gallery.ToWorld(new(-2, 1.2f, 42.5f));
        Pass(0.5f);
        Assert.Equal("Sundial", Saved);
        // He has not seen the sundial yet, only that a hall follows.
        Assert.Equal("Task_Level3_Sundial", Controls.Hud.CurrentTask);
        Load("Sundial");
        Pass(0.5f);
        Assert.Equal("Task_Level3_Sundial", Controls.Hud.CurrentTask);
        // There, and not where he has never been.
        Assert.InRange(gallery.ToLocal(Controls.Instance.Object.Position).Z, 40, 45);
    }

    /// <summary>Whoever lets go of a key somewhat early or late still comes down on the gallery's next place to stand.</summary>
    /// <param name="flies">Seconds from the jump.</param>
    /// <param name="walksTo">The edge is at 11.</param>
    [Theory]
    [InlineData(0.7f, 12)]
    [InlineData(1, 9.8f)]
    [InlineData(1.35f, 99)]
    public void TheGallerysPlacesToStandForgive(float flies, float walksTo) => Load("Vanes").CrossTheFirstGap(flies, walksTo);

    /// <summary>The switches are only seen from up there.</summary>
    [Fact]
    public void WhoeverStaysOnTheSundialsFloorIsToldWhereToLook()
    {
        Load("Sundial");
        Controls.Instance!.Object.Position = World.Find("LevelDesign/Sundial")!.ToWorld(new(-3.6f, 1.1f, 2));
        Pass(220);
        Assert.Equal("Task_Level3_Sundial_Hall", Controls.Hud.CurrentTask);
        Pass(30);
        Assert.Equal("Task_Level3_Sundial_Hall_Means", Controls.Hud.CurrentTask);
    }

    [Fact]
    public void NobodyLeavesTheSundialWithoutAllItsLight()
    {
        Load("Sundial").TryTheShutDoor();
        Assert.Equal("Sundial", Saved);
    }

    [Fact]
    public void ThreePanelsThatAreLitTogetherOpenTheDoorForGood()
    {
        Load("Sundial").LightTheLastPanelInTheLastSecond();
        // Nor does a death shut it.
        Assert.Equal("Sundial2", Saved);
    }

    /// <summary>From the dish one sees the ends of the horns' rays hang in the air.</summary>
    [Fact]
    public void TheHornsRaysAreSeenFromTheFloorOnly()
    {
        Load("Sundial");
        var hall = World.Find("LevelDesign/Sundial")!;
        foreach (var (place, areSeen) in (ReadOnlySpan<(Vector3, bool)>)[(new(-3.6f, 1.1f, 3), true), (new(0, 9.1f, 10), false), (new(-3.6f, 1.1f, 3), true)])
        {
            Controls.Instance!.Object.Position = hall.ToWorld(place);
            Pass(0.5f);
            Assert.All(hall.Children.Where(child => child.Name == "Horn"), horn => Assert.Equal(areSeen, horn.FindChild("Gaze/Rays")!.Active));
        }
    }

    [Fact]
    public void TheSundialStaysLitBehindWhoeverLoadsLater()
    {
        Load("Chimneys");
        Pass(3);
        var hall = World.Find("LevelDesign/Sundial")!;
        Assert.All(hall.GetAllInChildren<SolarPanel>(), panel => Assert.True(panel.IsOn()));
        Assert.All(hall.Children.Where(child => child.Name == "Line"), line => Assert.Equal((false, true), (line.FindChild("Off")!.Active, line.FindChild("On")!.Active)));
        Assert.Equal("Task_Level3_Chimneys", Controls.Hud.CurrentTask);
    }

    [Fact]
    public void ThereIsNoWayOnFromTheChimneysRoof()
    {
        var player = Load("Chimneys");
        player.FlyNorthFromTheChimney();
        Assert.False(Controls.Instance!.health.Lives);
    }

    [Theory, MemberData(nameof(Checkpoints))]
    public void KeepsWhoeverPlaysAtRandom(string checkpoint)
    {
        Load(checkpoint);
        new RestlessPlayer(World, Array.FindIndex(way, part => part.Name == checkpoint)).Play(place => place is { Y: > -20 and < 60, X: > -80 and < 110, Z: > -60 });
    }

    private Chapter3Player Load(string checkpoint, int framesPerSecond = 60) =>
        new(World, SavedGame.GoOn(World, GameScene.Level3, checkpoint, framesPerSecond: framesPerSecond));
}

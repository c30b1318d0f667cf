/*
 * Drives generators through shots, direct explosions and saved state, and checks what they switch
 * on and off and whom they tell. Build makes a generator with a child for its running effects and
 * another for its collider. Damage and the order to explode act at once, but the burst event comes
 * a moment later, so the tests let time pass before they count bursts. The last two tests join
 * several generators to a group and to a status screen, which depend on those events.
 */
namespace Velorn.Game.Tests.Gadgets;

public sealed class GeneratorTests : GameTest
{
    private static GeneratorController Build(string name = "Generator")
    {
        var place = new SceneObject(name);
        var effects = new SceneObject("Running", place);
        var dome = new SceneObject("Dome", place);
        return place.Add<GeneratorController>(made => (made.m_vfxHolder, made.hitCollider1) = (effects, dome.Add<BoxCollider>()));
    }

    [Fact]
    public void TheSecondShotBurstsItOnceAndForAll()
    {
        var (fed, lost, hidden) = (new SceneObject("Lamp"), new SceneObject("Rotor"), new SceneObject("Wreck", active: false));
        var generator = Build();
        (generator.destroyOnExplode, generator.enableOnExplode) = ([lost, null], [hidden]);
        generator.onExplodeElements = [new Messenger { target = fed, methodName = "Nothing" }, new Messenger()];
        var bursts = 0;
        generator.m_onExplode.Listen(() => bursts++);
        Shoot();
        Pass(1);
        // One shot leaves it running and whole, even after a second.
        Assert.Equal((true, false, 0), (generator.m_isOn, generator.broken, bursts));
        Shoot();
        PassFrames(2);
        // The second shot turns it off and breaks it within two frames, while the event is still
        // to come. Whoever listens to the event hears later than whoever reads the fields.
        Assert.Equal((false, true, 0), (generator.m_isOn, generator.broken, bursts));
        Shoot();
        Pass(1);
        Shoot();
        Pass(1);
        // Shots at the wreck still lower hp, which fits a start of 2 and one point per shot: 2 - 4
        // = -2. They must not raise the event a second time.
        Assert.Equal((1, true, -2), (bursts, generator.isExploded, (int)generator.hp));
        Assert.True(hidden.Active && !lost.Exists() && !generator.hitCollider1!.Object.Active);
        // A wreck is not switched on again.
        generator.Activate();
        Pass(1);
        Assert.False(generator.m_isOn || generator.m_vfxHolder!.Active);
        // Restoring a state has to undo what the burst did to this same object: it runs again, and
        // its effects and collider are active again.
        generator.SetupFromSave(false, true, 2);
        Assert.True(generator.m_isOn && generator.m_vfxHolder!.Active && generator.hitCollider1.Object.Active);

        void Shoot() => ((IShotTarget)generator).OnShot(default, Vector3.UnitZ);
    }

    [Fact]
    public void TheFirstShotBreaksTheNearerDome()
    {
        var generator = Build();
        // The first argument of OnShot is compared with the places of the coils. Right stands at
        // the very point (1, 0, 0) and goes first, though it is second in the array. The next shot
        // at the same point takes the one that is left.
        var (left, right) = (new SceneObject("Left", generator.Object), new SceneObject("Right", generator.Object) { LocalPosition = Vector3.UnitX });
        generator.m_coils = [left, right];
        ((IShotTarget)generator).OnShot(Vector3.UnitX, Vector3.UnitZ);
        Assert.Equal((true, false, true), (left.Active, right.Active, generator.IsStumbling));
        ((IShotTarget)generator).OnShot(Vector3.UnitX, Vector3.UnitZ);
        // The stumbling that the first shot began must have ended by now.
        Pass(1);
        Assert.Equal((false, false, false), (left.Active, right.Active, generator.IsStumbling));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ItTellsOfItsEndAlsoWhenItIsPutAwayMeanwhile(bool inRealTime)
    {
        // The object is put away 0.2 s after the explosion, before the event is due. The event
        // must come nevertheless, by game time as well as by real time, so the wait cannot hang on
        // the object being active.
        var generator = Build();
        generator.explodeMessagesIgnoreTimeScale = inRealTime;
        var bursts = 0;
        generator.m_onExplode.Listen(() => bursts++);
        generator.Explode();
        Pass(0.2f);
        generator.Object.SetActive(false);
        Pass(1);
        Assert.Equal((1, true), (bursts, generator.isExploded));
        generator.Object.SetActive(true);
        Pass(1);
        // Activating the object again must not start the wait anew, or the listeners would hear of
        // the burst twice.
        Assert.Equal(1, bursts);
    }

    [Fact]
    public void WhileTheGameStandsStillNothingTurns()
    {
        // The effects do not come on while the time scale is 0, but they do within two frames
        // after it is 1 again.
        var generator = Build();
        PassFrames(2);
        World.Time.Scale = 0;
        PassFrames(2);
        Assert.False(generator.m_vfxHolder!.Active);
        World.Time.Scale = 1;
        PassFrames(2);
        Assert.True(generator.m_vfxHolder.Active);
        // Activate turns the running generator off here. The standstill that follows must not
        // bring its effects back when time goes on.
        generator.Activate();
        Pass(0.3f);
        World.Time.Scale = 0;
        PassFrames(2);
        World.Time.Scale = 1;
        PassFrames(2);
        Assert.False(generator.m_vfxHolder.Active);
    }

    [Theory]
    [InlineData(1, "all")]
    [InlineData(3, "first all")]
    public void AGroupTellsOfTheFirstAndOfTheLast(int number, string expected)
    {
        var told = new List<string>();
        var group = new SceneObject("Group").Add<GeneratorGroupController>();
        var generators = Enumerable.Range(0, number).Select(i => Build($"Generator{i}")).ToArray();
        // The null entry must not count as a generator that is still whole, or the last burst
        // would never be told.
        group.allGenerators = [.. generators, null];
        group.onFirstExploded.Listen(() => told.Add("first"));
        group.onAllExploded.Listen(() => told.Add("all"));
        // Stranger names the group as its own but is not in allGenerators. It stays whole, and
        // "all" is expected all the same, so the list decides and not the membership.
        Build("Stranger").group = group;
        foreach (var generator in generators)
        {
            generator.group = group;
            generator.Explode();
            Pass(0.7f);
        }
        // A group of one tells only "all", as its first is also its last. Of three, the second one
        // brings no message.
        Assert.Equal(expected, string.Join(' ', told));
    }

    [Fact]
    public void AScreenCountsThoseThatStillWork()
    {
        GeneratorController[] generators = [Build("One"), Build("Two")];
        var counter = new SceneObject("Counter").Add<Engine.Interface.Label>();
        var screen = new SceneObject("Screen").Add<GeneratorStatusScreenController>(made => (made.counterLabel, made.allGenerators) = (counter, generators));
        Assert.Equal("2 / 2", counter.Text);
        foreach (var (generator, expected) in generators.Zip(["1 / 2", "0 / 2"]))
        {
            // The screen is refreshed only through this listener, which names the method to call.
            // By the time the event is raised, the generator must already count as lost, or the
            // text would be one behind.
            generator.m_onExplode.Add(screen, nameof(GeneratorStatusScreenController.Refresh));
            generator.Explode();
            Pass(1);
            Assert.Equal(expected, counter.Text);
        }
        Assert.Equal(screen.offlineColor, counter.Colour);
    }
}

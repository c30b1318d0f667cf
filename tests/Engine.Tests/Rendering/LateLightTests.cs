/*
 * Compares pictures and single points of a DrawnScene to check light that is worked out in the
 * background while things come, go, move or are loaded again. Hall puts up a floor, a wall, a lamp
 * and a glowing sign, and HallScene builds the same through the world's scene list. Settle stands
 * where the light should be finished, while Draw with a few frames looks at the time before that.
 * Background.Finish makes pending work end at a known frame. Show and SceneObject are given no
 * scene, so a DrawnScene must be open before anything is built.
 */
using System.Runtime.CompilerServices;
using static Velorn.Engine.Tests.Rendering.DrawnScene;

namespace Velorn.Engine.Tests.Rendering;

/// <summary>However a scene came to look as it does, it must be lit as if it had been so from the start.</summary>
public sealed class LateLightTests
{
    private static readonly Material grey = new() { Colour = Colour.Grey, HasReflections = false };
    /// <summary>
    /// Black throws nothing back, so the sign is seen, and lights others, by its emission alone.
    /// </summary>
    private static readonly Material lamp = new() { Colour = Colour.Black, Emission = new Colour(0.2f, 0.8f, 0.9f) * 3 };

    /// <summary>
    /// Each row has a name, what is done before the scene settles and what is done after. Together
    /// the two must end in the state that AddAll gives; carried things, for example, go 0.9 and 0.4
    /// one way and the same way back. A new row has to keep to this, as the expected picture is the
    /// same for all.
    /// </summary>
    public static TheoryData<string, Action<Hall>, Action<Hall>> Histories => new()
    {
        { "nothing happens", hall => hall.AddAll(), _ => { } },
        { "a wall comes later", hall => { hall.AddLamp(); hall.AddSign(); }, hall => hall.AddWall() },
        { "the lamp comes later", hall => { hall.AddWall(); hall.AddSign(); }, hall => hall.AddLamp() },
        { "the sign comes later", hall => { hall.AddWall(); hall.AddLamp(); }, hall => hall.AddSign() },
        { "everything comes later", _ => { }, hall => hall.AddAll() },
        { "all is carried here", hall => { hall.AddAll(); hall.Shift(new(0.9f, 0, 0.4f)); }, hall => hall.Shift(new(-0.9f, 0, -0.4f)) },
        { "all is taken away and brought back", hall => { hall.AddAll(); hall.Settle(); hall.Shift(new(30, 0, 0)); }, hall => hall.Shift(new(-30, 0, 0)) },
        { "something is taken away", hall => { hall.AddAll(); hall.AddWall(new(-1, 0.8f, 0.5f)); }, hall => hall.RemoveLast() },
        { "all is a copy", hall => hall.AddAll(), hall => hall.CopyAll() },
    };

    [Theory, MemberData(nameof(Histories))]
    public void Looks_the_same_in_the_end(string history, Action<Hall> before, Action<Hall> after)
    {
        using var scene = new DrawnScene();
        // The first picture is finished before the second scene is opened, as the things of a hall
        // are not told which scene they belong to.
        var expected = Picture(scene, new Hall(), hall => hall.AddAll(), _ => { });
        using var other = new DrawnScene();
        var seen = Picture(other, new Hall(), before, after);
        // The difference is taken per byte, not per pixel, so one pixel can count several times
        // among the 300 that may be more than 24 apart. The average catches a faint change
        // everywhere, the count a strong one in a small place.
        var apart = expected.Zip(seen, (a, b) => Math.Abs(a - b)).ToArray();
        Assert.True(apart.Average() < 1 && apart.Count(one => one > 24) < 300, $"When {history}, {apart.Average():0.00} apart, {apart.Count(one => one > 24)} much");
    }

    /// <summary>As for each new try in the level editor: it must not look like a moving thing until its light is worked out.</summary>
    [Fact]
    public void What_is_built_again_in_its_place_looks_the_same_at_once()
    {
        using var scene = new DrawnScene();
        var hall = new Hall();
        hall.Look(scene);
        hall.AddFloor();
        scene.Settle();
        hall.AddAll();
        scene.Settle();
        // A copy, to be held against the pixels of later frames.
        byte[] first = [.. scene.Pixels];
        for (var time = 0; time < 3; time++)
        {
            hall.BuildAgain();
            for (var frame = 0; frame < 30; frame++)
            {
                // Compared from the first frame after rebuilding, before the background work is
                // waited for, so the light shown in the meantime is tested as well. The largest
                // difference counts here, as a single dark spot would vanish in an average.
                scene.Draw(1);
                var apart = first.Zip(scene.Pixels, (a, b) => Math.Abs(a - b)).ToArray();
                Assert.True(apart.Max() < 12, $"In frame {frame} after time {time}, {apart.Max()} apart, {apart.Average():0.00} on average");
            }
            // Ends the work of this round, so that the next one starts from finished light.
            scene.World.Background.Finish();
        }
    }

    [Fact]
    public void Ground_is_lit_where_something_has_lain()
    {
        using var scene = new DrawnScene();
        scene.Surroundings.Ambient = Colour.Grey;
        // From 3 up and 4 back, the origin lies about 36.9 degrees down, so this looks almost
        // straight at it.
        scene.Eye.Object.SetPose(new Vector3(0, 3, -4), Angles.FromEuler(36, 0, 0));
        scene.Settle();
        Show(Shapes.Box(8, 0.2f, 8), grey, new Vector3(0, -0.1f, 0), isFixed: true);
        // The plate reaches from -0.003 to 0.097, so it is sunk a little into the ground, whose
        // top is at 0. The ground below it is wholly covered while its light is first worked out.
        var plate = Show(Shapes.Box(2, 0.1f, 2), grey, new Vector3(0, 0.047f, 0), isFixed: true);
        scene.Settle();
        plate.Object.DestroyNow();
        scene.Settle();
        // The plate reached from -1 to 1, so the point at -2 was never covered and shows how
        // bright the middle has to become.
        Assert.Equal(scene.At(new Vector3(-2, 0, 0)).G, scene.At(Vector3.Zero).G, 0.03f);
    }

    [Fact]
    public void Nothing_turns_black_while_much_else_comes()
    {
        using var scene = new DrawnScene();
        scene.Eye.Object.SetPose(new Vector3(0, 3, -4), Angles.FromEuler(36, 0, 0));
        scene.Settle();
        // Six large slabs of slightly different heights, 0.1 to 0.15, come at once and all need
        // light. The one at height 0 is on top and is what the eye sees.
        for (var i = 0; i < 6; i++)
            Show(Shapes.Box(40, 0.1f + i * 0.01f, 40), grey, new Vector3(0, -i, 0), isFixed: true);
        scene.Draw();
        var first = scene.At(0, 0).G;
        for (var frame = 0; frame < 90; frame++)
        {
            scene.Draw(1);
            // Waiting in every frame brings finished light in as early as possible, so each step
            // of the changeover is seen by the check below.
            scene.World.Background.Finish();
            Assert.True(scene.At(0, 0).G > first / 2, $"In frame {frame} there is only {scene.At(0, 0).G} of {first}");
        }
    }

    [Fact]
    public void A_scene_that_is_loaded_again_has_forgotten_what_came_later()
    {
        using var scene = new DrawnScene();
        scene.World.Scenes.Add("Hall", () => new HallScene());
        void Load()
        {
            scene.World.Scenes.Load(0);
            scene.Settle();
        }
        Load();
        byte[] first = [.. scene.Pixels];
        // This hall is only used to add one more wall to the loaded scene; it needs no Look, as
        // Settle is called on the scene itself.
        new Hall().AddWall(new(-0.5f, 0.9f, 0));
        scene.Settle();
        // Makes sure that the extra wall can be seen at all, since otherwise the comparison after
        // loading would prove nothing.
        Assert.True(first.Zip(scene.Pixels, (a, b) => Math.Abs(a - b)).Average() > 2, "The wall changed nothing");
        Load();
        Assert.True(first.Zip(scene.Pixels, (a, b) => Math.Abs(a - b)).Average() < 0.5, "The wall's shadow is still there");
    }

    /// <summary>White walls throw back nearly all light, and would show any that is left from the last time.</summary>
    [Fact]
    public void A_white_room_is_as_bright_each_time_it_is_loaded()
    {
        using var scene = new DrawnScene();
        scene.World.Scenes.Add("White", () => new HallScene(_ =>
        {
            var white = new Material { Colour = new Colour(0.95f, 0.95f, 0.95f), HasReflections = false };
            // A ceiling, two sides and two ends around the hall's own floor, so that light is
            // thrown to and fro many times.
            foreach (var (size, at) in (ReadOnlySpan<(Vector3, Vector3)>)[(new(8, 0.2f, 10), new(0, 4, 0)), (new(0.2f, 4, 10), new(-3, 2, 0)), (new(0.2f, 4, 10), new(3, 2, 0)), (new(6, 4, 0.2f), new(0, 2, 4)), (new(6, 4, 0.2f), new(0, 2, -5))])
                Show(Shapes.Box(size.X, size.Y, size.Z), white, at, isFixed: true);
        }));
        var first = Load();
        for (var time = 0; time < 3; time++)
        {
            // Whoever starts again leaves a scene in which some light has changed.
            scene.World.All<Light>().First().Intensity = 0;
            scene.Settle();
            // Load gives the average of all bytes, which may differ by half a step of 255. Light
            // left over from the darkened scene, or added to what was there, would shift it.
            Assert.Equal(first, Load(), 0.5);
        }

        double Load()
        {
            scene.World.Scenes.Load(0);
            scene.Settle();
            return scene.Pixels.ToArray().Average(part => part);
        }
    }

    /// <summary>As after a death behind a door that was opened: nobody waits in the dark until its light is worked out.</summary>
    [Fact]
    public void A_scene_that_is_loaded_again_and_differs_a_little_shows_at_once()
    {
        // The scene's builder reads this variable each time it runs, so setting it before a load
        // decides which form of the hall is built.
        var isOpen = true;
        using var other = new DrawnScene();
        var expected = LoadHall(other);
        isOpen = false;
        using var scene = new DrawnScene();
        // Loaded with the hall unshifted, so that the next load finds light that fits only in
        // part.
        LoadHall(scene);
        isOpen = true;
        scene.World.Scenes.Load(0);
        scene.World.Advance(1 / 60f);
        // Asked after a single step and before Settle, so nothing may be left to wait for although
        // the wall, lamp and sign now stand elsewhere.
        Assert.Null(scene.Prepare());
        scene.Settle();
        var apart = expected.Zip(scene.Pixels, (a, b) => Math.Abs(a - b)).ToArray();
        Assert.True(apart.Average() < 1 && apart.Count(one => one > 24) < 300, $"{apart.Average():0.00} apart, {apart.Count(one => one > 24)} much");

        byte[] LoadHall(DrawnScene on)
        {
            on.World.Scenes.Add("Hall", () => new HallScene(hall =>
            {
                if (isOpen)
                    hall.Shift(new(0.5f, 0, 0.4f));
            }));
            on.World.Scenes.Load(0);
            on.Settle();
            return [.. on.Pixels];
        }
    }

    [Fact]
    public void A_scene_that_is_loaded_again_is_in_memory_once()
    {
        using var scene = new DrawnScene();
        scene.World.Scenes.Add("Hall", () => new HallScene());
        scene.World.Scenes.Load(0);
        scene.Draw(20);
        // Work still under way could hold on to the old things, so it is ended before they are
        // noted.
        scene.World.Background.Finish();
        var before = Things(scene.World);
        scene.World.Scenes.Load(0);
        scene.Draw(1);
        GC.Collect();
        // Weak references do not keep their targets alive, so one that still has its target after
        // the collection shows that something else holds the old scene.
        Assert.DoesNotContain(before, one => one.TryGetTarget(out _));
    }

    /// <summary>In a method of its own, so that no local variable keeps them.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference<SceneObject>[] Things(World world) =>
        [.. world.All<MeshRenderer>(includeInactive: true).Select(one => new WeakReference<SceneObject>(one.Object))];

    [Fact]
    public void What_comes_later_finds_its_place_clean_when_a_scene_is_loaded_again()
    {
        using var scene = new DrawnScene();
        scene.World.Scenes.Add("Hall", () => new HallScene());
        scene.World.Scenes.Load(0);
        scene.Settle();
        var build = new MeshBuilder();
        // Five parts one above the other in a single mesh. Loading the scene again takes this
        // thing away, and its place is then free for the boxes below.
        for (var part = 0; part < 5; part++)
            build.NextPart().Add(Shapes.Box(2.2f, 0.2f, 1.7f), new Vector3(0, part, 0));
        Show(build.Build("Many parts"), grey, isFixed: true);
        scene.Settle();
        scene.World.Scenes.Load(0);
        scene.Settle();
        // Boxes of all sizes leave gaps between their faces.
        for (var i = 1; i < 12; i++)
            Show(Shapes.Box(0.3f * i, 1, 0.2f), grey, new Vector3(0, -i, 0), isFixed: true);
        // Nothing is compared afterwards: the test is that the light of all eleven boxes, 0.3 to
        // 3.3 wide, can be worked out and drawn.
        scene.Settle();
    }

    /// <summary>As after a death in the very moment in which something has come to rest.</summary>
    [Fact]
    public void Light_of_the_last_try_does_not_get_into_that_of_the_next()
    {
        // Both runs end with the same scene and the same lift. They differ only in whether light
        // for the scene before was still being worked out when it was left.
        byte[] expected = DieAndGo(isLate: false), seen = DieAndGo(isLate: true);
        Assert.True(expected.Zip(seen, (a, b) => Math.Abs(a - b)).Max() < 3, "The lift is blotchy");

        static byte[] DieAndGo(bool isLate)
        {
            using var scene = new DrawnScene();
            // The grey ambient light is set within the builder, so it holds after each load.
            scene.World.Scenes.Add("Hall", () => new HallScene(_ => scene.Surroundings.Ambient = Colour.Grey));
            scene.World.Scenes.Load(0);
            scene.Draw(20);
            if (isLate)
            {
                // So many triangles that its light comes only after the next try has begun. The other is dark within it.
                Show(Shapes.Sphere(1.2f, 500), grey, new Vector3(0, -19, 0), isFixed: true);
                Show(Shapes.Box(1.6f, 0.1f, 0.8f), grey, new Vector3(0, -19, 0), isFixed: true);
                // Stops at the first frame in which background work is running, so that the load
                // below comes in the middle of it.
                while (!scene.World.Background.IsBusy)
                    scene.Draw(1);
            }
            scene.World.Scenes.Load(0);
            scene.Draw(1);
            // The same size as the dark box of the last try, but not fixed.
            var lift = Show(Shapes.Box(1.6f, 0.1f, 0.8f), grey, new Vector3(0, 1, -1.5f));
            scene.Draw(1);
            // The lift moves once and then rests, so its light is being settled while the late
            // result may arrive.
            lift.Object.Position += new Vector3(0.2f, 0, 0);
            scene.Draw(2, frameTime: 0.1f);
            scene.Draw(1);
            // The late result has to be in before the last 60 frames, or the picture could be
            // taken too early to show it.
            scene.World.Background.Finish();
            scene.Draw(60);
            return [.. scene.Pixels];
        }
    }

    [Fact]
    public void Light_is_not_worked_out_for_a_scene_that_is_gone()
    {
        using var scene = new DrawnScene();
        scene.World.Scenes.Add("Empty", () => new EmptyScene());
        // Ends the work for the bare scene first, so that what the loop below waits for is the
        // work for the slab.
        scene.Settle();
        Show(Shapes.Box(40, 0.1f, 40), grey, isFixed: true);
        while (!scene.World.Background.IsBusy)
            scene.Draw(1);
        scene.World.Scenes.Load(0);
        scene.Draw(2);
        // Two frames after the load the work must have stopped by itself; Finish is not called, as
        // it would hide work that merely ran to its end.
        Assert.False(scene.World.Background.IsBusy, "It still is");
    }

    [Fact]
    public void A_sun_may_rise_later()
    {
        using var scene = new DrawnScene();
        scene.Surroundings.Ambient = Colour.Black;
        Show(Shapes.Box(4, 4, 0.2f), grey, isFixed: true);
        // The wall is settled in full darkness before there is a sun, so brightness found later
        // can come only from light worked out anew.
        scene.Settle();
        new SceneObject("Sun").Add<Light>(sun => (sun.Kind, sun.IsFixed, sun.IsSharp, sun.Range, sun.Intensity) = (LightKind.Directional, true, true, 300, 2));
        scene.Settle();
        Assert.True(scene.At(0, 0).G > 0.3f, $"There is only {scene.At(0, 0)}");
    }

    /// <summary>Its narrow sides alone would need more points in a row than the light map has.</summary>
    [Fact]
    public void A_very_large_thing_has_its_light_too()
    {
        using var scene = new DrawnScene();
        // With black ambient light, what is seen at the origin comes from the lamp 3 above it.
        scene.Surroundings.Ambient = Colour.Black;
        scene.Eye.Object.SetPose(new Vector3(0, 3, -4), Angles.FromEuler(36, 0, 0));
        new SceneObject("Lamp") { Position = new Vector3(0, 3, 0) }.Add<Light>(lamp => (lamp.Range, lamp.Intensity) = (12, 4));
        Show(Shapes.Box(330, 0.05f, 330), grey, isFixed: true);
        scene.Settle();
        Assert.True(scene.At(Vector3.Zero).G > 0.1f, $"There is only {scene.At(Vector3.Zero).G}");
    }

    /// <summary>
    /// Gives the picture at the end of one history. Settling between the two steps is what makes
    /// the second one late: the light of the first state is finished by then. Look must come first,
    /// since a step may call the hall's own Settle.
    /// </summary>
    private static byte[] Picture(DrawnScene scene, Hall hall, Action<Hall> before, Action<Hall> after)
    {
        hall.Look(scene);
        hall.AddFloor();
        before(hall);
        scene.Settle();
        after(hall);
        scene.Settle();
        return [.. scene.Pixels];
    }

    /// <summary>
    /// The change runs after the hall is complete, at every load, so it can move what is there or
    /// add to it. The camera stands where Look puts the eye.
    /// </summary>
    private sealed class HallScene(Action<Hall>? change = null) : Scene
    {
        public override void Build(World world)
        {
            var hall = new Hall();
            hall.AddFloor();
            hall.AddAll();
            change?.Invoke(hall);
            new SceneObject("Eye").Add<Camera>().Object.SetPose(new Vector3(0, 2.5f, -4), Angles.FromEuler(30, 0, 0));
        }
    }

    private sealed class EmptyScene : Scene
    {
        public override void Build(World world)
        {
        }
    }

    /// <summary>
    /// All but the floor hangs below one object, so shifting, removing and copying leave the floor
    /// where it is. The object is made with the hall, so a world must already be open.
    /// </summary>
    public sealed class Hall
    {
        private readonly SceneObject things = new("Things");
        /// <summary>
        /// Null until Look is called, and Settle fails without it.
        /// </summary>
        private DrawnScene? scene;

        public void Look(DrawnScene on)
        {
            scene = on;
            scene.Surroundings.Ambient = new Colour(0.1f, 0.1f, 0.1f);
            scene.Eye.Object.SetPose(new Vector3(0, 2.5f, -4), Angles.FromEuler(30, 0, 0));
        }

        public void Settle() => scene!.Settle();

        public void AddFloor() => Show(Shapes.Box(8, 0.2f, 8), grey, new Vector3(0, -0.1f, 0), isFixed: true);

        public void AddAll()
        {
            AddWall();
            AddLamp();
            AddSign();
        }

        public void AddWall(Vector3? at = null) =>
            Show(Shapes.Box(1.6f, 1.2f, 0.2f), grey, at ?? new Vector3(0.6f, 0.6f, 0), isFixed: true).Object.SetParent(things);

        public void AddLamp()
        {
            var light = new SceneObject("Lamp", things) { Position = new Vector3(0.8f, 2.2f, 1.6f) }.Add<Light>();
            (light.Range, light.Intensity, light.IsFixed) = (8, 1.5f, true);
        }

        public void AddSign() =>
            Show(Shapes.Box(0.8f, 0.2f, 0.2f), lamp, new Vector3(-1.2f, 0.5f, -0.5f), isFixed: true).Object.SetParent(things);

        /// <summary>
        /// Moves each child by itself and leaves the parent at its place, so things added later
        /// still start from their usual places.
        /// </summary>
        public void Shift(Vector3 by)
        {
            foreach (var thing in things.Children)
                thing.Position += by;
        }

        /// <summary>
        /// Takes what was added last, which in the histories is the extra wall. It fails if nothing
        /// is left.
        /// </summary>
        public void RemoveLast() => things.Children[^1].DestroyNow();

        public void BuildAgain()
        {
            // Relies on DestroyNow taking the child off the list at once; otherwise this loop
            // would not end.
            while (things.Children.Count > 0)
                RemoveLast();
            AddAll();
        }

        /// <summary>
        /// Only the copy is left afterwards. The hall still points to the destroyed object, so
        /// nothing more can be added or shifted through it.
        /// </summary>
        public void CopyAll()
        {
            things.Copy();
            things.DestroyNow();
        }
    }

    [Fact]
    public void A_room_that_takes_the_place_of_another_has_none_of_its_shadows()
    {
        using var scene = new DrawnScene();
        scene.Surroundings.Ambient = Colour.Black;
        var grey = new Material { Colour = Colour.Grey, HasReflections = false };
        var before = Show(Shapes.Box(6, 4, 0.2f), grey, new Vector3(0, 0, 0.95f), isFixed: true);
        // Its front is at 0.9, within the first wall, which reaches from 0.85 to 1.05. Seen from
        // the lamp it lies 0.05 behind the other's front and would be dark if that still threw a
        // shadow.
        var after = Show(Shapes.Box(6, 4, 0.2f), grey, new Vector3(0, 0, 1), isFixed: true);
        // Tells the renderer which object this one stands in for, while both are there and before
        // any light is worked out.
        after.Replaces = [before.Object];
        after.Object.SetActive(false);
        new SceneObject("Lamp") { Position = new Vector3(0, 0, -2) }.Add<Light>(lamp => (lamp.IsFixed, lamp.Range, lamp.Intensity) = (true, 8, 2));
        scene.Draw();
        before.Object.SetActive(false);
        after.Object.SetActive(true);
        scene.Draw();
        // Checked right after the exchange and again when settled, as light made beforehand and
        // light made anew could each hold the shadow.
        Assert.True(scene.At(0, 0).G > 0.3f, $"at first {scene.At(0, 0)}");
        scene.Settle();
        Assert.True(scene.At(0, 0).G > 0.3f, $"later {scene.At(0, 0)}");
    }
}

/*
 * Follows the brightness of single points while platforms, riders and lifts move, rest or get a
 * new shadow. LookDown prepares the usual room: a floor, a fixed lamp to the left and an eye from
 * above. Draw then runs frame by frame, and where each step is measured, Background.Finish follows
 * it so that finished light arrives in a steady rhythm. The limits are on the change between
 * frames or between points, hardly ever on brightness itself.
 */
using static Velorn.Engine.Tests.Rendering.DrawnScene;

namespace Velorn.Engine.Tests.Rendering;

/// <summary>A large thing that moves takes light like the room around it: here more, there less, and never all at once.</summary>
public sealed class MovingLightTests
{
    private static readonly Material grey = new() { Colour = Colour.Grey, Smoothness = 0, HasReflections = false };

    [Fact]
    public void A_platform_is_brightest_below_the_lamp()
    {
        using var scene = new DrawnScene();
        LookDown(scene);
        Show(Shapes.Box(4, 0.1f, 2), grey);
        scene.Draw(40);
        // Both points are on the platform's top, at 0.05. The lamp hangs over x -1.5, so the
        // second is 3 to its side.
        float below = scene.At(new Vector3(-1.5f, 0.05f, 0)).G, far = scene.At(new Vector3(1.5f, 0.05f, 0)).G;
        Assert.True(below > far * 1.5f, $"{below} below the lamp, {far} far from it");
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Setting_out_and_coming_to_rest_change_light_little_by_little(bool isFixed)
    {
        using var scene = new DrawnScene();
        LookDown(scene);
        var platform = Show(Shapes.Box(4, 0.1f, 2), grey, isFixed: isFixed);
        scene.Settle();
        var last = scene.At(0, 0).G;
        for (var frame = 0; frame < 200; frame++)
        {
            // Moves 0.5 in all and then rests for 150 frames, so both changes are covered. The
            // platform reaches 1 each way along z, so the middle of the picture stays on it.
            if (frame < 50)
                platform.Object.Position += new Vector3(0, 0, 0.01f);
            scene.Draw(1);
            scene.World.Background.Finish();
            var now = scene.At(0, 0).G;
            Assert.True(MathF.Abs(now - last) < 0.04f, $"From {last} to {now} in frame {frame}");
            last = now;
        }
    }

    /// <summary>Also on what has moved before.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_new_shadow_comes_little_by_little(bool hasBeenAway)
    {
        using var scene = new DrawnScene();
        LookDown(scene);
        var platform = Show(Shapes.Box(4, 0.1f, 2), grey, isFixed: true);
        scene.Settle();
        // Goes 0.5 away and comes back, so the platform ends where it began but has been moving.
        for (var time = 0; hasBeenAway && time < 2; time++)
        {
            platform.Object.Position += new Vector3(0, 0, time == 0 ? 0.5f : -0.5f);
            scene.Draw(4);
        }
        scene.Settle();
        // Hangs between the lamp and the measured point: the line from the lamp at -1.5 to -0.9
        // passes its height at about x -1.3, within its edge at -1.25.
        Show(Shapes.Box(0.5f, 0.1f, 0.5f), grey, new Vector3(-1.5f, 0.7f, 0), isFixed: true);
        var (last, steps) = (Lit(), new List<float>());
        for (var frame = 0; frame < 60; frame++)
        {
            scene.Draw(1);
            scene.World.Background.Finish();
            steps.Add(last - Lit());
            last = Lit();
        }
        // The lower limit proves that a shadow came at all, the upper one that no single frame
        // brought too much of it.
        Assert.True(steps.Max() is > 0.03f and < 0.08f, string.Join(" ", steps.Select(step => $"{step:0.000}")));

        float Lit() => scene.At(new Vector3(-0.9f, 0.05f, 0)).G;
    }

    /// <summary>A small thing has one light for all of it, a platform its own part of the map.</summary>
    [Theory, InlineData(0.3f), InlineData(4)]
    public void Light_changes_as_quickly_at_every_frame_rate(float wide)
    {
        float[] after = [.. new[] { 30, 60, 240 }.Select(rate =>
        {
            using var scene = new DrawnScene();
            LookDown(scene);
            var thing = Show(Shapes.Box(wide, 0.1f, wide / 2), grey, new Vector3(1.5f, 0, 0));
            scene.Settle();
            var before = scene.At(thing.Object.Position).G;
            thing.Object.Position = new Vector3(-1.5f, 0, 0);
            // The same 4/30 of a second at each rate: 4 frames at 30, 8 at 60 and 32 at 240.
            scene.Draw(rate * 4 / 30, frameTime: 1f / rate);
            return scene.At(thing.Object.Position).G - before;
        })];
        // Each must have gained clearly on its way to the lamp, and the three gains must lie close
        // together.
        Assert.True(after.Min() > 0.2f && after.Max() - after.Min() < 0.06f, string.Join(", ", after));
    }

    [Fact]
    public void What_rides_on_a_platform_has_one_light_with_it()
    {
        using var scene = new DrawnScene();
        LookDown(scene);
        var ship = new SceneObject("Ship");
        Show(Shapes.Box(4, 0.1f, 2), grey).Object.SetParent(ship);
        // One rider below the lamp and one far from it. Each alone would be lit differently; under
        // one parent they must match.
        foreach (var x in (ReadOnlySpan<float>)[-1.5f, 1.5f])
            Show(Shapes.Box(0.4f, 0.1f, 0.4f), grey, new Vector3(x, 0.1f, 0)).Object.SetParent(ship);
        scene.Draw(100);
        float below = scene.At(new Vector3(-1.5f, 0.15f, 0)).G, far = scene.At(new Vector3(1.5f, 0.15f, 0)).G;
        Assert.Equal(below, far, 0.03f);
    }

    [Fact]
    public void What_rides_on_a_platform_does_not_darken_it_when_that_comes_to_rest()
    {
        using var scene = new DrawnScene();
        LookDown(scene);
        var ship = new SceneObject("Ship");
        Show(Shapes.Box(4, 0.1f, 2), grey).Object.SetParent(ship);
        // A thin strip lying right on the platform, whose top is at 0.05. Its edge is at z -0.05,
        // and the point measured at -0.12 is just beside it.
        Show(Shapes.Box(1, 0.02f, 0.1f), grey, new Vector3(0, 0.06f, 0)).Object.SetParent(ship);
        scene.Draw(10);
        var before = Beside();
        scene.Settle();
        // Far enough for everything on it to look around again.
        ship.Position += new Vector3(0, 0, 0.2f);
        scene.Settle();
        // Compares the light while it still counted as moving with that after it has rested, moved
        // on and rested again.
        Assert.Equal(before, Beside(), 0.04f);

        float Beside() => scene.At(ship.Position + new Vector3(0, 0.05f, -0.12f)).G;
    }

    /// <summary>That is on the ground below it.</summary>
    [Fact]
    public void A_tall_thing_throws_no_shadow_on_what_it_reaches_through()
    {
        using var scene = new DrawnScene();
        LookDown(scene);
        Show(Shapes.Box(3, 0.1f, 2), grey, isFixed: true);
        scene.Settle();
        var before = scene.At(new Vector3(0, 0.05f, -0.1f)).G;
        // Reaches from -0.65 to 0.95, so it passes through the platform but ends above the floor,
        // whose top is at -0.95.
        Show(Shapes.Box(0.1f, 1.6f, 0.1f), grey, new Vector3(0, 0.15f, 0));
        scene.Draw(2);
        Assert.Equal(before, scene.At(new Vector3(0, 0.05f, -0.1f)).G, 0.03f);
    }

    /// <summary>Its light goes over into that of the room when it has rested for a while, and leaves that again: nobody must see it.</summary>
    [Theory]
    [InlineData(0.03f, 4)]
    [InlineData(-0.03f, 4)]
    [InlineData(0.03f, 1.3f)]
    [InlineData(-0.03f, 1.3f)]
    public void A_lift_keeps_the_light_of_its_own_lamp(float speed, float wide)
    {
        using var scene = new DrawnScene();
        scene.Surroundings.Ambient = new Colour(0.1f, 0.1f, 0.1f);
        scene.Eye.Object.SetPose(new Vector3(0, 3, -2), Angles.FromEuler(56, 0, 0));
        Show(Shapes.Box(8, 0.1f, 8), grey, new Vector3(0, -6, 0), isFixed: true);
        var lift = new SceneObject("Lift");
        Show(Shapes.Box(wide, 0.1f, wide / 2), grey).Object.SetParent(lift);
        var lamp = new SceneObject("Lamp", lift) { LocalPosition = new Vector3(0, 1.5f, 0) }.Add<Light>();
        (lamp.Range, lamp.Intensity, lamp.IsFixed) = (5, 1.5f, false);
        // The eye rides along, so the lift stays in the same part of the picture however far it
        // goes.
        scene.Eye.Object.SetParent(lift);
        var found = new List<float>();
        for (var frame = 0; frame < 260; frame++)
        {
            // Moves for 20 frames, rests for 121 and moves for the last 119. At 0.03 a frame that
            // is 4.17 in all, so going down it stays above the floor at -5.95.
            if (frame is < 20 or > 140)
                lift.Position += new Vector3(0, speed, 0);
            scene.Draw(1);
            scene.World.Background.Finish();
            // The first frames are left out, as the light is still finding its level then.
            if (frame > 10)
                found.Add(scene.At(lift.Position + new Vector3(0.3f, 0.05f, 0)).G);
        }
        Assert.True(found.Max() - found.Min() < 0.04f, string.Join(" ", found.Select(one => $"{one:0.00}")));
    }

    private static void LookDown(DrawnScene scene)
    {
        scene.Surroundings.Ambient = new Colour(0.1f, 0.1f, 0.1f);
        // From 3 up and 2 back, the origin is about 56.3 degrees down.
        scene.Eye.Object.SetPose(new Vector3(0, 3, -2), Angles.FromEuler(56, 0, 0));
        // What it hides and shows again while it moves.
        Show(Shapes.Box(8, 0.1f, 8), grey, new Vector3(0, -1, 0), isFixed: true);
        var lamp = new SceneObject("Lamp") { Position = new Vector3(-1.5f, 1, 0) }.Add<Light>();
        (lamp.Range, lamp.Intensity, lamp.IsFixed) = (6, 1.5f, true);
    }
}

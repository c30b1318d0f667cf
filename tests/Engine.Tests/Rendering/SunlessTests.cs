/*
 * Checks which surfaces a light bake counts as out of the sun's reach, and that changes to the
 * scene are taken up. Three tests build a world, let it advance one frame, make a LightBake and
 * question it after Update; the last one judges drawn pixels instead. After a body is switched on
 * or off, Advance and then Update have to run before the bake is asked about sides again. Bodies
 * are given no world, so the World or DrawnScene has to be made before them.
 */
using Velorn.Engine.Rendering.Baking;
using static Velorn.Engine.Tests.Rendering.DrawnScene;

namespace Velorn.Engine.Tests.Rendering;

/// <summary>Where no sun gets, nobody looks for it. It must be seen all the same as soon as it does.</summary>
public sealed class SunlessTests
{
    private static readonly Material grey = new() { Colour = Colour.Grey, HasReflections = false };

    [Theory]
    [InlineData(0, true)]
    [InlineData(0.01f, false)]
    public void A_closed_room_has_no_sun_but_a_beam_through_a_slit_is_found(float slit, bool isSunless)
    {
        using var world = new World();
        var house = new House(slit);
        world.Advance(1 / 60f);
        var bake = LightBake.Make(new BakedThings(world), null, new Progress());
        bake.Update(world);
        Assert.True(bake.Knows(house.Sun));
        Assert.Equal(isSunless, bake.IsSunless(house.Floor, House.Inside));
        // From inside only the underside of the roof is in view, which faces away from the sun
        // with or without a slit. From above the same body shows its lit top, so the answer
        // depends on the viewpoint too.
        Assert.True(bake.IsSunless(house.Roof, House.Inside), "the ceiling");
        Assert.False(bake.IsSunless(house.Roof, House.Above), "the roof");
    }

    [Fact]
    public void A_wall_with_a_sunny_top_has_a_side_without_sun_as_long_as_something_shades_it()
    {
        using var world = new World();
        // The sun shines from the west. One wall turns its large side away from it, the other one stands below a roof.
        new SceneObject("Sun") { LocalAngles = new(45, 90, 0) }.Add<Light>(sun =>
            (sun.Kind, sun.IsFixed, sun.IsSharp, sun.Range, sun.Intensity, sun.Colour) = (LightKind.Directional, true, true, 300, 2, Colour.White));
        // Light comes down towards +X at 45 degrees, so the east face is dark. An eye at height 5
        // also sees the lit top at height 3, which is why the wall as a whole is not sunless.
        var turnedAway = Show(Shapes.Box(0.2f, 3, 6), grey, new Vector3(0, 1.5f, 0), isFixed: true);
        var shaded = Show(Shapes.Box(0.2f, 3, 6), grey, new Vector3(20, 1.5f, 0), isFixed: true);
        // It stands upright, 9 high, and its near face is 2.8 west of the shaded wall. At 45
        // degrees its shadow still reaches up to 9 - 2.8 = 6.2 there, over the wall's 3, top
        // included.
        var shade = Show(Shapes.Box(0.2f, 9, 20), grey, new Vector3(17, 4.5f, 0), isFixed: true);
        world.Advance(1 / 60f);
        var bake = LightBake.Make(new BakedThings(world), null, new Progress());
        bake.Update(world);
        Vector3 east = new(5, 5, 0), west = new(-5, 5, 0), between = new(18, 5, 0);
        Assert.False(bake.IsSunless(turnedAway, east));
        Assert.Equal(1, bake.SunlessSide(turnedAway, east)?.Normal.X);
        Assert.Null(bake.SunlessSide(turnedAway, west));
        for (var time = 0; time < 2; time++)
        {
            Assert.Equal(-1, bake.SunlessSide(shaded, between)?.Normal.X);
            shade.Enabled = false;
            world.Advance(1 / 60f);
            bake.Update(world);
            Assert.Null(bake.SunlessSide(shaded, between));
            shade.Enabled = true;
            world.Advance(1 / 60f);
            bake.Update(world);
        }
    }

    [Fact]
    public void What_was_hidden_or_turned_since_the_light_was_worked_out_counts_in_each_new_try()
    {
        var folder = Directory.CreateTempSubdirectory("velorn-light-").FullName;
        var kept = new KeptLight(folder);
        LightBake? bake = null;
        // Passes 1 and 3 try to go on with the bake of the pass before, in a new world that lacks
        // the roof. Pass 2 drops it, so Make runs again with the folder that pass 0 has handed its
        // light to.
        for (var time = 0; time < 4; time++)
        {
            using var world = new World();
            var house = new House(0);
            // Each second time it begins without a roof.
            house.Roof.Enabled = time % 2 == 0;
            world.Advance(1 / 60f);
            var things = new BakedThings(world);
            if (time == 2)
                bake = null;
            if (bake?.TryContinueWith(things, mayDiffer: true) != true)
            {
                bake = LightBake.Make(things, kept, new Progress());
                bake.Keep(kept, world.Background);
                world.Background.Finish();
            }
            bake.Update(world);
            Assert.Equal(time % 2 == 0, bake.IsSunless(house.Floor, House.Inside));
            house.Roof.Enabled = true;
            world.Advance(1 / 60f);
            bake.Update(world);
            Assert.True(bake.IsSunless(house.Floor, House.Inside));
            // Neither Advance nor Update follows: a single degree makes the bake disown the sun at
            // once.
            house.Sun.Object.LocalAngles += new Vector3(0, 1, 0);
            Assert.False(bake.Knows(house.Sun));
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void Sunlight_falls_in_at_once_each_time_a_roof_is_gone()
    {
        using var scene = new DrawnScene();
        scene.Surroundings.Ambient = Colour.Black;
        var house = new House(0);
        // Looking down at 60 degrees from 1.6 up, the eye's axis meets the floor 1.6 / tan 60° =
        // 0.92 away, below the larger roof part that is switched off.
        scene.Eye.Object.SetPose(House.Inside, Angles.FromEuler(60, 180, 0));
        for (var time = 0; time < 2; time++)
        {
            scene.Draw(8);
            Assert.InRange(scene.At(0, 0).G, 0, 0.05f);
            house.Roof.Object.SetActive(false);
            scene.Draw(8);
            Assert.InRange(scene.At(0, 0).G, 0.4f, 1);
            house.Roof.Object.SetActive(true);
            scene.Draw(60);
        }
    }

    /// <summary>Six metres long and wide, below a sun that shines along the slit in its roof.</summary>
    private sealed class House
    {
        public static readonly Vector3 Inside = new(0, 1.6f, 0), Above = new(0, 9, 0);

        public House(float slit)
        {
            Floor = Show(Shapes.Box(6, 0.2f, 6), grey, new Vector3(0, -0.1f, 0), isFixed: true);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                Show(Shapes.Box(0.2f, 3, 6.4f), grey, new Vector3(side * 3.1f, 1.5f, 0), isFixed: true);
                Show(Shapes.Box(6, 3, 0.2f), grey, new Vector3(0, 1.5f, side * 3.1f), isFixed: true);
            }
            // The parts leave a gap from z = 0.37 to 0.37 + slit. For 0.01 the second is 2.82 long
            // around z = 1.79 and so spans 0.38 to 3.2; for 0 they meet.
            const float Split = 0.37f, Half = 3.2f;
            Roof = Show(Shapes.Box(6.4f, 0.2f, Half + Split), grey, new Vector3(0, 3.1f, (Split - Half) / 2), isFixed: true);
            Show(Shapes.Box(6.4f, 0.2f, Half - Split - slit), grey, new Vector3(0, 3.1f, (Split + slit + Half) / 2), isFixed: true);
            Sun = new SceneObject("Sun") { LocalAngles = new(65, 90, 0) }.Add<Light>(sun =>
                (sun.Kind, sun.IsFixed, sun.IsSharp, sun.Range, sun.Intensity, sun.Colour) = (LightKind.Directional, true, true, 300, 2, Colour.White));
        }

        public MeshRenderer Floor { get; }

        public MeshRenderer Roof { get; }

        public Light Sun { get; }
    }
}

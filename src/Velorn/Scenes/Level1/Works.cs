/*
 * Builds the boiler room west of the well: shell, hot water, the way across it, boilers and saws.
 * The way enters by the well's door at z 53, runs west over gratings, north across a gap, up the
 * stairs and back east along the gallery to the door at z 69.5. Build calls the steps; BuildWay
 * and BuildSaws share the field with the saws' x positions, so that the gaps in the railing match
 * the blades. Positions are level coordinates, since the group is given no offset.
 */
namespace Velorn.Scenes.Level1;

/// <summary>The boiler room: a narrow path over scalding water, and stairs.</summary>
internal static class Works
{
    /// <summary>
    /// Ground and Gallery equal the feet of the two doorways that Well cuts into its west wall (0.6
    /// and 5.2). Change them together, or a step appears in the door.
    /// </summary>
    private const float Ground = 0.6f, Gallery = 5.2f, Top = 11, Surface = -1.2f;
    /// <summary>
    /// East is the outer face of the well's west wall: centre line -14.3, thickness 0.6, hence
    /// -14.6.
    /// </summary>
    private const float West = -29, East = -14.6f, South = 47, North = 71;

    public static void Build(SceneObject level)
    {
        var room = level.Group("Works");
        BuildShell(room);
        BuildWater(room);
        BuildWay(room);
        BuildBoilers(room);
        // Only the two saws that cross the gallery come back, and Pressure.Lines below needs them,
        // so this has to run first.
        var blades = BuildSaws(room);
        // Opposite the entrance.
        Pressure.Gauge(room, new(West, 4.7f, 53), 90);
        // The last three numbers lie west of, between and east of the saws at x -23.5 and -19.5;
        // moving a saw means checking them too.
        Pressure.Lines(room, new(West, Gallery + 3.2f, North - 0.18f), East, Gallery, blades, -25.6f, -21.9f, -17.2f);
        // Where the stairs end and the blades come into view.
        room.Says(new(-28.2f, Gallery - 1, 66.5f), new(-25.8f, Gallery + 2, 70.7f), "Saws1", "Saws2");
        // Covers the entrance deck between its railings; the literal 0.6 is Ground.
        room.Checkpoint("Room3", new(-16.6f, 0.6f, 51.8f), new(-14.8f, 2.6f, 54.2f), -90);
        // At the foot of the stairs: whoever dies at the saws has crossed the gap already.
        room.Checkpoint("Room3_1", new(-28.2f, Ground, 58.4f), new(-24.3f, Ground + 2, 61)).WakesAt(room, new(-27, Ground + 1, 59.2f));
        room.Reflect(new(West, Surface, South), new(East, Top, North));
        room.Hum("Ambience/Lamp", new(-22, 1, 60), 20, 1, 5).Pitch = 0.5f;
        room.Floor(FootStepController.FloorType.METAL, new(West, 0, South), new(East, Top, North));
    }

    private static void BuildShell(SceneObject room)
    {
        // There is no east wall here, because the well's west wall already closes that side. Floor
        // and ceiling end at East so as not to reach into it.
        room.Block("Ground", new(West - 0.3f, -3, South - 0.3f), new(East, -2.7f, North + 0.3f), Palette.DarkTeal, 0);
        room.Block("Ceiling", new(West - 0.3f, Top, South - 0.3f), new(East, Top + 0.3f, North + 0.3f), Palette.DarkTeal, 0);
        Wall.Build(room, "South wall", new(West, South - 0.15f), new(East, South - 0.15f), -3, Top, Palette.Teal);
        Wall.Build(room, "North wall", new(West, North + 0.15f), new(East, North + 0.15f), -3, Top, Palette.Teal);
        Wall.Build(room, "West wall", new(West - 0.15f, South), new(West - 0.15f, North), -3, Top, Palette.Teal);
    }

    private static void BuildWater(SceneObject room)
    {
        float width = East - West, depth = North - South;
        // Fills the basin from the top of the ground block (-2.7) up to Surface, 1.8 below the
        // way.
        Water.Hot(room, new(West, -2.7f, South), new(East, Surface, North));
        // Strips 0.04 thick, set 0.02 from the wall, so that their backs lie exactly in its plane.
        // They float 0.2 to 0.3 above the water.
        room.Detail("Glow", Shapes.Box(0.04f, 0.1f, depth), Palette.Vermilion, new(West + 0.02f, Surface + 0.25f, (South + North) / 2));
        room.Detail("Glow", Shapes.Box(0.04f, 0.1f, depth), Palette.Vermilion, new(East - 0.02f, Surface + 0.25f, (South + North) / 2));
        room.Detail("Glow", Shapes.Box(width, 0.1f, 0.04f), Palette.Vermilion, new((West + East) / 2, Surface + 0.25f, South + 0.02f));
        room.Detail("Glow", Shapes.Box(width, 0.1f, 0.04f), Palette.Vermilion, new((West + East) / 2, Surface + 0.25f, North - 0.02f));
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-23, 49), (-16, 60), (-23, 66)])
            room.Shine(new(x, Surface + 0.6f, z), Palette.VermilionLight, 1.6f, 11, 1);
    }

    private static void BuildWay(SceneObject room)
    {
        room.Block("Entrance", new(-17, 0.1f, 51), new(East, Ground, 55), Palette.PaleFloor, 0.03f);
        // The two gratings meet the entrance at x -17 and each other at z 54.2; all share the
        // height Ground, so the path has no step until the gap at z 56.
        Walkways.Grating(room, new(-28.2f, Ground, 51.8f), new(-17, Ground, 54.2f));
        Walkways.Grating(room, new(-28.2f, Ground, 54.2f), new(-25.8f, Ground, 56));
        // Amber marks both sides of the gap. The strips' tops end 0.005 under the floor, and the
        // far one ends at z 58.22, just where the block behind it begins.
        room.Detail("Edge", Shapes.Box(2.4f, 0.05f, 0.04f), Palette.Amber, new(-27, Ground - 0.03f, 56));
        room.Detail("Edge", Shapes.Box(2.4f, 0.05f, 0.04f), Palette.Amber, new(-27, Ground - 0.03f, 58.2f));
        // Reaches under the stairs: the water glows through the smallest gap.
        room.Block("Far side", new(-28.2f, -3, 58.22f), new(-25.8f, Ground, 60.3f), Palette.PaleFloor, 0.03f);
        // Before the saws, and behind them for players who were hit.
        foreach (var x in (ReadOnlySpan<float>)[-27.7f, -16.2f])
            Healing.Pack(room, new(x, Gallery, 70.2f));
        // A hidden corner behind the stairs.
        room.Block("Nook", new(-25.8f, Ground - 0.5f, 58.22f), new(-24.3f, Ground, 66), Palette.PaleFloor, 0.03f);
        // The same between it and the stairs.
        room.Block("Foot of the stairs", new(-26.2f, Ground - 0.4f, 60.25f), new(-25.8f, Ground, 66), Palette.PaleFloor, 0);
        // Guards the nook's east and north sides only. The stairs close the west, and the way in
        // is from the far side, south of the stairs' foot at z 60.2.
        Walkways.Railing(room, new(-24.36f, Ground, 58.3f), new(-24.36f, Ground, 65.94f), new(-25.75f, Ground, 65.94f));
        Recordings.Build(room, 2, new(-25.05f, Ground + 1, 65.1f));
        // Around the deck behind the door, and on along the way.
        foreach (var (edge, way, end) in (ReadOnlySpan<(float, float, float)>)[(51.07f, 51.87f, -28.1f), (54.93f, 54.13f, -25.87f)])
            Walkways.Railing(room, new(East, Ground, edge), new(-16.93f, Ground, edge), new(-16.93f, Ground, way), new(end, Ground, way));

        // The stairs climb 4.6 over a length of 8.1: from z 60.2 they arrive at 68.3, the
        // gallery's southern edge. Length and edge must change together.
        Walkways.Stairs(room, new(-27, Ground, 60.2f), 0, 2.4f, Gallery - Ground, 8.1f, Palette.PaleSteps);
        // Prevents running off the stairs' side and over the railing below.
        Walkways.Railing(room, new(-25.87f, Ground, 60.2f), new(-25.87f, Gallery, 68.4f), new(saws[0] - Slot / 2, Gallery, 68.4f));
        // Its middle, z 69.5, is the middle of the upper doorway in the well's wall.
        room.Block("Gallery", new(-28.2f, Gallery - 0.4f, 68.3f), new(East, Gallery, 70.7f), Palette.PaleFloor, 0.03f);
        // Between saws the railing leaves Slot free around each x, for example -23.75 to -23.25.
        // The pieces are written out one by one, so a third entry in the array would get a saw but
        // no gap.
        Walkways.Railing(room, new(saws[0] + Slot / 2, Gallery, 68.4f), new(saws[1] - Slot / 2, Gallery, 68.4f));
        Walkways.Railing(room, new(saws[1] + Slot / 2, Gallery, 68.4f), new(East, Gallery, 68.4f));
        // The second number is the cable's length, always Top minus the lamp's height, so that it
        // reaches the ceiling.
        Lamps.Pendant(room, new(-21, 4.4f, 53), Top - 4.4f, 0.7f, 2.2f, 10);
        Lamps.Pendant(room, new(-27, 4.8f, 57.1f), Top - 4.8f, 0.7f, 2.2f, 10);
        Lamps.Sconce(room, new(West, 3.4f, 61.5f), 90, 2, 10);
        Lamps.Sconce(room, new(West, 7, 67), 90, 2, 10);
        Lamps.Sconce(room, new(-21, 7, North), 180, 2, 10);
    }

    /// <summary>Where saws cross the gallery, through gaps in the railing.</summary>
    private static readonly float[] saws = [-23.5f, -19.5f];
    /// <summary>
    /// Width of the gap in the railing, centred on a saw. The railings are laid from west to east,
    /// so the saws must stay in ascending order of x.
    /// </summary>
    private const float Slot = 0.5f;

    /// <summary>The first saw runs harmlessly behind bars. The other two, which it returns, cross the way.</summary>
    private static ScieScript[] BuildSaws(SceneObject room)
    {
        // Both kinds of path are 5 long (x -25 to -20, z 65 to 70). With the same Speed and Rest
        // the saw behind bars shows the rhythm of those that cross the way.
        const float Speed = 2.5f, Rest = 1.2f, Track = 49.7f, Bars = 50.7f, Near = 65, Far = 70;
        room.Block("Track", new(-26.2f, Ground - 0.3f, Track - 0.35f), new(-18.8f, Ground, Track + 0.35f), Palette.DarkTeal, 0.02f);
        foreach (var x in (ReadOnlySpan<float>)[-25.6f, -22.5f, -19.4f])
        {
            // From -1.7 to 0.3: the pier carries the track's underside and ends 0.5 below the
            // water's surface.
            room.Detail("Pier", Shapes.BevelledBox(0.34f, 2, 0.4f, 0.03f), Palette.Casing, new(x, Ground - 1.3f, Track));
            // Spans from the track to the bars, with 0.05 to spare at either end, so that the bars
            // don't float.
            room.Detail("Bracket", Shapes.BevelledBox(0.14f, 0.14f, Bars - Track + 0.1f, 0.02f), Palette.Casing, new(x, Ground - 0.22f, (Track + Bars) / 2));
        }
        // Not kept, as it never reaches the player's way and the caller wants only the crossing
        // blades.
        Saws.Build(room, new(-25, Ground, Track)).Runs(new(-20, Ground, Track), Speed, Rest);
        var bars = new MeshBuilder();
        for (var x = -26.4f; x < -18.5f; x += 0.26f)
            bars.Box(new(x, 1.15f, 0), new(0.03f, 2.3f, 0.03f));
        // The uprights run from -26.4 to -18.6, so these rails are centred on -22.5 and stand out
        // 0.05 at both ends.
        foreach (var y in (ReadOnlySpan<float>)[0.02f, 2.3f])
            bars.Box(new(-22.5f, y, 0), new(7.9f, 0.06f, 0.06f));
        room.Fine("Bars", bars.Build("Bars", isMeasured: false), [Palette.WornBrass], new(0, Ground - 0.15f, Bars));

        var crossing = new ScieScript[saws.Length];
        foreach (var (i, x) in saws.Index())
        {
            // Carries the blade's path outside the gallery, and ends at z 68.3 where the gallery's
            // floor takes over.
            room.Block("Arm", new(x - 0.4f, Gallery - 0.3f, Near - 1.1f), new(x + 0.4f, Gallery, 68.3f), Palette.DarkTeal, 0.02f);
            Vector3 outside = new(x, Gallery, Near), inside = new(x, Gallery, Far);
            // From opposite ends they are half a round apart.
            var (from, to) = i == 0 ? (outside, inside) : (inside, outside);
            crossing[i] = Saws.Build(room, from).Runs(to, Speed, Rest);
        }
        // Begins 1.2 beyond the last saw and ends at the exit. The name must stay that of the
        // checkpoint at the foot of the stairs, whose task it finishes.
        room.Trigger("Past the saws", "Trigger", new(saws[1] + 1.2f, Gallery, 66.5f), new(East, Gallery + 2, North)).Add<TriggerScript>().onEnter.FinishesTask("Room3_1");
        return crossing;
    }

    private static void BuildBoilers(SceneObject room)
    {
        // Pairs of radius and height, from the dome down to the foot. The radius at the top is
        // nearly but not quite zero.
        var boiler = Forms.Turned("Boiler", 28, new(0.001f, 6.6f), new(0.9f, 6.3f), new(1.6f, 5.5f), new(1.7f, 4.8f),
            new(1.7f, 0.4f), new(1.9f, 0.3f), new(1.9f, 0));
        // The middle boiler's foot, with a radius of 1.9 around x -22.4, just reaches the nook's
        // edge at -24.3.
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(-18.5f, 58.5f), (-22.4f, 62), (-18.5f, 65.2f)])
        {
            // Sunk 0.4 into the water, which puts the top at 5.0, a little below the gallery.
            room.Solid("Boiler", boiler, [Palette.Casing], new(x, Surface - 0.4f, z));
            foreach (var y in (ReadOnlySpan<float>)[0.4f, 2.6f])
                room.Detail("Band", Forms.Ring(1.69f, 1.75f, 0.16f, 28), Palette.Brass, new(x, y, z));
            // Starts at 4.8, inside the dome, so that no gap shows; then up and along to the south
            // wall.
            Pipes.Run(room, 0.22f, Palette.Brass, new(x, 4.8f, z), new(x, 9.6f, z), new(x, 9.6f, South));
        }
    }
}

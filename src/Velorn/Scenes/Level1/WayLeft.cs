/*
 * Builds the fork with its hub, the bright lane that circles back to it, and the dark lane that
 * ends at a shaft. All parts are placed in one group on a shared plan of constants, so walls,
 * floors and openings of different methods meet only as long as they use the same ones. Build
 * calls the parts in turn; BuildLeft returns a hidden bright line, which CountRounds needs for its
 * triggers. These stand where the circle returns, and show the player ever clearer hints to the
 * left.
 */
namespace Velorn.Scenes.Level1;

/// <summary>
/// A fork: the bright way on the right leads in a circle, the dark one on the left, with
/// an amber line on its floor, leads to the end of the chapter.
/// </summary>
internal static class WayLeft
{
    /// <summary>
    /// Lane is the free width between two walls. A wall is given by its centre line, so it stands
    /// (Lane + T) / 2 from the middle of the lane.
    /// </summary>
    private const float Height = 3, Lane = 2.2f, T = Wall.Thickness;

    /// <summary>Walls reach a little behind the edges of floor and ceiling: on white, the finest gap is a row of dark dots.</summary>
    private const float Foot = -0.01f, Head = Height + 0.01f;

    // The hub, the lanes around it and the shaft, as on a plan: x from the middle of the way in, z from the sweep's door on.
    private const float West = -1.25f, East = 3.75f, South = 6.3f, North = 11.3f, Turn = 14, First = 7.7f;
    /// <summary>
    /// The shaft lies in the west, so ShaftTo, the greater x, is the edge that the dark way
    /// reaches.
    /// </summary>
    private const float ShaftFrom = -14, ShaftTo = -9.6f, Drop = 18;

    public static void Build(SceneObject level, Vector3 at, float yaw)
    {
        var way = level.Group("The way left", at, yaw);
        BuildHub(way);
        BuildRound(way);
        // Must come before CountRounds, which hands this line to a trigger.
        var line = BuildLeft(way);
        CountRounds(way, line);
        // The shaft's middle is at x = -11.8 and z = 8.8, in line with the dark way, and it is 4.4
        // wide.
        Descent.Build(way, new((ShaftFrom + ShaftTo) / 2, 0, (South + North) / 2), ShaftTo - ShaftFrom, Drop);
        // Covers the last 3 units of the dark way, so the tasks end before the player stands at
        // the shaft.
        way.Reached("Lift in view", new(ShaftTo, 0, South), new(ShaftTo + 3, 2, North)).FinishesTask("Room8", "Lift");
        way.Checkpoint("Room8", new(-1, 0, 0.6f), new(1, 2, 1.8f));
    }

    private static void BuildHub(SceneObject way)
    {
        // Stops at the outer face of the hub's south wall. The strip below the opening belongs to
        // the floor in BuildRound.
        way.Block("Way in floor", new(-Lane / 2, -T, 0), new(Lane / 2, 0, South - T), Palette.Floor, 0);
        way.Block("Way in ceiling", new(-Lane / 2, Height, 0), new(Lane / 2, Height + T, South - T), Palette.DarkTeal, 0);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Straight(way, new(side * (Lane + T) / 2, 0), new(side * (Lane + T) / 2, South - T), Palette.Bone);

        // The two walls are given in opposite directions, one going in and one coming back. No
        // other argument tells them apart, so keep the order of the points.
        Wall.Wainscot(way, new(-Lane / 2, 0), new(-Lane / 2, South - T));
        Wall.Wainscot(way, new(Lane / 2, South - T), new(Lane / 2, 0));
        foreach (var z in (ReadOnlySpan<float>)[1.4f, 3.2f, 5])
            Passage.Rib(way, new(0, 0, z), 0, Lane, Height);
        Lamps.Strip(way, new(0, Height - 0.03f, 2.3f), 0.8f, 90, 0.8f, 6);

        // Begins where the ceiling of the way in ends, and covers the tops of the hub's walls as
        // well.
        way.Block("Ceiling", new(West - T, Height, South - T), new(East + T, Height + T, North + T), Palette.DarkTeal, 0);
        var middle = (South + North) / 2;
        // Gap counts from the wall's start, not from x = 0. The wall starts at -1.25, so the way
        // in is at 1.25 along it and the returning lane at 3.75, which leaves 0.3 of wall between
        // the openings.
        Wall.Build(way, "Hub south", new(West, South - T / 2), new(East, South - T / 2), Foot, Head, Palette.Bone, T, Gap(-West), Gap(Back - West));
        Wall.Build(way, "Hub north", new(West, North + T / 2), new(East, North + T / 2), Foot, Head, Palette.Bone);
        // This wall and the east one start T before the hub's edge to close the corners, so T is
        // added to the opening's place.
        Wall.Build(way, "Hub west", new(West - T / 2, South - T), new(West - T / 2, North + T), Foot, Head, Palette.Bone, T, Gap(middle - South + T));
        Wall.Build(way, "Hub east", new(East + T / 2, South - T), new(East + T / 2, North + T), Foot, Head, Palette.Bone, T, Gap(middle - South + T));
        Wall.Skirt(way, new(West, North), new(East, North));
        way.Reflect(new(West, 0, South), new(East, Height, North));
        way.Detail("Ring lamp", Forms.Ring(1.42f, 1.5f, 0.04f, 64), Palette.CoolLamp, new((West + East) / 2, Height - 0.02f, middle));
        way.Detail("Ring lamp rim", Forms.Ring(1.5f, 1.58f, 0.08f, 64), Palette.Casing, new((West + East) / 2, Height - 0.04f, middle));
        way.Shine(new((West + East) / 2, Height - 0.4f, middle), Palette.SkyLight, 0.6f, 6, 1);
        BuildHand(way, new(0.2f, 1.62f, North));
        // Brightness falls in from the right and ends where the left way begins.
        way.Beam(new(East + 4, 2.5f, middle), new(West + 0.6f, 0, middle), Palette.SkyLight, 8, 14, 46, 0.3f);
        // A frame is built for walls that run along z, as here. Those in the south wall need a
        // quarter turn.
        Frame(way, new(East + T / 2, 0, middle), Palette.CoolLamp);
        Frame(way, new(West - T / 2, 0, middle));
        foreach (var x in (ReadOnlySpan<float>)[0, Back])
            Frame(way, new(x, 0, South - T / 2), yaw: 90);
        way.Detail("Floor ring", Forms.Ring(1.5f, 1.56f, 0.01f, 64), Palette.Brass, new((West + East) / 2, 0.004f, middle));

        // The height equals High in Frame; change both together.
        static Opening Gap(float along) => new(along, 0, Lane, 2.6f);
    }

    /// <summary>A clock whose only hand points to the left way.</summary>
    private static void BuildHand(SceneObject way, Vector3 at)
    {
        const float Radius = 0.82f;
        var clock = way.Group("Last clock", at);
        MeshBuilder brass = new();
        brass.Add(Forms.Ring(Radius - 0.05f, Radius, 0.07f, 64), default).Add(Forms.Disc(0.07f, 0.09f, 24), new(0, 0.045f, 0));
        for (var hour = 0; hour < 12; hour++)
        {
            var turn = Angles.FromEuler(0, hour * 30, 0);
            brass.Add(Shapes.Box(hour % 3 == 0 ? 0.05f : 0.025f, 0.05f, 0.12f), Vector3.Transform(new Vector3(0, 0, Radius - 0.16f), turn), turn);
        }
        var face = clock.Group("Face", new(0, 0, -0.03f));
        // The face is built lying flat with its front up. This turn brings the front towards the
        // south, into the hub, and the twelve o'clock mark to the top, while -x stays west for the
        // hand.
        face.LocalAngles = new Vector3(-90, 0, 0);
        face.Detail("Plate", Forms.Disc(Radius - 0.04f, 0.03f, 64), Palette.DarkTeal);
        face.Fine("Marks", brass.Build("Last clock", isMeasured: false), [Palette.Brass]);
        // Shifted by half its length, so that it starts at the centre and reaches 0.62 to the
        // west.
        face.Fine("Hand", Shapes.BevelledBox(Radius - 0.2f, 0.02f, 0.05f, 0.006f), [Palette.SoftAmber], new(-(Radius - 0.2f) / 2, 0.04f, 0));
    }

    /// <summary>Around an opening in one of the hub's walls.</summary>
    /// <param name="line">Of light along the posts. Only the bright way has one.</param>
    private static void Frame(SceneObject way, Vector3 at, Material? line = null, float yaw = 0)
    {
        var frame = way.Group("Frame", at, yaw);
        // With sharp edges: seen along the wall, bevels would be dashed bright lines.
        const float Post = 0.12f, Depth = T + 0.1f, High = 2.6f, Lap = 0.015f, Top = High + Post - Lap;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Each post stands 0.015 into the opening, so it hides the edge of the wall.
            frame.Detail("Post", Shapes.Box(Depth, Top, Post), Palette.Casing, new(0, Top / 2, side * ((Lane + Post) / 2 - Lap)));
            if (line == null)
                continue;
            foreach (var face in (ReadOnlySpan<int>)[-1, 1])
                frame.Detail("Post line", Shapes.Box(0.01f, High, 0.03f), line, new(face * (Depth / 2 + 0.003f), High / 2, side * ((Lane + Post) / 2 - Lap)));
        }
        // Fits between the posts, with its top level with theirs at 2.705. Its lower side is at
        // 2.585, just below the opening's upper edge.
        frame.Detail("Lintel", Shapes.Box(Depth, Post, Lane - 2 * Lap), Palette.Casing, new(0, Top - Post / 2, 0));
    }

    /// <summary>Where the circle returns to the fork.</summary>
    private const float Back = 2.5f;

    /// <summary>The bright way. It has no amber, because it does not lead on.</summary>
    private static void BuildRound(SceneObject way)
    {
        const float OuterEast = Turn, InnerEast = Turn - Lane, Low = 0.5f, High = Low + Lane, Top = First + Lane;
        // The lanes below go east from the hub, south along the far side, back west and north to
        // the hub again. They touch without overlapping, and serve for reflections, ceiling and
        // floor alike.
        var round = way.Group("Bright way");
        (Vector2 From, Vector2 To)[] lanes =
        [
            (new(East + T, First), new(OuterEast, Top)), (new(InnerEast, High), new(OuterEast, First)),
            (new(Back - Lane / 2, Low), new(OuterEast, High)), (new(Back - Lane / 2, High), new(Back + Lane / 2, South - T)),
        ];
        foreach (var (from, to) in lanes)
            round.Reflect(new(from.X, 0, from.Y), new(to.X, Height, to.Y));
        // Only the lanes: the hub has its own ceiling from BuildHub, though it shares the floor.
        Bends.Ceiling(round, Height, Palette.Bone, lanes);
        // The fork has the same floor, and so have the openings to it.
        Bends.Floor(round, 0, Palette.PaleFloor,
        [
            .. lanes, (new(West, South), new(East, North)), (new(West - T, First), new(West, Top)), (new(East, First), new(East + T, Top)),
            (new(-Lane / 2, South - T), new(Lane / 2, South)), (new(Back - Lane / 2, South - T), new(Back + Lane / 2, South)),
        ]);
        // Three outer walls are enough. On the west side, between x = 1.1 and 1.4, the east wall
        // of the way in already closes the circle.
        Straight(round, new(East + T, Top + T / 2), new(OuterEast + T, Top + T / 2), Palette.Bone);
        Straight(round, new(OuterEast + T / 2, Low - T), new(OuterEast + T / 2, Top), Palette.Bone);
        Straight(round, new(Back - Lane / 2, Low - T / 2), new(OuterEast, Low - T / 2), Palette.Bone);
        // The outline of the block inside the circle, from the hub's south opening round to its
        // east one. The hub's own walls close the rest.
        Bends.Around(round, Foot, Head, Palette.Bone, new(Back + Lane / 2, South - T), new(Back + Lane / 2, High), new(InnerEast, High), new(InnerEast, First), new(East + T, First));
        foreach (var at in (ReadOnlySpan<Vector2>)[new(7, First + Lane / 2), new(10.5f, First + Lane / 2), new(10.5f, Low + Lane / 2), new(6, Low + Lane / 2)])
            Lamps.Strip(round, new(at.X, Height - 0.03f, at.Y), 1.8f, 0, 2.4f, 8);
        Lamps.Strip(round, new(Turn - Lane / 2, Height - 0.03f, 5), 1.8f, 90, 2.4f, 8);
        Lamps.Strip(round, new(Back, Height - 0.03f, 4.5f), 1.2f, 90, 2, 7);
    }

    /// <summary>The dark way.</summary>
    private static SceneObject BuildLeft(SceneObject way)
    {
        var middle = (South + North) / 2;
        var left = way.Group("Dark way");
        left.Block("Floor", new(ShaftTo + 0.01f, -T, middle - Lane / 2), new(West - T, 0, middle + Lane / 2), Palette.Floor, 0);
        left.Block("Ceiling", new(ShaftTo, Height, middle - Lane / 2), new(West - T, Height + T, middle + Lane / 2), Palette.DarkTeal, 0);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Straight(left, new(ShaftTo + T, middle + side * (Lane + T) / 2), new(West - T, middle + side * (Lane + T) / 2), Palette.Teal);
        left.Reflect(new(ShaftTo, 0, middle - Lane / 2), new(West, Height, middle + Lane / 2));
        // A reward for exploring the dark side.
        Tasers.Colour(left, new(-5.5f, 0, middle + 0.65f), ColorPack.ColorPackType.DARK_GREEN);
        // Leads from the shaft's edge to x = 1.25, the middle of the hub, so the line is seen from
        // the fork: 3.75 + 9.6 - 2.5 = 10.85.
        var length = East - ShaftTo - 2.5f;
        var start = new Vector3(ShaftTo + length / 2, 0.004f, middle);
        left.Detail("Line", Shapes.Box(length, 0.012f, 0.09f), Palette.SoftAmber, start);
        // Wider than the dull line and a little higher, so it covers that line once it is shown.
        var bright = left.Fine("Bright line", Shapes.Box(length, 0.014f, 0.2f), [Palette.Amber], start + new Vector3(0, 0.002f, 0));
        // The light belongs to the bright line, so it is switched on and off along with it.
        bright.Shine(new(0, 0.5f, 0), Palette.AmberLight, 0.9f, 6, 1.5f).IsFixed = false;
        bright.SetActive(false);
        return bright;
    }

    /// <summary>Each round triggers a clearer dialog.</summary>
    private static void CountRounds(SceneObject way, SceneObject brightLine)
    {
        var middle = (South + North) / 2;
        var lamp = way.Group("Lamp over the left door");
        Lamps.Sconce(lamp, new(West, 2.75f, middle), 90, 1.6f, 6).Loosen();
        lamp.SetActive(false);
        // What appears besides the words, by round: nothing, then the bright line, then the lamp.
        // Both objects start inactive, so they give no hint before their turn.
        SceneObject[][] shown = [[], [brightLine], [lamp]];
        for (var round = 0; round < 3; round++)
        {
            var words = way.Group($"Words {round + 1}");
            words.Add<DialogController>(said => said.dialogToActivate = [$"WayBack{round + 1}"]);
            // All three triggers share one box, which spans the returning lane from wall to wall,
            // so nobody completes the circle without passing it.
            var end = way.Trigger($"Round {round + 1}", "Trigger", new(Back - Lane / 2, 0, 4), new(Back + Lane / 2, 2, 5));
            // The numbers of required passages are 0, 1 and 2, which tells the three triggers in
            // the same place apart.
            end.Add<TriggerScript>(record => (record.requiredPassages, record.objectsToActivate) = (round, [words, .. shown[round]]));
        }
    }

    /// <summary>
    /// The points are on the wall's centre line, so callers add half of T to the edge of a floor.
    /// </summary>
    private static void Straight(SceneObject parent, Vector2 from, Vector2 to, Material material) =>
        Wall.Build(parent, "Wall", from, to, Foot, Head, material);
}

/*
 * Furnishes a hall with still props, placed by fixed numbers in the hall's own axes. Build is the
 * only entry: it adds everything to the object it is given and keeps and returns nothing. Sleepers
 * and bricks are gathered as boxes in a mesh builder and added as one detail, not one by one. The
 * trolley and each pile get a group of their own, so their parts are laid out round a local origin
 * and turn together.
 */
namespace Velorn.Scenes.Level2;

/// <summary>Decorations in front of the kiln: a track, a trolley, and stacks of bricks.</summary>
internal static class KilnYard
{
    private const float From = 1.6f, To = 17;

    public static void Build(SceneObject hall)
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            hall.Detail("Track", Shapes.BevelledBox(0.09f, 0.05f, To - From, 0.015f), Palette.WornBrass, new(side * 0.8f, 0.012f, (From + To) / 2));
        var sleepers = new MeshBuilder();
        // Box positions are relative to From because the finished mesh is placed there. The first
        // sleeper lies at 2 and the last at 16.3, short of the track's end.
        for (var z = From + 0.4f; z < To; z += 1.1f)
            sleepers.Box(new(0, 0, z - From), new(2.1f, 0.02f, 0.22f));
        hall.Detail("Sleepers", sleepers.Build("Sleepers", isMeasured: false), Palette.Casing, new(0, 0.008f, From));

        HangWalls(hall);
        BuildTrolley(hall.Group("Trolley", new(-5.4f, 0, 7.2f), 24));
        Stack(hall, new(12, 0, 14.4f), 4, 4);
        Stack(hall, new(12.1f, 0, 16.4f), 3, 2);
        Stack(hall, new(-12.2f, 0, 5.6f), 3, 5);
        Stack(hall, new(-12, 0, 7.6f), 4, 2);
        Stack(hall, new(-7.6f, 0, 25.6f), 4, 4);
    }

    /// <summary>Unfired walls that hang all around.</summary>
    private static void HangWalls(SceneObject hall)
    {
        // The walls hang 0.12 inside planes at 15 to either side and 30 at the back, so these
        // numbers must follow the hall's size.
        const float Out = 0.12f, Side = 15 - Out, Back = 30 - Out;
        var wall = Workshop.RawWall(0.7f);
        foreach (var (x, high, z, yaw) in (ReadOnlySpan<(float, float, float, float)>)
            [(-Side, 8.8f, 8.6f, -90), (-Side, 13.6f, 15.1f, -90), (-Side, 9.4f, 21.6f, -90), (-Side, 13.6f, 21.6f, -90),
             (Side, 13.6f, 8.6f, 90), (Side, 9.4f, 15.1f, 90), (Side, 5, 21.6f, 90), (Side, 9.4f, 21.6f, 90), (Side, 13.6f, 15.1f, 90),
             (9.4f, 5, Back, 0), (9.4f, 9.2f, Back, 0), (9.4f, 13.4f, Back, 0), (-9.4f, 9.2f, Back, 0)])
            hall.Detail("Raw wall", wall, [Workshop.RawClay, Palette.WornBrass], new(x, high, z), new(0, yaw, 0));
    }

    /// <summary>A trolley with a cell's wall.</summary>
    private static void BuildTrolley(SceneObject trolley)
    {
        // The radius comes to 0.16. With its centre at that height a wheel touches the floor and
        // ends 0.02 below the bed.
        const float Bed = 0.34f, Wheel = Bed / 2 - 0.01f;
        trolley.Block("Bed", new(-0.95f, Bed, -1.4f), new(0.95f, 0.46f, 1.4f), Palette.Casing);
        foreach (var x in (ReadOnlySpan<float>)[-0.8f, 0.8f])
        {
            foreach (var z in (ReadOnlySpan<int>)[-1, 1])
                trolley.Detail("Wheel", Shapes.Cylinder(Wheel, 0.09f, 24), Palette.WornBrass, new(x, Wheel, z), new(0, 0, 90));
        }
        foreach (var x in (ReadOnlySpan<float>)[-0.66f, -0.22f, 0.22f, 0.66f])
            trolley.Detail("Pier", Shapes.BevelledBox(0.24f, 0.14f, 2.3f, 0.02f), Palette.Teal, new(x, 0.53f, 0));
        foreach (var z in (ReadOnlySpan<int>)[-1, 1])
            trolley.Detail("Beam", Shapes.BevelledBox(1.56f, 0.14f, 0.3f, 0.02f), Palette.Teal, new(0, 0.53f, z * 1.15f));
        // Spans the height of the piers and beams, 0.46 to 0.6.
        trolley.Barrier("Load", new(-0.8f, 0.46f, -1.3f), new(0.8f, 0.6f, 1.3f));
        foreach (var x in (ReadOnlySpan<float>)[-0.5f, 0.5f])
            trolley.Detail("Handle post", Shapes.Cylinder(0.025f, 0.7f, 10), Palette.Brass, new(x, 0.78f, 1.32f));
        trolley.Detail("Handle", Shapes.Cylinder(0.03f, 1.1f, 10), Palette.Brass, new(0, 1.13f, 1.32f), new(0, 0, 90));
    }

    /// <summary>Bricks laid crosswise, so many wide and so many layers high.</summary>
    private static void Stack(SceneObject hall, Vector3 at, int wide, int layers)
    {
        const float Long = 0.5f, High = 0.17f, Gap = 0.02f;
        // The turn follows from the position, so piles at different depths stand at different
        // angles: 14.4 gives 100.8.
        var stack = hall.Group("Bricks", at, at.Z * 7);
        var (size, build) = (wide * Long, new MeshBuilder());
        for (var layer = 0; layer < layers; layer++)
        {
            // Bricks are half as wide as long, so twice as many fit one way: four wide makes 8 by
            // 4 on a square of side 2.
            for (var i = 0; i < 2 * wide; i++)
            {
                for (var j = 0; j < wide; j++)
                {
                    // A few bricks are missing on the top.
                    if (layer == layers - 1 && TileNoise.Hash(i + 17 * layers, j) > 0.6f)
                        continue;
                    var (x, z) = ((i + 0.5f) * Long / 2 - size / 2, (j + 0.5f) * Long - size / 2);
                    // Swapping both position and size turns every second layer by a quarter, still
                    // within the same square.
                    var isAcross = layer % 2 == 0;
                    build.Box(new(isAcross ? x : z, (layer + 0.5f) * High, isAcross ? z : x),
                        new((isAcross ? Long / 2 : Long) - Gap, High - 0.01f, (isAcross ? Long : Long / 2) - Gap));
                }
            }
        }
        stack.Detail("Bricks", build.Build("Brick stack", isMeasured: false), Workshop.RawClay);
        // Ends halfway up the top layer, which has gaps: 0.595 for four layers that reach about
        // 0.68.
        stack.Barrier("Hold", new(-size / 2, 0, -size / 2), new(size / 2, (layers - 0.5f) * High, size / 2));
    }
}

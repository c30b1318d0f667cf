namespace Velorn.Scenes.Level3;

/// <summary>
/// Five hops from roof to roof, for the joy of it: down, up, into the warm air over a vent and onto the highest roof, and
/// from there with the wind in one's back as far as one has never flown.
/// </summary>
internal static class Roofs
{
    private const float Loggia = -4.4f;

    public static Vector3 End => new(14, 0, 104);

    public static void Build(SceneObject level, Vector3 at)
    {
        var room = level.Group("Roofs", at);
        room.Start(new(0, 0, 0));
        BuildFirst(room);

        Skyline.House(room, "Second roof", new(1, -1.5f, 24), new(11, 12));
        Rigging.Mast(room, new(5, -1.5f, 28.5f), 6);
        Skyline.House(room, "Third roof", new(-8, 1, 46), new(11, 10));
        Rigging.Mast(room, new(-12, 1, 49.5f), 6);
        BuildVent(room, new(-5, -3, 58));
        Skyline.House(room, "High roof", new(0, 7, 72), new(13, 12));
        Rigging.Mast(room, new(-5, 7, 76.5f), 8);
        Skyline.House(room, "Fifth roof", End, new(13, 12));
        Rigging.Mast(room, End + new Vector3(5, 0, 4), 6);

        Rigging.Wind(room, new(0, 1, 79), new(16, 16, 98), new(1.6f, 0, 5.4f));
    }

    /// <summary>One steps out of a hatch. Under the roof somebody has a place to sit in the shade.</summary>
    private static void BuildFirst(SceneObject room)
    {
        var half = new Vector2(6, 7);
        var house = room.Group("First roof", new(0, 0, 1));
        Skyline.Slab(house, default, 2 * half);
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, -1), (1, 1), (-1, 1), (0, -1), (0, 1)])
            house.Block("Pillar", new(x * (half.X - 0.7f) - 0.3f, Loggia, z * (half.Y - 0.7f) - 0.3f), new(x * (half.X - 0.7f) + 0.3f, -0.4f, z * (half.Y - 0.7f) + 0.3f), Skyline.Chalk, 0.02f);
        Skyline.House(house, "Loggia", new(0, Loggia, 0), 2 * half);
        Recordings.Build(house, 7, new(1.5f, Loggia + 1.1f, -1));
        // The way he came.
        var hut = house.Group("Hatch house", new(0, 0, -5));
        hut.Block("Walls", new(-1.7f, 0, -1.6f), new(1.7f, 2.9f, 0.2f), Skyline.Chalk, 0.02f);
        hut.Block("Lid", new(-2, 2.9f, -1.9f), new(2, 3.15f, 0.8f), Skyline.Slabs, 0.03f);
        Rigging.Mast(house, new(5, 0, 6), 5, Rigging.PaleCloth);
    }

    /// <summary>Warm air rises from it and carries whoever flies over it.</summary>
    private static void BuildVent(SceneObject room, Vector3 at)
    {
        var vent = room.Group("Vent", at);
        vent.Solid("Stack", Forms.Turned("Stack", 32, new(2, 0.3f), new(2.6f, 0.5f), new(2.7f, 0.1f), new(2.2f, -0.6f), new(2.6f, Skyline.Foot - at.Y)), [Skyline.Copper]);
        vent.Fine("Grate", Forms.Disc(2.2f, 0.05f, 32), [Palette.Casing], new(0, 0.3f, 0));
        Steam.Rise(vent, new(-1.5f, 0.4f, -1.5f), new(1.5f, 0.6f, 1.5f), 1.5f);
        Rigging.Wind(vent, new(-3.2f, 0, -3.2f), new(3.2f, 13, 3.2f), new(0, 8, 0));
    }
}

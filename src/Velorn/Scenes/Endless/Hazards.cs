namespace Velorn.Scenes.Endless;

using Difficulty = EndlessPart.Difficulty;
using Kind = EndlessPart.Type;

/// <summary>
/// The corridor's dangerous rooms. There is always a way through that needs no waiting: over each low beam, and
/// past each saw and curtain of beams on the other side.
/// </summary>
internal static class Hazards
{
    private const float Half = Corridor.Half, Low = 0.45f;

    /// <summary>What a beam takes. Whoever strays into a curtain touches two or three at once, and must live.</summary>
    private const float Burn = 34, CurtainBurn = 20, Sting = 4;

    private static readonly (float From, float To, float Aside, float Lower) gap = (4.4f, 7.6f, 0, 0);

    /// <summary>Adds a kind of room, with what is between its walls.</summary>
    public delegate void AddRoom(CorridorLook look, Kind type, Difficulty difficulty, int variant, Action<SceneObject> build);

    /// <summary>The stretches in the order in which a runner meets them.</summary>
    public static List<EndlessStretch> Stretches =>
    [
        new(Kind.LASERS, Difficulty.EMPTY, 2, EndlessPart.Variant.V2),
        new(Kind.JUMPS, Difficulty.MEDIUM, 2, EndlessPart.Variant.V3),
        new(Kind.LASERS, Difficulty.EASY, 3, EndlessPart.Variant.V2),
        new(Kind.SAWS, Difficulty.MEDIUM, 2, EndlessPart.Variant.V4),
        new(Kind.JUMPS_AND_LASERS, Difficulty.HARD, 3, EndlessPart.Variant.V2),
        new(Kind.JUMPS_AND_SAWS, Difficulty.HARD, 2, EndlessPart.Variant.V4),
        new(Kind.JUMPS, Difficulty.EASY, 0, EndlessPart.Variant.V1),
    ];

    public static void Add(AddRoom add)
    {
        // The first ones only sting: here he learns what they are.
        Beams(Difficulty.EMPTY, 0, room => LowBeam(room, 6, Sting));
        Beams(Difficulty.EMPTY, 1, room => Curtain(room, 6, 1, Sting));
        Beams(Difficulty.EASY, 0, room => { LowBeam(room, 4); LowBeam(room, 5.2f); });
        Beams(Difficulty.EASY, 1, room => { Curtain(room, 3, -1); Curtain(room, 9, 1); });
        Beams(Difficulty.EASY, 2, room => { LowBeam(room, 2.5f); Curtain(room, 10.5f, -1); });
        foreach (var (i, gaps) in ((float[][])[[0, 0, 0], [0, 3.3f]]).Index())
            add(CorridorLook.Bone, Kind.JUMPS, Difficulty.MEDIUM, i, room => FallingTiles(room, gaps));
        foreach (var (i, side) in ((int[])[-1, 1]).Index())
        {
            add(CorridorLook.Furnace, Kind.SAWS, Difficulty.MEDIUM, i, room =>
            {
                Ground(room, CorridorLook.Furnace);
                Saw(room, 3.5f, side);
                Saw(room, 9.5f, -side);
            });
            add(CorridorLook.Furnace, Kind.JUMPS_AND_SAWS, Difficulty.HARD, i, room =>
            {
                Gap(room, CorridorLook.Furnace);
                Saw(room, 10.2f, side);
            });
        }
        // At the gap's edges: one jumps earlier, or lands farther.
        GapAndBeams(0, room => LowBeam(room, gap.From - 0.3f));
        GapAndBeams(1, room => LowBeam(room, gap.To + 0.2f));
        GapAndBeams(2, room => { LowBeam(room, gap.From - 0.3f); Curtain(room, 11, 1); });

        void Beams(Difficulty difficulty, int variant, Action<SceneObject> build) => add(CorridorLook.Steel, Kind.LASERS, difficulty, variant, room =>
        {
            Ground(room, CorridorLook.Steel);
            build(room);
        });

        void GapAndBeams(int variant, Action<SceneObject> build) => add(CorridorLook.Steel, Kind.JUMPS_AND_LASERS, Difficulty.HARD, variant, room =>
        {
            Gap(room, CorridorLook.Steel);
            build(room);
        });
    }

    private static void Ground(SceneObject room, CorridorLook look) =>
        room.Block("Floor", new(-Half, -0.4f, 0), new(Half, 0, Corridor.Length), look.Floor, 0);

    private static void Gap(SceneObject room, CorridorLook look)
    {
        Corridor.Floor(room, look, gap);
        Corridor.Pit(room, look, Corridor.Length);
    }

    /// <summary>What remains to the next room stands firm.</summary>
    private static void FallingTiles(SceneObject room, float[] gaps)
    {
        var tiles = FallingFloor.Tiles(room, Corridor.Width - 0.1f, gaps);
        room.Get<EndlessPart>()!.tiles = tiles;
        var end = gaps.Sum() + gaps.Length * FallingFloor.Size;
        if (end < Corridor.Length)
            room.Block("Floor", new(-Half, -0.4f, end), new(Half, 0, Corridor.Length), Palette.PaleFloor, 0);
        Corridor.Pit(room, CorridorLook.Bone, Corridor.Length);
    }

    private static void LowBeam(SceneObject room, float z, float damage = Burn)
    {
        Lasers.Beam(room, new(0.3f - Half, Low, z), 90).laserHitDamage = damage;
        room.Detail("Warning", Shapes.BevelledBox(Corridor.Width - 0.1f, 0.02f, 0.08f, 0.006f), Palette.Vermilion, new(0, 0.01f, z));
    }

    /// <summary>Three beams from the ceiling close one half of the way.</summary>
    private static void Curtain(SceneObject room, float z, int side, float damage = CurtainBurn)
    {
        for (var i = 0; i < 3; i++)
            Lasers.Beam(room, new(side * (0.35f + 0.62f * i), Corridor.Height - 0.3f, z), 0, 90).laserHitDamage = damage;
        room.Detail("Warning", Shapes.BevelledBox(Half - 0.1f, 0.02f, 0.08f, 0.006f), Palette.Vermilion, new(side * Half / 2, 0.01f, z));
    }

    /// <summary>It runs to and fro on one side of the way.</summary>
    private static void Saw(SceneObject room, float z, int side) =>
        Saws.Build(room, new(side * 1.3f, 0, z)).Runs(new(side * 0.55f, 0, z), 1.2f, 0.1f);
}

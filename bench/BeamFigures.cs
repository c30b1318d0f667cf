/*
 * Times an empty hall first, then adds beams, a manager that casts them together, and lastly lamps
 * with mirrors. The stages build on one another in the same world, so their order decides what
 * each figure contains. Times are printed less that of the empty hall, while allocations are those
 * of the whole frame.
 */
using Velorn.Templates;

namespace Velorn.Bench;

/// <summary>What beams of light cost while they shine.</summary>
internal static class BeamFigures
{
    private const int Each = 10;

    public static void Take()
    {
        using var world = GameWorld.Open(new Hall(), frames: 300);
        void Frame() => world.Advance(1 / 60f);
        var empty = Figures.Milliseconds(Frame, runs: 1000);

        var hall = world.Find("Hall")!;
        hall.Block("Wall", new(20, 0, 0), new(21, 4, 70), Palette.Teal, 0);
        for (var i = 0; i < Each; i++)
        {
            // Beams start at z 4 to 58 and their wandering partners one further on, all within the
            // wall's span of 0 to 70.
            var at = new Vector3(-20, 1, i * 6 + 4);
            Lasers.Beam(hall, at, 90);
            Lasers.Beam(hall, at + new Vector3(0, 0, 1), 90).Wanders(at + new Vector3(0, 0, 4), 1, 0);
        }
        for (var i = 0; i < 120; i++)
            Frame();
        Figures.Print($"{2 * Each} beams, {Each} moving, frame", Figures.Milliseconds(Frame, runs: 1000) - empty, "ms more", "under 0.3 ms");
        Figures.Print($"{2 * Each} beams, {Each} moving, allocation", Figures.Bytes(Frame, runs: 600), "bytes", "0");

        var together = hall.Add<LasersManager>();
        foreach (var laser in world.All<Laser_H_Controller>())
            LasersManager.AddActiveLaser(laser);
        Figures.Print($"{2 * Each} beams cast together, frame", Figures.Milliseconds(Frame, runs: 1000) - empty, "ms more", "");
        // The manager goes before the lamps come, so the last two figures are taken without it.
        together.Destroy();

        for (var i = 0; i < 2 * Each; i++)
        {
            // Lamp and mirror share their z, from 3.5 to 60.5, and stand ten apart.
            var lamp = LightBeams.Lamp(hall, new(-10, 0, i * 3 + 3.5f), 90);
            lamp.Mirror(hall, new(0, 0, i * 3 + 3.5f), rises: i % 2 == 0);
            lamp.stateAtStart = true;
        }
        for (var i = 0; i < 120; i++)
            Frame();
        Figures.Print($"{2 * Each} lights on mirrors and {2 * Each} beams, frame", Figures.Milliseconds(Frame, runs: 1000) - empty, "ms more", "");
        Figures.Print($"{2 * Each} lights on mirrors and {2 * Each} beams, allocation", Figures.Bytes(Frame, runs: 600), "bytes", "0");
    }
}

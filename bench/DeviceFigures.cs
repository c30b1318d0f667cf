/*
 * Times a settled hall before and after sixty groups of machines are set out in it, and prints
 * what they add to a frame.
 */
using Velorn.Templates;

namespace Velorn.Bench;

/// <summary>What the machines of a level cost while nobody touches them.</summary>
internal static class DeviceFigures
{
    private const int Each = 60;

    public static void Take()
    {
        using var world = GameWorld.Open(new Hall(), frames: 300);
        void Frame() => world.Advance(1 / 60f);
        var empty = Figures.Milliseconds(Frame, runs: 1000);

        var hall = world.Find("Hall")!;
        for (var i = 0; i < Each; i++)
        {
            var at = new Vector3(i % 10 * 6 - 27, 0, i / 10 * 9 + 6);
            var door = Doors.Sliding(hall, at);
            Switches.Button(hall, at + new Vector3(1.4f, 1.2f, 0), 180, door.Object);
            // The cube is put at the plate's own place to weigh it down.
            var plate = Plates.Build(hall, at + new Vector3(0, 0, 3)).Opens(Doors.Glass(hall, at + new Vector3(2.6f, 0, 0)));
            Cubes.Build(hall, plate.Object.Position);
        }
        // Ten seconds of play let doors and cubes come to rest before anything is timed.
        for (var i = 0; i < 600; i++)
            Frame();
        // A group counts five devices: sliding door, button, plate, glass door and cube.
        Figures.Print($"{Each * 5} devices, frame", Figures.Milliseconds(Frame, runs: 1000) - empty, "ms more", "under 0.5 ms");
        Figures.Print($"{Each * 5} devices, allocation", Figures.Bytes(Frame, runs: 600), "bytes", "0");
    }
}

/*
 * Loads the same chapter twice with one store of light in a temporary folder: first while the
 * store is empty, then with what the first load left there. In between, the first world is drawn
 * on to get its frame times, before and after its background work is done. The rooms are built
 * from their numbers alone, so that both loads ask for the same light.
 */
using Velorn.Templates;

namespace Velorn.Bench;

/// <summary>
/// A large chapter: twelve furnished rooms with their lamps, and in each of them machines at rest and machines at work,
/// some with a lamp. It has no player, so that it is the light that is measured.
/// </summary>
internal static class ChapterFigures
{
    private const int Rooms = 12;

    public static void Take()
    {
        using var folder = new TemporaryFolder();
        var kept = new KeptLight(folder.Path);
        using (var drawn = Load(kept, "the first time", "under 3000 ms"))
        {
            // Machines at rest find their way into the light meanwhile.
            DrawnWorld.PrintMiddle("twelve rooms, frame while machines come to rest", drawn.Frames(30), "under 33 ms");
            // Whatever is still being worked out in the background is finished here, so that it
            // doesn't weigh on the next thirty frames.
            drawn.World.Background.Finish();
            var frames = drawn.Frames(30);
            DrawnWorld.PrintMiddle("twelve rooms, frame", frames, "under 33 ms");
            DrawnWorld.PrintLongest("twelve rooms, longest frame", frames, "under 50 ms");
        }
        // The load is measured and printed inside the call, so there is nothing left to do but
        // dispose of the world.
        using (Load(kept, "with kept light", "under 1000 ms")) { }
    }

    /// <summary>
    /// The store is set before the scene loads and takes the place of the shared one that
    /// DrawnWorld's constructor assigns. The caller has to dispose of the world that comes back.
    /// </summary>
    private static DrawnWorld Load(KeptLight kept, string when, string asked)
    {
        var drawn = new DrawnWorld();
        drawn.World.Stage.KeptLight = kept;
        drawn.Load("Chapter", () => new Chapter());
        drawn.PrintLoad($"twelve rooms, load to the first picture {when}", asked);
        return drawn;
    }

    private sealed class Chapter : Scene
    {
        public override void Build(World world)
        {
            var chapter = new SceneObject(world, "Chapter");
            for (var i = 0; i < Rooms; i++)
                Furnish(chapter, i);
            new SceneObject(world, "Eye") { Position = new Vector3(0, 1.7f, 1) }.Add<Camera>();
        }

        private static void Furnish(SceneObject chapter, int number)
        {
            var size = new Vector3(10, 5, 14);
            // Three rooms stand in a row and four rows behind one another: room 7 lies at x 11 and
            // z 29.2.
            var room = Room.Build(chapter, $"Room {number}", new Vector3(number % 3 * 11, 0, number / 3 * 14.6f), size, new RoomLook(), Way.On(Side.North, 0));
            for (var i = 0; i < 24; i++)
            {
                float x = TileNoise.Hash(i, number) * 9 - 4.5f, z = TileNoise.Hash(i, number, 1) * 13 + 0.5f;
                room.Block("Crate", new(x - 0.3f, 0, z - 0.3f), new(x + 0.3f, 0.4f + TileNoise.Hash(i, number, 2), z + 0.3f), Palette.Bone);
            }
            for (var i = 0; i < 4; i++)
                Lamps.Strip(room, new(i % 2 * 4 - 2, 4.9f, i / 2 * 7 + 3), 1.5f);
            Lamps.Sconce(room, new(5, 2, 7), -90);
            Lamps.Pendant(room, new(0, 3, 10), 2);
            for (var i = 0; i < 6; i++)
            {
                var machine = room.Detail("Machine", Shapes.BevelledBox(1, 2.5f, 0.6f, 0.05f), Palette.Casing, new(i * 1.6f - 4, 1.25f, 12));
                var eye = machine.Detail("Eye", Shapes.Box(0.3f, 0.3f, 0.1f), Palette.Cyan, new(0, 0.5f, -0.35f));
                // None of the machines is marked as fixed, not even those that stand still, so the
                // renderer has to find out by itself which ones rest.
                foreach (var part in (SceneObject[])[machine, eye])
                    part.Get<MeshRenderer>()!.IsFixed = false;
                // Lamps go to machines 0, 2 and 4, movement to 0 and 3. So each room has one that
                // is lit and moves, one that only moves, two that are only lit, and two with
                // neither.
                if (i % 2 == 0)
                    machine.Shine(new(0, 0.5f, -0.6f), Palette.CyanLight, 0.8f, 4).IsFixed = false;
                if (i % 3 == 0)
                {
                    // The path ends after four seconds where it began, so the loop closes without
                    // a jump.
                    machine.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Work", loops: true)
                        .Move("", (0, machine.LocalPosition), (2, machine.LocalPosition - new Vector3(0, 0, 3)), (4, machine.LocalPosition)));
                }
            }
        }
    }
}

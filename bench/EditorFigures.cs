/*
 * Writes a large level straight into the level editor's list of placed objects, has the editor
 * save it, and then times how it opens the level again. Afterwards it times frames while the light
 * is still being worked out, frames once all has settled, and at last the world's step without any
 * drawing.
 */
namespace Velorn.Bench;

/// <summary>A level of a thousand things, as somebody builds it who has no end of it: small rooms side by side, some of them furnished.</summary>
internal static class EditorFigures
{
    /// <summary>
    /// Every seventh of the 140 rooms is furnished, which makes 20. With six parts to a room and
    /// six pieces of furniture that comes to 840 + 120 = 960 things.
    /// </summary>
    private const int Rooms = 140, Across = 12, Furnished = 7;

    private static readonly (string Kind, Vector3 At, Vector3 Angles)[] room =
    [
        ("Ground_4x4", default, default), ("Ground_4x4", new(0, 4, 0), default), ("Wall_0.5x4x4", new(-2, 1.86f, 0), new(0, 90, 90)),
        ("Wall_0.5x4x4", new(0, 1.86f, 2), new(0, 180, 90)), ("Wall_2x4x4", new(0, 5.86f, 1), new(0, 180, 90)), ("Window_0.5x4x4", new(-2, 5.86f, 0), default),
    ];

    private static readonly (string Kind, Vector3 At, Vector3 Angles)[] furniture =
    [
        ("Wall_Lighted_0.5x4x4", new(2, 1.86f, 0), new(0, 90, 0)), ("Door_0.5x4x4", new(0, 1.86f, -2), default), ("Bloc", new(1, 0.54f, 1), default),
        ("BlocSwitch", new(-0.5f, 0.177f, -0.5f), default), ("Button", new(-1.69f, 1.3f, 0), default), ("Laser", new(-1.67f, 2, 1), new(0, 90, 0)),
    ];

    public static void Take()
    {
        using var drawn = new DrawnWorld();
        var world = drawn.World;
        // The save object has to be there before the editor's scene loads, and is kept so that the
        // load doesn't remove it.
        new SceneObject(world, "Save").Add<VelornSave>().Object.KeepAcrossLoads();
        world.Scenes.Load(GameScene.LevelEditor);
        drawn.Settle(40);
        var editor = LevelEditorController.Instance!;
        for (var i = 0; i < Rooms; i++)
        {
            foreach (var (kind, at, angles) in i % Furnished == 0 ? [.. room, .. furniture] : room)
            {
                // Numbers are drawn from the editor's own counter, so keys stay unique and things
                // placed later don't clash with these.
                var id = editor.placedObjectID++;
                // Rooms lie four units apart, twelve to a row: room 13 is moved to x -18 and z 4.
                editor.objectsPlaced.Add($"{kind}_{id}", new LevelEditorController.EditorObjectInfo
                {
                    objectName = $"{kind}_{id}", objectID = id, sourceObjName = kind, euler = angles, scale = Vector3.One,
                    position = at + new Vector3(i % Across * 4 - 22, 0, i / Across * 4),
                });
            }
        }
        var count = editor.objectsPlaced.Count;
        editor.SaveLevel();
        drawn.Settle(20);
        editor.LoadLevel();
        // Opening may spread over several frames, so the sum of all twelve is printed and not the
        // longest.
        var frames = drawn.Frames(12);
        DrawnWorld.Print($"level editor, opening {count} things", frames.Sum(one => one.Passed), frames.Sum(one => one.Worked), "under 1000 ms");
        DrawnWorld.PrintMiddle("level editor, frame while their light is worked out", drawn.Frames(30), "under 33 ms");
        drawn.Settle(40);
        DrawnWorld.PrintMiddle("level editor, frame", drawn.Frames(30), "under 33 ms");
        Figures.Print("level editor, frame without the picture", Figures.Milliseconds(() => world.Advance(1 / 60f)), "ms", "under 5 ms");
    }
}

namespace Velorn.Bench;

/// <summary>
/// The chapters as a player meets them: the wait for chapter 1's first picture after the menu, and the frames on a tour of
/// all rooms. Beside each time stands the processor's work shared out over all cores, which a busy machine leaves alone.
/// </summary>
internal static class LevelFigures
{
    private const int FramesAround = 10;

    /// <summary>Where the player stands and what he turns to, in degrees.</summary>
    private static readonly (string Room, Vector3 Place, float Heading)[] first =
    [
        ("cell", new(0, 1.05f, 1.8f), 0), ("passage", new(4.6f, 1.05f, 7), 90), ("lookout", new(11, 1.05f, 8.2f), 0),
        ("garden", new(24.2f, 1.2f, 25.5f), 0), ("leap", new(23.4f, 1.05f, 44), -90), ("balcony", new(12.5f, 1.05f, 43.5f), -35),
        ("works", new(-19, 1.65f, 53), -80), ("bridge", new(-10, 6.25f, 69.5f), 55), ("first weight", new(16.1f, 6.25f, 73), 90), ("three boxes", new(31, 8.05f, 73), 90),
        ("cabinet", new(49.5f, 10.65f, 73), 90), ("light fence", new(55.1f, 10.65f, 82), 0), ("sweep", new(55.1f, 10.65f, 102), 0),
        ("the way left", new(59.1f, 10.65f, 125), 0),
    ];

    private static readonly (string Room, Vector3 Place, float Heading)[] second =
    [
        ("lift house", new(1, 1.05f, 5.4f), 0), ("moving floors", new(6, 1.05f, 2.4f), 90), ("stamping", new(30, 1.05f, 2.2f), 90),
        ("hanging cells", new(47.3f, 8.05f, 5.7f), 0), ("regulator", new(47.3f, 8.05f, 36.8f), 0), ("music box", new(43.7f, 8.05f, 51), 0),
        ("first flight", new(43.7f, 8.05f, 79.5f), 0), ("draughts", new(43.7f, 29.05f, 95.8f), 0), ("light for the door", new(43.7f, 29.05f, 155.4f), 0),
        ("kiln", new(43.7f, 29.05f, 169.6f), 0),
    ];

    private static readonly (string Room, Vector3 Place, float Heading)[] third =
    [
        ("roofs", new(0, 1.05f, 2), 0), ("high roof", new(20, 8.05f, 70), 20), ("vanes", new(44, 1.05f, 128), 0), ("sundial", new(40.4f, 1.05f, 176), 0),
        ("harbour", new(0, 1.05f, 341), 0), ("tower", new(40, 4.05f, 386), -42), ("glass house", new(0, 1.05f, 443), 0), ("organ", new(3.6f, 1.05f, 490), -14),
        ("road to the lighthouse", new(0, 1.05f, 503), 0), ("lighthouse", new(0, 1.05f, 590), 0),
    ];

    private static readonly (string Room, Vector3 Place, float Heading)[] fourth =
    [
        ("waiting room", new(0, 1.05f, 2), 0), ("platform", new(0, 1.05f, 22.6f), 0), ("fair", new(60, 1.05f, 0), 0), ("merry-go-round", new(60, 1.05f, 15), 0),
        ("attic", new(60, 29.05f, 17), 0), ("hall of mirrors", new(174.6f, 1.05f, -3.7f), 118), ("missing mirror", new(189, 1.05f, -6.6f), 90), ("aviary", new(200, 1.05f, 1.6f), 0),
        ("planetarium", new(200, 31.05f, 14.2f), 0), ("power house", new(200, 61.05f, 33), 0), ("great stair", new(197.6f, 91.05f, 48), 0), ("ward", new(197.6f, 97.05f, 79), 0), ("white", new(0, 41.05f, -898), 0),
    ];

    private static readonly (string Room, Vector3 Place, float Heading)[] fifth =
    [
        ("white corridor", new(0, -0.55f, -17), 0), ("stage", new(0, -0.55f, 2), 0), ("before the curtain", new(0, -0.55f, 17), 0),
        ("two doors", new(0, -0.55f, 25.2f), 0), ("way out", new(-3.6f, -0.55f, 35), 0), ("museum", new(3.6f, -0.55f, 35.9f), 90),
    ];

    private static readonly (string Room, Vector3 Place, float Heading)[] hill =
        [("shore", new(0, 1.9f, 4.5f), 0), ("hill", new(-1, 6.1f, 15.2f), 0)];

    public static (GameScene Scene, (string Room, Vector3 Place, float Heading)[] Rooms)[] Chapters =>
        [(GameScene.Level1, first), (GameScene.Level2, second), (GameScene.Level3, third), (GameScene.Level4, fourth), (GameScene.Level5, fifth), (GameScene.TreeEnding, hill)];

    /// <param name="fixedParts">Whether to take what a frame costs before a single pixel as well.</param>
    public static void Take(bool fixedParts)
    {
        using var folder = new TemporaryFolder();
        var kept = new KeptLight(folder.Path);
        using (Load(kept, "the first time", "under 3000 ms")) { }
        using var drawn = Load(kept, "with kept light", "under 1000 ms");
        if (!fixedParts)
            return;
        drawn.Settle(60);
        drawn.WhileSmall(() => FixedFigures.Take(drawn, GameScene.Level1, first));
    }

    private static DrawnWorld Load(KeptLight kept, string when, string asked)
    {
        var drawn = new DrawnWorld();
        var world = drawn.World;
        world.Stage.KeptLight = kept;
        world.Scenes.Load(GameScene.Menu);
        drawn.Frames(10);
        world.Scenes.Load(GameScene.Level1);
        drawn.PrintLoad($"chapter 1, load to the first picture {when}", asked);
        // Keeps the light.
        world.Background.Finish();
        return drawn;
    }

    public static void Tour(DrawnWorld drawn, string chapter, (string Room, Vector3 Place, float Heading)[] tour)
    {
        var player = Controls.Instance!;
        var all = new List<(double Passed, double Worked)>();
        foreach (var (room, place, heading) in tour)
        {
            player.Object.Position = place;
            // Whoever arrives in one leap, after a death or a load, does so while the screen is dark.
            drawn.Frame();
            var frames = new List<(double Passed, double Worked)>();
            for (var i = 0; i < FramesAround; i++)
            {
                // Once around, so that everything in the room is seen.
                player.view.Yaw = heading + i * 360f / FramesAround;
                frames.Add(drawn.Frame());
            }
            all.AddRange(frames);
            DrawnWorld.PrintMiddle($"{room}, frame", frames, "under 33 ms");
            // Whoever walks in does not come in one leap, after which reflections and shadows are drawn anew for a moment.
            // Nor does he reach checkpoints and new tasks one after another, which all move on the screen.
            InGameUIManager.Instance.PrepareForNextLevel();
            drawn.PlayedFrame(FramesAround);
            Figures.Print($"{room}, frame as played", Math.Round(drawn.PlayedFrame(FramesAround * 2), 1), "ms", "under 16.6 ms");
        }
        DrawnWorld.PrintLongest($"{chapter}, longest frame", all, "under 50 ms");
    }
}

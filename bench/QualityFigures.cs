namespace Velorn.Bench;

/// <summary>
/// What a frame costs in five rooms with each picture that the game chooses by itself, at 1280 x 720. PICTURES=folder keeps
/// the pictures too, to be laid side by side.
/// </summary>
internal static class QualityFigures
{
    private const int Frames = 40;

    /// <summary>
    /// The work for each picture. With that, the second one is shown sixty times a second on 8 cores, and the last one thirty
    /// times on 2: `taskset -c 0,1` shows what it is like there.
    /// </summary>
    private static readonly string[] asked = ["under 18 ms", "under 14 ms", "under 9 ms", "under 6 ms"];

    private static readonly (GameScene Scene, string Room)[] rooms =
    [
        (GameScene.Level1, "cell"), (GameScene.Level1, "garden"), (GameScene.Level3, "roofs"), (GameScene.Level4, "fair"),
        (GameScene.Level5, "museum"),
    ];

    public static void Take()
    {
        using var drawn = new DrawnWorld();
        VelornSave.SaveKey("Last_Checkpoint", "Start", true);
        foreach (var chapter in rooms.GroupBy(one => one.Scene, one => one.Room))
        {
            drawn.World.Scenes.Load(chapter.Key);
            drawn.Settle(240);
            var all = LevelFigures.Chapters.First(one => one.Scene == chapter.Key).Rooms;
            foreach (var name in chapter)
                Take(drawn, all.First(one => one.Room == name));
        }
    }

    private static void Take(DrawnWorld drawn, (string Name, Vector3 Place, float Heading) room)
    {
        foreach (var (place, (quality, resolution, _)) in PictureSteps.Line.Index())
        {
            var reflections = drawn.World.Stage.Quality.ReflectionSide;
            PictureSteps.SetAll(drawn.World.Stage.Quality, quality);
            drawn.World.Display.RenderScale = PictureSteps.ResolutionOf(resolution, drawn.World.Display.WindowSize.Height);
            (Controls.Instance!.Object.Position, Controls.Instance.view.Yaw) = (room.Place, room.Heading);
            // Reflections of another size are captured anew, one side of one of them a frame.
            drawn.Settle(drawn.World.Stage.Quality.ReflectionSide == reflections ? 10 : 180);
            var worked = drawn.Frames(Frames).Average(one => one.Worked);
            Console.WriteLine(FormattableString.Invariant(
                $"{room.Name} with picture {place}: {drawn.PlayedFrame(Frames):0.0} ms as played, work for all cores {worked:0.0} ms, asked on 8 cores: {asked[place]}"));
            if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
                drawn.Save(Path.Combine(Directory.CreateDirectory(folder).FullName, $"{room.Name} {place}.png"));
        }
    }
}

namespace Velorn.Bench;

/// <summary>
/// Chapter 1 as a player meets it: the wait for its first picture after the menu, and its frames on a tour of all
/// rooms. Beside each time stands the processor's work shared out over all cores, which a busy machine leaves alone.
/// </summary>
internal static class LevelFigures
{
    /// <summary>Where the player stands and what he turns to, in degrees.</summary>
    private static readonly (string Name, Vector3 Place, float Heading)[] tour =
    [
        ("cell", new(0, 1.05f, 1.8f), 0), ("passage", new(4.6f, 1.05f, 7), 90), ("lookout", new(11, 1.05f, 8.2f), 0),
        ("garden", new(24.2f, 1.2f, 25.5f), 0), ("leap", new(23.4f, 1.05f, 44), -90), ("balcony", new(12.5f, 1.05f, 43.5f), -35),
        ("works", new(-17, 1.65f, 53), -80), ("bridge", new(-10, 6.25f, 69.5f), 55), ("first weight", new(16.1f, 6.25f, 73), 90), ("three boxes", new(31, 8.05f, 73), 90),
        ("cabinet", new(49.5f, 10.65f, 73), 90), ("light fence", new(55.1f, 10.65f, 82), 0), ("sweep", new(55.1f, 10.65f, 102), 0),
        ("the way left", new(59.1f, 10.65f, 125), 0),
    ];

    public static void Take()
    {
        var folder = Directory.CreateTempSubdirectory("velorn-light-");
        var kept = new KeptLight(folder.FullName);
        Take(kept, "the first time", "under 3000 ms", withTour: false);
        Take(kept, "with kept light", "under 1000 ms", withTour: true);
        folder.Delete(recursive: true);
    }

    private static void Take(KeptLight kept, string when, string asked, bool withTour)
    {
        using var drawn = new DrawnWorld();
        var world = drawn.World;
        world.Stage.KeptLight = kept;
        GameContent.AddTo(world);
        world.Scenes.Load("Menu");
        for (var i = 0; i < 60; i++)
            drawn.Frame();
        world.Scenes.Load("Level1");
        var (loadPassed, loadWorked) = (0.0, 0.0);
        for (var i = 0; i < 3; i++)
        {
            var (passed, worked) = drawn.Frame();
            (loadPassed, loadWorked) = (loadPassed + passed, loadWorked + worked);
        }
        DrawnWorld.Print($"chapter 1, load to the first picture {when}", loadPassed, loadWorked, asked);
        world.Background.Finish();
        if (!withTour)
            return;

        for (var i = 0; i < 60; i++)
            drawn.Frame();
        var player = Controls.Instance!;
        var longest = (Passed: 0.0, Worked: 0.0);
        foreach (var (name, place, heading) in tour)
        {
            player.Object.Position = place;
            var frames = new List<(double Passed, double Worked)>();
            for (var i = 0; i < 72; i++)
            {
                // Once around, so that everything in the room is seen.
                player.m_Yaw = heading + i * 5;
                frames.Add(drawn.Frame());
            }
            longest = (Math.Max(longest.Passed, frames.Max(one => one.Passed)), Math.Max(longest.Worked, frames.Max(one => one.Worked)));
            DrawnWorld.Print($"{name}, frame", frames.Select(one => one.Passed).Order().ElementAt(36), frames.Average(one => one.Worked), "under 33 ms");
        }
        DrawnWorld.Print("longest frame", longest.Passed, longest.Worked, "under 50 ms");
    }
}

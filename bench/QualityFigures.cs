namespace Velorn.Bench;

/// <summary>A frame of a busy room at each step of the picture settings, at 1280 x 720.</summary>
internal static class QualityFigures
{
    public static void Take()
    {
        using var drawn = new DrawnWorld();
        var world = drawn.World;
        world.Scenes.Load("Level1");
        drawn.Frames(40);
        world.Background.Finish();
        var player = Controls.Instance!;
        player.Object.Position = new Vector3(24.2f, 1.2f, 25.5f);
        player.m_Yaw = 0;
        drawn.Frames(120);
        foreach (var (name, step, asked) in ((string, int, string)[])
            [("lowest", 0, "half of the normal one"), ("normal", 1, "under 20 ms without a graphics card"), ("highest", 2, "under 33 ms without a graphics card")])
        {
            PictureSteps.SetAll(world.Stage.Quality, step);
            world.Display.RenderScale = step == 0 ? 2 / 3f : 1;
            drawn.Frames(20);
            DrawnWorld.PrintMiddle($"garden at the {name} quality, frame", drawn.Frames(30), asked);
        }
    }
}

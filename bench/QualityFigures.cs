namespace Velorn.Bench;

/// <summary>A frame of a busy room at each step of the picture settings, at 1280 x 720.</summary>
internal static class QualityFigures
{
    public static void Take(DrawnWorld drawn, Vector3 place)
    {
        var world = drawn.World;
        (Controls.Instance!.Object.Position, Controls.Instance.m_Yaw) = (place, 0);
        drawn.Settle(30);
        foreach (var (name, step, asked) in ((string, int, string)[])
            [("lowest", 0, "half of the normal one"), ("normal", 1, "under 20 ms without a graphics card"), ("highest", 2, "under 33 ms without a graphics card")])
        {
            PictureSteps.SetAll(world.Stage.Quality, step);
            world.Display.RenderScale = step == 0 ? 2 / 3f : 1;
            // Other reflections are captured anew, one side of one of them a frame.
            drawn.Settle(180);
            DrawnWorld.PrintMiddle($"garden at the {name} quality, frame", drawn.Frames(20), asked);
        }
    }
}

namespace Velorn.Bench;

/// <summary>A frame of a busy room at each step of the picture settings, at 1280 x 720.</summary>
internal static class QualityFigures
{
    public static void Take(DrawnWorld drawn, Vector3 place)
    {
        var world = drawn.World;
        (Controls.Instance!.Object.Position, Controls.Instance.view.Yaw) = (place, 0);
        drawn.Settle(30);
        foreach (var (name, step, asked) in ((string, int, string)[])
            [("normal", 1, "under 20 ms without a graphics card"), ("lowest", 0, "half of the normal one"), ("highest", 2, "under 33 ms without a graphics card")])
        {
            var reflections = world.Stage.Quality.ReflectionSide;
            PictureSteps.SetAll(world.Stage.Quality, step);
            world.Display.RenderScale = step == 0 ? 2 / 3f : 1;
            // Reflections of another size are captured anew, one side of one of them a frame.
            drawn.Settle(world.Stage.Quality.ReflectionSide > 0 && world.Stage.Quality.ReflectionSide != reflections ? 180 : 10);
            DrawnWorld.PrintMiddle($"garden at the {name} quality, frame", drawn.Frames(20), asked);
        }
    }
}

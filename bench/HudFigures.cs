using Velorn.Gallery;

namespace Velorn.Bench;

/// <summary>The interface in play with everything on the screen at once, while nothing of it changes.</summary>
internal static class HudFigures
{
    public static void Take()
    {
        using var world = new World();
        using var graphics = GraphicsContext.Offscreen(1280, 720);
        using var renderer = new InterfaceRenderer(graphics);
        world.Display.Resize(1280, 720);
        GameContent.AddTo(world);
        world.Scenes.Add("Hud", () => new HudScene(HudScene.ShowEverything));
        world.Scenes.Load("Hud");
        for (var i = 0; i < 480; i++)
            Frame();

        var hud = InGameUIManager.Instance;
        var all = Measure();
        hud.Object.SetActive(false);
        var rest = Measure();
        Figures.Print("whole HUD up", all.Time - rest.Time, "ms a frame", "under 1 ms");
        Figures.Print("whole HUD up, allocation", all.Bytes - rest.Bytes, "bytes a frame", "0");

        (double Time, double Bytes) Measure() =>
            (Figures.Milliseconds(Frame, after: graphics.Gl.Finish), Figures.Bytes(Frame));

        void Frame()
        {
            world.Advance(1 / 60f);
            renderer.Draw(world);
        }
    }
}

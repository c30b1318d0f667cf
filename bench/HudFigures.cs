using Velorn.Gallery;

namespace Velorn.Bench;

/// <summary>The interface in play with everything on the screen at once, while nothing of it changes.</summary>
internal static class HudFigures
{
    public static void Take()
    {
        using var pages = new PageWorld();
        pages.World.Scenes.Add("Hud", () => new HudScene(HudScene.ShowEverything));
        pages.World.Scenes.Load("Hud");
        for (var i = 0; i < 480; i++)
            pages.Frame();

        var hud = InGameUIManager.Instance;
        var all = Measure();
        hud.Object.SetActive(false);
        var rest = Measure();
        Figures.Print("whole HUD up", all.Time - rest.Time, "ms a frame", "under 1 ms");
        Figures.Print("whole HUD up, allocation", all.Bytes - rest.Bytes, "bytes a frame", "0");
        // The figures after these are of the usual game, which doesn't write the player's speed anew in every frame.
        OptionsController.speedRunMode = false;

        (double Time, double Bytes) Measure() =>
            (Figures.Milliseconds(pages.Frame, after: pages.Finish), Figures.Bytes(pages.Frame));
    }
}

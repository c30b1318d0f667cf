/*
 * Measures interface pages in a PageWorld: a dense page built here, first with changing labels and
 * then left alone, and the main menu at rest. Finishing the drawing is passed as the step after
 * each run, so it stays out of the times.
 */
namespace Velorn.Bench;

/// <summary>A dense page, still and busy, in software drawing.</summary>
internal static class InterfaceFigures
{
    private const int Widgets = 300;
    private const int Busy = 60;

    public static void Take()
    {
        using var pages = new PageWorld();
        var labels = pages.World.Build(BuildPage);
        var count = 0;

        void BusyFrame()
        {
            // The counter shifts the texts by one in each frame, so every label touched gets a new
            // text: the first shows numbers[1], then numbers[2].
            count++;
            for (var i = 0; i < Busy; i++)
                labels[i * 2].Text = numbers[(count + i) % numbers.Length];
            pages.Frame();
        }

        Figures.Print("busy page, 60 of 300 widgets changing", Figures.Milliseconds(BusyFrame, after: pages.Finish), "ms", "under 4 ms");
        Figures.Print("still page, layout", Figures.Milliseconds(() => pages.World.Advance(1 / 60f)), "ms", "almost nothing");
        Figures.Print("still page, with drawing", Figures.Milliseconds(pages.Frame, after: pages.Finish), "ms", "almost nothing");
        Figures.Print("still page, allocation", Figures.Bytes(pages.Frame), "bytes a frame", "0");
    }

    /// <summary>The main menu as it waits for somebody, without the living picture behind it.</summary>
    public static void TakeMenu()
    {
        using var pages = new PageWorld();
        pages.World.Scenes.Load(GameScene.Menu);
        for (var i = 0; i < 120; i++)
            pages.Frame();
        Figures.Print("main menu, still, without its 3D picture", Figures.Milliseconds(pages.Frame, after: pages.Finish),
            "ms", "under 1 ms");
    }

    /// <summary>
    /// Made beforehand, so that the busy frame doesn't pay for formatting. Entry 42 reads "4:27
    /// min".
    /// </summary>
    private static readonly string[] numbers = [.. Enumerable.Range(0, 100).Select(i => $"{i / 10}:{i % 10}7 min")];

    private static Label[] BuildPage()
    {
        var page = new SceneObject("Page");
        page.Add<InterfaceRoot>();
        // A button and its label count as two widgets, hence half as many buttons.
        var labels = new Label[Widgets / 2];
        for (var i = 0; i < labels.Length; i++)
        {
            // Ten columns and fifteen rows, centred on zero: x runs from -846 to 846, y from -476
            // to 476.
            var button = page.AddButton($"Button {i}", $"Row {i}", new Vector2(180, 60), new Vector2(i % 10 * 188 - 846, i / 10 * 68 - 476));
            labels[i] = button.Object.FindChild("Label")!.Get<Label>()!;
        }
        return labels;
    }
}

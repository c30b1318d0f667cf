namespace Velorn.Bench;

/// <summary>A dense page, still and busy, in the window of a machine without a graphics card.</summary>
internal static class InterfaceFigures
{
    private const int Widgets = 300;
    private const int Busy = 60;

    public static void Take()
    {
        using var world = new World();
        using var graphics = GraphicsContext.Offscreen(1280, 720);
        using var renderer = new InterfaceRenderer(graphics);
        world.Display.Resize(1280, 720);
        var labels = world.Build(BuildPage);
        var count = 0;

        void StillFrame()
        {
            world.Advance(1 / 60f);
            renderer.Draw(world);
        }

        void BusyFrame()
        {
            count++;
            for (var i = 0; i < Busy; i++)
                labels[i * 2].Text = numbers[(count + i) % numbers.Length];
            StillFrame();
        }

        void EndFrame() => graphics.Gl.Finish();

        Figures.Print("busy page, 60 of 300 widgets changing", Figures.Milliseconds(BusyFrame, after: EndFrame), "ms", "under 4 ms");
        Figures.Print("still page, layout", Figures.Milliseconds(() => world.Advance(1 / 60f)), "ms", "almost nothing");
        Figures.Print("still page, with drawing", Figures.Milliseconds(StillFrame, after: EndFrame), "ms", "almost nothing");
        Figures.Print("still page, allocation", Figures.Bytes(StillFrame), "bytes a frame", "0");
    }

    /// <summary>The main menu as it waits for somebody, without the living picture behind it.</summary>
    public static void TakeMenu()
    {
        using var world = new World();
        using var graphics = GraphicsContext.Offscreen(1280, 720);
        using var renderer = new InterfaceRenderer(graphics);
        world.Display.Resize(1280, 720);
        GameContent.AddTo(world);
        world.Scenes.Load(GameScene.Menu);
        void Frame()
        {
            world.Advance(1 / 60f);
            renderer.Draw(world);
        }
        for (var i = 0; i < 120; i++)
            Frame();
        Figures.Print("main menu, still, without its 3D picture", Figures.Milliseconds(Frame, after: () => graphics.Gl.Finish()),
            "ms", "under 1 ms");
    }

    private static readonly string[] numbers = [.. Enumerable.Range(0, 100).Select(i => $"{i / 10}:{i % 10}7 min")];

    private static Label[] BuildPage()
    {
        var page = new SceneObject("Page");
        page.Add<InterfaceRoot>();
        var labels = new Label[Widgets / 2];
        for (var i = 0; i < labels.Length; i++)
        {
            var button = page.AddButton($"Button {i}", $"Row {i}", new Vector2(180, 60), new Vector2(i % 10 * 188 - 846, i / 10 * 68 - 476));
            labels[i] = button.Object.FindChild("Label")!.Get<Label>()!;
        }
        return labels;
    }
}

namespace Velorn.Bench;

/// <summary>Pages alone, without a 3D picture behind them, in software drawing.</summary>
internal sealed class PageWorld : IDisposable
{
    private readonly GraphicsContext graphics = GraphicsContext.Offscreen(1280, 720);
    private readonly InterfaceRenderer renderer;

    public PageWorld()
    {
        renderer = new InterfaceRenderer(graphics);
        World.Display.Resize(1280, 720);
        GameContent.AddTo(World);
    }

    public World World { get; } = new();

    public void Frame()
    {
        World.Advance(1 / 60f);
        renderer.Draw(World);
    }

    /// <summary>Waits until all of it is drawn. That is not the pages' own time.</summary>
    public void Finish() => graphics.Gl.Finish();

    public void Dispose()
    {
        renderer.Dispose();
        graphics.Dispose();
        World.Dispose();
    }
}

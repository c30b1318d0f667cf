namespace Velorn.Engine.Interface;

/// <summary>
/// The device prepares each way of painting when it is first used, which would hold up the game when the first subtitle
/// or notice appears. So each of them is used once where nobody sees it, one a frame.
/// </summary>
internal sealed class InterfaceWarmUp(GraphicsContext graphics, Painter painter)
{
    private static readonly Rect spot = new(40, 40, 432, 176);

    // The device tells apart what covers and what lets something through; most on pages does the latter.
    private static readonly Colour pale = Colour.White.WithAlpha(0.5f);

    private static readonly Action<Painter>[] ways =
    [
        painter => painter.Text(spot, "Abc", 24, pale),
        painter => Shadow(painter, 24, spread: 0.25f, reach: 0.5f),
        painter => Shadow(painter, 24, spread: 0.03f, reach: 0.12f),
        painter => painter.Glow(spot, 16, 32, pale),
        // A glow wider than what glows is drawn in another way.
        painter => painter.Glow(spot with { Height = 16 }, 8, 32, pale),
        painter => painter.Fill(spot, pale),
        painter => painter.Fill(spot, 2, pale),
        painter => painter.Fill(spot, new Vector4(6, 6, 30, 6), pale),
        painter => painter.Outline(spot, 12, 2, pale),
        painter => painter.Circle(spot.Centre, 16, pale),
        painter => painter.Ring(spot.Centre, 16, 3, pale),
        painter => painter.Arc(spot.Centre, 16, 3, 0, 120, pale),
        painter => painter.Line(new(8, 8), new(40, 12), 3, pale),
        painter => painter.Polygon([new(8, 8), new(40, 12), new(20, 40)], pale),
        painter => painter.Polyline([new(8, 8), new(40, 12), new(20, 40)], 3, pale),
    ];

    private RenderTexture? canvas;
    private int next;

    public void Advance()
    {
        if (next == ways.Length)
            return;
        canvas ??= new RenderTexture(512, 256) { Filter = TextureFilter.Pixelated };
        painter.Canvas = graphics.Begin2D(canvas);
        painter.Canvas.ResetMatrix();
        painter.Alpha = 1;
        ways[next++](painter);
        graphics.End2D();
        if (next < ways.Length)
            return;
        graphics.Release(canvas);
        canvas = null;
    }

    /// <param name="spread">A part of the letters' size, as <paramref name="reach"/> is.</param>
    private static void Shadow(Painter painter, float size, float spread, float reach)
    {
        var setting = new TextSetting(Theme.TextFont.Final.Family, size, spot.Width, spot.Height, 0.5f, 0.5f, 0, 1.1f,
            BreaksLines: false, Shrinks: false, UsesMarkup: false);
        painter.Shadow(KnownLayouts.Find("Abc", setting), new Vector2(spot.X, spot.Y), size * spread, size * reach, pale);
    }
}

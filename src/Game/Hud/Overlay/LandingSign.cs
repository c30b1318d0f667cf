namespace Velorn.Game.Hud;

/// <summary>
/// For who flies over an abyss and looks ahead: a small ring at the lower edge of the screen, closed while there is ground where he
/// would land, and broken while there is none. The form tells it, whatever colours lie behind.
/// </summary>
internal sealed class LandingSign
{
    private const float Width = 92, Height = 33, Above = 16, FadeSpeed = 5;

    private static readonly Texture closed = OverlayPictures.Target(Theme.Cyan, isBroken: false), broken = OverlayPictures.Target(Theme.Vermilion, isBroken: true);

    private float closedAlpha, brokenAlpha;

    /// <summary>Null for no sign.</summary>
    public bool? Lands { get; set; }

    public void Step(float seconds)
    {
        closedAlpha = Smoothing.MoveTowards(closedAlpha, Lands is true ? 1 : 0, FadeSpeed * seconds);
        brokenAlpha = Smoothing.MoveTowards(brokenAlpha, Lands is false ? 1 : 0, FadeSpeed * seconds);
    }

    public void Draw(ImmediateDrawing draw)
    {
        foreach (var (picture, alpha) in (ReadOnlySpan<(Texture, float)>)[(closed, closedAlpha), (broken, brokenAlpha)])
        {
            if (alpha <= 0)
                continue;
            draw.Tint = Colour.White.WithAlpha(0.75f * alpha);
            draw.Texture(new Rect((draw.Width - Width) / 2, draw.Height - Height - Above, Width, Height), picture);
        }
        draw.Tint = Colour.White;
    }
}

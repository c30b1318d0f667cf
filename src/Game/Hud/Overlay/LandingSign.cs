namespace Velorn.Game.Hud;

/// <summary>
/// For who flew over an abyss and looks ahead: a small ring at the lower edge of the screen, for the one on the ground that lies
/// below the view. It only shows where he would land.
/// </summary>
internal sealed class LandingSign
{
    private const float Width = 92, Height = 33, Above = 16, FadeSpeed = 5;

    private static readonly Texture ring = OverlayPictures.Target(Theme.Cyan);

    private float alpha;

    public bool Lands { get; set; }

    public void Step(float seconds) => alpha = Smoothing.MoveTowards(alpha, Lands ? 1 : 0, FadeSpeed * seconds);

    public void Draw(ImmediateDrawing draw)
    {
        if (alpha <= 0)
            return;
        draw.Tint = Colour.White.WithAlpha(0.75f * alpha);
        draw.Texture(new Rect((draw.Width - Width) / 2, draw.Height - Height - Above, Width, Height), ring);
        draw.Tint = Colour.White;
    }
}

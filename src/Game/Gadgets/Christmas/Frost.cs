namespace Velorn.Game.Gadgets;

/// <summary>The effects of cold on the player: visible breath and frost at the screen's edges.</summary>
public sealed class Frost : Component
{
    private const float ThawSpeed = 0.6f, FreezeSpeed = 0.25f, Closing = 0.6f;

    /// <summary>In front of the mouth.</summary>
    public ParticleSystem? breath;
    public AudioSource? breathing;

    private static readonly Texture frost = OverlayPictures.Edge(new Colour(0.86f, 0.95f, 1), 0.6f);
    private static readonly Texture deepFrost = OverlayPictures.Edge(new Colour(0.7f, 0.86f, 1), 0.45f, from: 0.35f);

    private float shown;
    private float untilBreath;

    protected override void OnFrame()
    {
        if (PlayerHealth.Instance is not { } player || XmasManager.Instance is not { } cold)
            return;
        var health = player.Points / player.Full;
        // Frost is always visible, and disappears near a fire.
        var wanted = cold.IsFreezing ? Math.Clamp(1.25f - health, 0.25f, 1) : 0;
        shown = Smoothing.MoveTowards(shown, wanted, (wanted > shown ? FreezeSpeed : ThawSpeed) * Time.Delta);
        if (breathing != null)
            (breathing.Volume, breathing.Pitch) = (0.25f + 0.75f * shown, 1 + 0.35f * shown);
        untilBreath -= Time.Delta;
        if (untilBreath > 0 || !player.IsAlive)
            return;
        untilBreath = float.Lerp(3.4f, 1.3f, shown);
        breath?.Emit(7);
    }

    protected override void OnDraw(ImmediateDrawing draw)
    {
        // It would cover the texts of a pause and of a death.
        if (shown <= 0 || Controls.Instance is not { control.IsPaused: false } player || !player.health.IsAlive)
            return;
        // The health is read over it: the colder he is, the more it matters.
        draw.LiesBelow = true;
        draw.Tint = Colour.White.WithAlpha(shown);
        draw.Texture(new Rect(0, 0, draw.Width, draw.Height), frost);
        // The less warmth is left, the closer the frost.
        var closing = (shown - Closing) / (1 - Closing);
        if (closing > 0)
        {
            draw.Tint = Colour.White.WithAlpha(closing);
            draw.Texture(new Rect(0, 0, draw.Width, draw.Height), deepFrost);
        }
        draw.Tint = Colour.White;
    }
}

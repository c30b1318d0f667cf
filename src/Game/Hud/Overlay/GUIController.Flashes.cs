namespace Velorn.Game.Hud;

/// <summary>Coloured flashes at the screen's edges for hurting and healing.</summary>
public sealed partial class GUIController
{
    private static readonly Texture hurtImage = OverlayPictures.Edge(Theme.Vermilion, 0.6f);
    private static readonly Texture healImage = OverlayPictures.Edge(Theme.Green, 0.35f);

    /// <summary>What remains of the flash around the whole screen while one side tells where the harm came from.</summary>
    private const float BesideOneSide = 0.3f;

    private Texture hurtImageToShow = hurtImage;
    private float hurtImageAlpha;
    private bool showHurtImage;
    private bool fadeInHurtImage;

    internal HarmSides HarmSides { get; } = new();

    internal HarmName HarmName { get; } = new();

    /// <param name="type">"Hurt" or "Heal".</param>
    public void SetHurtImage(string type) => hurtImageToShow = type switch
    {
        "Hurt" => hurtImage,
        "Heal" => healImage,
        _ => hurtImageToShow,
    };

    public void ShowHurtImage()
    {
        hurtImageAlpha = 0;
        showHurtImage = fadeInHurtImage = true;
    }

    /// <summary>Shows from where the player was hurt, and by what, if he can't see it.</summary>
    internal void ShowHarm(Harm harm, Controls player)
    {
        HarmSides.Show(harm.Place, player.view.Head);
        HarmName.Show(harm, HarmSides.Side, player);
    }

    /// <summary>Names what comes up to him while he looks elsewhere. Its side glows faintly, because nothing has hurt him yet.</summary>
    public void WarnOf(Harm harm, Controls player)
    {
        if (harm.IsSeenBy(player.view.Camera))
            return;
        HarmSides.Show(harm.Place, player.view.Head, 0.6f);
        HarmName.Show(harm, HarmSides.Side, player, warnsAt: HarmSides.Aside);
    }

    /// <summary>He has stepped out of its way.</summary>
    public void EndWarning() => HarmName.EndWarning();

    /// <summary>He does not play on.</summary>
    public void ForgetHarm() => HarmName.Clear();

    /// <summary>Full strength at once, then fading: half a second for hurting, one for healing.</summary>
    private void StepFlash()
    {
        HarmSides.Step(Time.Delta);
        HarmName.Step(Time.Delta);
        if (!showHurtImage)
            return;
        var isHeal = hurtImageToShow == healImage;
        if (fadeInHurtImage)
        {
            hurtImageAlpha = MathF.Min(1, hurtImageAlpha + (isHeal ? 5 : 10) * Time.Delta);
            fadeInHurtImage = hurtImageAlpha < 1;
            return;
        }
        hurtImageAlpha = MathF.Max(0, hurtImageAlpha - (isHeal ? 1 : 2) * Time.Delta);
        showHurtImage = hurtImageAlpha > 0;
    }

    private void DrawFlash(ImmediateDrawing draw)
    {
        HarmSides.Draw(draw);
        if (showHurtImage)
            DrawEdges(draw);
        HarmName.Draw(draw);
    }

    private void DrawEdges(ImmediateDrawing draw)
    {
        // The bar that tells what is left is read over it. A death's black screen must not cover it, though.
        draw.LiesBelow = PlayerHealth.Instance is { Lives: true };
        draw.Tint = Colour.White.WithAlpha(hurtImageAlpha * Smoothing.Lerp(1, BesideOneSide, hurtImageToShow == hurtImage ? HarmSides.Strength : 0));
        draw.Texture(new Rect(0, 0, draw.Width, draw.Height), hurtImageToShow);
        (draw.Tint, draw.LiesBelow) = (Colour.White, false);
    }
}

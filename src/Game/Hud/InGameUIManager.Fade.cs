namespace Velorn.Game.Hud;

/// <summary>The black between two scenes. It lies over everything, menus included.</summary>
public sealed partial class InGameUIManager
{
    private float fadeAlpha;
    private float fadeTarget;
    private float fadeSpeed = 1;
    private bool fadeIgnoresTimeScale;

    /// <summary>Fades the screen to black, at that much alpha a second.</summary>
    public void StartTotalFadeOut(float fadeOutSpeed, bool ignoresTimeScale) => StartFade(1, fadeOutSpeed, ignoresTimeScale);

    public void StartTotalFadeIn(float fadeInSpeed, bool ignoresTimeScale) => StartFade(0, fadeInSpeed, ignoresTimeScale);

    /// <summary>A new scene comes out of the black.</summary>
    public void FadeInFromBlack()
    {
        fadeAlpha = 1;
        StartTotalFadeIn(1, true);
    }

    /// <summary>The screen is clear at once.</summary>
    public void CancelAllFades() => fadeAlpha = fadeTarget = 0;

    private void StartFade(float target, float speed, bool ignoresTimeScale) =>
        (fadeTarget, fadeSpeed, fadeIgnoresTimeScale) = (target, speed, ignoresTimeScale);

    private void StepFade() => fadeAlpha = Smoothing.MoveTowards(fadeAlpha, fadeTarget,
        fadeSpeed * (fadeIgnoresTimeScale ? Time.RealDelta : Time.Delta));

    protected override void OnDraw(ImmediateDrawing draw)
    {
        if (fadeAlpha > 0)
            draw.Fill(new Rect(0, 0, draw.Width, draw.Height), Colour.Black.WithAlpha(fadeAlpha));
    }
}

namespace Velorn.Game.Hud;

/// <summary>A level's fade to black and back, in game time.</summary>
public sealed partial class GUIController
{
    /// <summary>While false, fades are hidden and paused.</summary>
    public bool fadesVisible = true;

    private float fadeAlpha;
    private float fadeSpeed = 1;
    private Colour fadeColour = Colour.Black;
    private bool fadeOut;
    private bool fadeIn;

    /// <summary>The fade covers the picture completely.</summary>
    public bool IsDark => fadesVisible && fadeAlpha > 0.95f;

    /// <summary>Fades to black with this change of alpha a second, and stays black until a fade-in.</summary>
    public void StartScreenFadeOut(float speed) => Fade(speed, isOut: true);

    public void StartScreenFadeOut() => StartScreenFadeOut(1);

    public void StartScreenFadeIn(float speed) => Fade(speed, isOut: false);

    /// <summary>Covers the picture at once, until a fade-in.</summary>
    public void GoDark()
    {
        StartScreenFadeOut();
        fadeAlpha = 1;
    }

    /// <summary>Clears the screen at once.</summary>
    public void CancelAllFades()
    {
        fadeOut = fadeIn = false;
        fadeAlpha = 0;
    }

    public void RevealPage() => StartScreenFadeIn(4);

    /// <summary>Hides for a moment that the player is somewhere else.</summary>
    /// <param name="black">Seconds. The shortest are hardly noticed.</param>
    public void Blink(float black = 0.15f)
    {
        GoDark();
        CallLater(nameof(RevealPage), black);
    }

    internal void FadeInAtStart() => StartScreenFadeIn(0.6f);

    private void Fade(float speed, bool isOut) =>
        (fadeSpeed, fadeOut, fadeIn, fadeColour) = (speed, isOut, !isOut, InGameUIManager.Instance.fadeColour);

    private void StepFade()
    {
        if (!fadesVisible || !fadeOut && !fadeIn)
            return;
        fadeAlpha = Smoothing.MoveTowards(fadeAlpha, fadeOut ? 1 : 0, fadeSpeed * Time.Delta);
        fadeIn &= fadeAlpha > 0;
    }

    private void DrawFade(ImmediateDrawing draw)
    {
        if (fadesVisible && (fadeOut || fadeIn))
            draw.Fill(new Rect(0, 0, draw.Width, draw.Height), fadeColour.WithAlpha(fadeAlpha));
    }
}

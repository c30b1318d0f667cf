namespace Velorn.Game.Hud;

/// <summary>
/// The full-screen fade between scenes. It covers everything, menus included. A level has two others: that of
/// <see cref="GUIController"/> runs in game time and ends with the level. The player's own, <see cref="ScreenFade"/>, lies below the
/// subtitles and stays while the next level loads.
/// </summary>
public sealed partial class InGameUIManager
{
    /// <summary>While false, the fade is hidden and paused, so that the pause menu is not covered.</summary>
    public bool fullFadesVisible = true;

    /// <summary>The colour of the next fade. Black again afterwards.</summary>
    public Colour fadeColour = Colour.Black;

    private Colour m_currentFadeColour = Colour.Black;
    private float m_currentFadeAlpha;
    private float m_currentTargetFadeAlpha;
    private float m_currentFadeSpeed = 1;
    private bool m_currentFadeIgnoresTimeScale;

    public bool m_fadeFinished => m_currentFadeAlpha == m_currentTargetFadeAlpha;

    /// <summary>The fade covers the picture completely.</summary>
    public bool IsDark => fullFadesVisible && m_currentFadeAlpha > 0.95f;

    /// <summary>Fades to black with this change of alpha a second.</summary>
    public void StartTotalFadeOut(float _fadeOutSpeed, bool _ignoresTimeScale) => StartFade(1, _fadeOutSpeed, _ignoresTimeScale);

    public void StartTotalFadeIn(float _fadeInSpeed, bool _ignoresTimeScale) => StartFade(0, _fadeInSpeed, _ignoresTimeScale);

    /// <summary>For the beginning of a scene.</summary>
    public void FadeInFromBlack()
    {
        m_currentFadeAlpha = 1;
        StartTotalFadeIn(1, true);
    }

    /// <summary>Covers the picture at once.</summary>
    public void GoDark() => m_currentFadeAlpha = 1;

    /// <summary>Clears the screen at once.</summary>
    public void CancelAllFades()
    {
        m_currentFadeAlpha = m_currentTargetFadeAlpha = 0;
        fadeColour = Colour.Black;
    }

    /// <summary>Shows or hides the player's own fade.</summary>
    public void SetWidgetFadesVisible(bool visible) => ScreenFade.SetVisible(visible);

    private void StartFade(float target, float speed, bool ignoresTimeScale)
    {
        (m_currentTargetFadeAlpha, m_currentFadeSpeed, m_currentFadeIgnoresTimeScale) = (target, speed, ignoresTimeScale);
        m_currentFadeColour = fadeColour;
        // A fade started in the pause menu must be visible: it leads out of the pause.
        fullFadesVisible = true;
    }

    private void StepFade()
    {
        if (!fullFadesVisible || m_fadeFinished)
            return;
        m_currentFadeAlpha = Smoothing.MoveTowards(m_currentFadeAlpha, m_currentTargetFadeAlpha,
            m_currentFadeSpeed * (m_currentFadeIgnoresTimeScale ? Time.RealDelta : Time.Delta));
        if (m_currentFadeAlpha == 0 && m_currentFadeColour == fadeColour)
            fadeColour = Colour.Black;
    }

    protected override void OnDraw(ImmediateDrawing draw)
    {
        if (fullFadesVisible && m_currentFadeAlpha > 0)
            draw.Fill(new Rect(0, 0, draw.Width, draw.Height), m_currentFadeColour.WithAlpha(m_currentFadeAlpha));
    }
}

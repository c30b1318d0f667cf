namespace Velorn.Game.Hud;

/// <summary>The black between two scenes, or another colour once. It lies over everything, menus included.</summary>
public sealed partial class InGameUIManager
{
    /// <summary>Off, the black is neither seen nor moves: a pause must not leave the menu in the dark.</summary>
    public bool fullFadesVisible = true;

    /// <summary>What the next level comes out of. Afterwards it is black again.</summary>
    public Colour fadeColour = Colour.Black;

    private Colour m_currentFadeColour = Colour.Black;
    private float m_currentFadeAlpha;
    private float m_currentTargetFadeAlpha;
    private float m_currentFadeSpeed = 1;
    private bool m_currentFadeIgnoresTimeScale;

    public bool m_fadeFinished => m_currentFadeAlpha == m_currentTargetFadeAlpha;

    /// <summary>Nothing of the world is to be seen.</summary>
    public bool IsDark => fullFadesVisible && m_currentFadeAlpha > 0.95f;

    /// <summary>Fades the screen to black, at that much alpha a second.</summary>
    public void StartTotalFadeOut(float _fadeOutSpeed, bool _ignoresTimeScale) => StartFade(1, _fadeOutSpeed, _ignoresTimeScale);

    public void StartTotalFadeIn(float _fadeInSpeed, bool _ignoresTimeScale) => StartFade(0, _fadeInSpeed, _ignoresTimeScale);

    /// <summary>A new scene comes out of the black.</summary>
    public void FadeInFromBlack()
    {
        m_currentFadeAlpha = 1;
        StartTotalFadeIn(1, true);
    }

    /// <summary>The screen is clear at once.</summary>
    public void CancelAllFades()
    {
        m_currentFadeAlpha = m_currentTargetFadeAlpha = 0;
        fadeColour = Colour.Black;
    }

    /// <summary>The same for the black that the player fades by himself.</summary>
    public void SetWidgetFadesVisible(bool visible) => Object.FindChild("Camera/Panel/Black")?.Get<Panel>()?.Enabled = visible;

    private void StartFade(float target, float speed, bool ignoresTimeScale)
    {
        (m_currentTargetFadeAlpha, m_currentFadeSpeed, m_currentFadeIgnoresTimeScale) = (target, speed, ignoresTimeScale);
        m_currentFadeColour = fadeColour;
        // One that is begun in a pause leads out of it.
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

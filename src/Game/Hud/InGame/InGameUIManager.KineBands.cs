namespace Velorn.Game.Hud;

/// <summary>The black bands of cinematics, with the prompt for skipping.</summary>
public sealed partial class InGameUIManager
{
    public SceneObject m_kineBandObj = null!;

    /// <summary>Shows the key. On a touch screen it is a button.</summary>
    public Label skipButtonLabel = null!;

    public bool KineBandsDisplayed { get; private set; }

    /// <param name="canSkip">Shows how to skip the cinematic.</param>
    public void ShowKineBands(bool canSkip)
    {
        KineBandsDisplayed = true;
        m_kineBandObj.Appear(0.5f);
        skipButtonLabel.Object.SetActive(false);
        if (canSkip)
            skipButtonLabel.Object.Appear(3, 0.6f);
        RemoveSavingGameIcon();
        ShowSpeed(false);
    }

    public void RemoveKineBands()
    {
        KineBandsDisplayed = false;
        m_kineBandObj.Disappear(0.5f);
        if (OptionsController.speedRunMode)
            ShowSpeed(true);
        CancelShowStats();
    }

    public void SkipCutsceneButtonPressed() => Controls.Instance?.SkipCurrentCutscene();
}

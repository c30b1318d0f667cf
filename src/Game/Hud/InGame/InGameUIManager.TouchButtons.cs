namespace Velorn.Game.Hud;

/// <summary>The touch buttons. Hidden while keys or a gamepad are used.</summary>
public sealed partial class InGameUIManager
{
    public enum JumpButtonDisplayText { JUMP, JETPACK }

    private const float JumpHelpTime = 8;

    public SceneObject m_pauseButton = null!;
    public MobileControlsController m_mobileControls = null!;
    public SceneObject m_shootInGameButton = null!;
    public LocalisedLabel jumpButtonLabel = null!;
    public JumpButtonDisplayText currentJumpText = JumpButtonDisplayText.JETPACK;
    public SceneObject taserHideButtonObj = null!;
    public SceneObject taserHideVisual = null!;
    public SceneObject taserShowVisual = null!;

    /// <summary>Shows where to press for jumping.</summary>
    public SceneObject jumpHelpPanel = null!;

    /// <summary>The player has had the lesson on jumping.</summary>
    public bool jumpHelpAuthorized;

    public bool jumpHelpDisplayed { get; private set; }

    private static bool IsPlayBusy => PlayerControl.Instance is { IsInCinematic: true } or { IsInMiniGame: true }
        || SoulEffects.Instance?.GoOn() == true;

    public void PausePressed() => IMenu.Current?.PauseButtonPressed();

    public void OnControllerConnected()
    {
        ScreenButtons.Instance?.ShowPause(false);
        RefreshGlyphs();
    }

    public void OnControllerDisconnected()
    {
        if (ScreenButtons.Instance is { MayPause: true } buttons)
            buttons.ShowPause(true);
        RefreshGlyphs();
    }

    /// <summary>The buttons, with the help for jumping.</summary>
    public void ShowTouchControls(bool state)
    {
        ShowMobileControls(state);
        ShowJumpHelp(state, false);
    }

    public void ShowMobileControls(bool _state)
    {
        if (_state && DeviceInUse.IsTouch && Controls.Instance != null && !IsPlayBusy)
            m_mobileControls.Show();
        else
            m_mobileControls.Hide();
    }

    /// <param name="_force">Also before that lesson and during cinematics.</param>
    public void ShowJumpHelp(bool _state, bool _force)
    {
        if (!_state)
        {
            jumpHelpDisplayed = false;
            jumpHelpPanel.Disappear();
        }
        else if (DeviceInUse.IsTouch && (_force || jumpHelpAuthorized && !jumpHelpDisplayed && !IsPlayBusy))
        {
            jumpHelpDisplayed = true;
            jumpHelpPanel.Appear();
            CancelCalls(nameof(FadeJumpHelp));
            CallLater(nameof(FadeJumpHelp), JumpHelpTime);
        }
    }

    /// <summary>It has been seen, and would only lie between the buttons from then on.</summary>
    internal void FadeJumpHelp() => jumpHelpPanel.Disappear();

    public void InitJumpHelp()
    {
        jumpHelpDisplayed = false;
        jumpHelpPanel.Disappear(0);
    }

    public void SaveJumpHelpAuthorizedState() => GameProgress.KnowsJump.Value = jumpHelpAuthorized;

    public void RestoreJumpHelpFromSave() => jumpHelpAuthorized = GameProgress.KnowsJump.Value;

    /// <summary>The shoot button is only for players who don't shoot by tapping the target.</summary>
    public void SetInGameShootVirtualButtonState(bool _newState) => m_shootInGameButton.SetActive(_newState
        && PlayerBelongings.Instance is { IsTaserOut: true } && OptionsController.shootsByButton);

    /// <summary>Not during the lesson on shooting: whoever is told to tap the taser would tap this.</summary>
    public void ShowTaserHideButton() => taserHideButtonObj.SetActive(DeviceInUse.IsTouch
        && PlayerBelongings.Instance is { IsTaserOut: true } && GunController.Instance is not { m_tutorialMode: true });

    public void HideTaserHideButton() => taserHideButtonObj.SetActive(false);

    public void SetTaserHideButtonVisual(bool _aimingToggledOn)
    {
        taserHideVisual.SetActive(_aimingToggledOn);
        taserShowVisual.SetActive(!_aimingToggledOn);
    }

    public void SetJumpButtonText() => SetJumpTitle(JumpButtonDisplayText.JUMP, "Jump_Title_Mobile");

    public void SetJetpackButtonText()
    {
        if (PlayerBelongings.Instance is { HasJetPack: true })
            SetJumpTitle(JumpButtonDisplayText.JETPACK, "Upgrade_JETPACK_Title");
    }

    /// <summary>Called every frame, so it only acts on changes.</summary>
    private void SetJumpTitle(JumpButtonDisplayText title, string key)
    {
        if (currentJumpText == title)
            return;
        currentJumpText = title;
        jumpButtonLabel.Key = key;
    }
}

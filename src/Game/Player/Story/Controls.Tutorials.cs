namespace Velorn.Game.Player;

using Card = InGameUIManager.Tutorials;

/// <summary>When each tutorial card is shown and hidden. Cards that hide themselves do so by a delayed call.</summary>
public sealed partial class Controls
{
    /// <summary>Shown once while the program runs.</summary>
    public static bool m_crouchTutoAlreadyDisplayed;

    public void ShowStatsTutorial() => ShowCard(Card.SHOW_STATS, 10, nameof(HideStatsTutorial));

    public void HideStatsTutorial() => HideCard(Card.SHOW_STATS);

    public void ShowFlashlightTutorial() => ShowCard(Card.FLASHLIGHT);

    public void HideFlashlightTutorial() => HideCard(Card.FLASHLIGHT);

    public void ShowCrouchTutorial()
    {
        if (m_crouchTutoAlreadyDisplayed && FrontEnd != null)
            return;
        Log.Info("Show Crouch tutrial");
        ShowCard(Card.CROUCH);
        m_crouchTutoAlreadyDisplayed = true;
    }

    public void HideCrouchTutorial() => HideCard(Card.CROUCH);

    public void ShowSprintTutorial() => ShowCard(Card.SPRINT);

    public void HideSprintTutorial() => HideCard(Card.SPRINT);

    public void ShowDodgeTutorial() => ShowCard(Card.DODGE);

    public void HideDodgeTutorial() => HideCard(Card.DODGE);

    public void ShowDodgeTutorialPart2() => ShowCard(Card.DODGE2);

    public void HideDodgeTutorialPart2() => HideCard(Card.DODGE2);

    public void ShowInfraredFlashlightTutorial() => ShowCard(Card.UVFLASHLIGHT);

    public void HideInfraredFlashlightTutorial() => HideCard(Card.UVFLASHLIGHT);

    public void ShowInfraredFlashlightTutorial2()
    {
        CancelCalls(nameof(HideInfraredFlashlightTutorial2));
        ShowCard(Card.UVFLASHLIGHT2, 7, nameof(HideInfraredFlashlightTutorial2));
    }

    public void HideInfraredFlashlightTutorial2() => HideCard(Card.UVFLASHLIGHT2);

    public void ShowSensitivityTutorial() => ShowCard(Card.SENSITIVITY, 6, nameof(HideSensitivityTutorial));

    public void HideSensitivityTutorial() => HideCard(Card.SENSITIVITY);

    public void ShowTimeManipulatorTutorial() => ShowCard(Card.TIME_MANIPULATOR);

    public void HideTimeManipulatorTutorial()
    {
        HideCard(Card.TIME_MANIPULATOR);
        CallLater(nameof(ShowTimeManipulatorTutorial2), 0.5f);
    }

    public void ShowTimeManipulatorTutorial2() =>
        ShowCard(Card.TIME_MANIPULATOR_PART2, 6, nameof(HideTimeManipulatorTutorial2));

    public void HideTimeManipulatorTutorial2() => HideCard(Card.TIME_MANIPULATOR_PART2);

    public void ShowHoverLevel1Tutorial() => ShowCard(Card.HOVER1);

    public void HideHoverLevel1Tutorial()
    {
        HideCard(Card.HOVER1);
        if (hasJetPack)
            CallLater(nameof(ShowHoverLevel1Tutorial2), 3);
    }

    public void ShowHoverLevel1Tutorial2() => ShowCard(Card.HOVER2, 5, nameof(HideHoverLevel1Tutorial2));

    public void HideHoverLevel1Tutorial2() => HideCard(Card.HOVER2);

    public void ShowJumpCustomizationTutrial()
    {
        if (DeviceInUse.IsTouch)
            ShowCard(Card.CUSTOMIZE_JUMP, 4, nameof(HideJumpCustomizationTutrial));
    }

    public void HideJumpCustomizationTutrial() => HideCard(Card.CUSTOMIZE_JUMP);

    public void ShowTaserCustomizationTutrial()
    {
        if (DeviceInUse.IsTouch && !OptionsController.shootsByButton)
            ShowCard(Card.CUSTOMIZE_TASER, 4, nameof(HideTaserCustomizationTutrial));
    }

    public void HideTaserCustomizationTutrial() => HideCard(Card.CUSTOMIZE_TASER);

    public void ShowFirstCamerasTutorial()
    {
        CancelCalls(nameof(HideFirstCamerasTutorial));
        ShowCard(Card.FIRST_CAMERA, 10, nameof(HideFirstCamerasTutorial));
    }

    public void HideFirstCamerasTutorial()
    {
        CancelCalls(nameof(HideFirstCamerasTutorial));
        HideCard(Card.FIRST_CAMERA);
    }

    public void ShowHintTutorial()
    {
        CancelHintTutorialRequests();
        CancelCalls(nameof(HideHintTutorial));
        if (FrontEnd is { } frontEnd && !frontEnd.GameFinishedOnce() && !OptionsController.speedRunMode
            && OptionsController.hintsEnabled && !hints.IsHeldBack)
            ShowCard(Card.HINT, 7, nameof(HideHintTutorial));
    }

    public void ShowHintTutorialDelayed(float delay)
    {
        CancelHintTutorialRequests();
        CallLater(nameof(ShowHintTutorial), delay);
    }

    public void HideHintTutorial()
    {
        CancelHintTutorialRequests();
        CancelCalls(nameof(HideHintTutorial));
        HideCard(Card.HINT);
    }

    /// <summary>A card that already shows is still hidden at its time.</summary>
    public void CancelHintTutorialRequests() => CancelCalls(nameof(ShowHintTutorial));

    public void HideMoveTutorial()
    {
        if (Hud.IsTutorialActive(Card.Moving))
            HideCard(Card.Moving);
    }

    public void ShowCycleCount()
    {
        Hud.ShowCycleCount();
        Hud.ShowIterationCount();
    }

    public void HideCycleCount()
    {
        Hud.HideCycleCount();
        Hud.HideIterationCount();
    }

    public void CancelAllTutorialRequests()
    {
        ReadOnlySpan<string> requests =
        [
            nameof(ShowGunTutorial), nameof(ShowJetPackTutorial), nameof(ShowFlashlightTutorial),
            nameof(ShowCrouchTutorial), nameof(ShowMovingTutorial), nameof(ShowCameraTutorial),
            nameof(OnNewHealthBackpackUpgradeLevel), nameof(ShowHealthBackpackUpgradedTutorial),
            nameof(OnNewHealthUpgradeLevel),
            nameof(ShowTaserBackpackUpgradedTutorial), nameof(ShowStealthUpgradedTutorial),
            nameof(ShowTaserPowerUpgraded3Tutorial), nameof(ShowTaserPowerUpgraded2Tutorial),
            nameof(ShowSprintTutorial), nameof(ShowTimeManipulatorTutorial), "ShowZeroGBoostTutorial",
        ];
        foreach (var request in requests)
            CancelCalls(request);
    }

    public void RequestToShowObjectives(float _duration) => Hud.ShowAllObjectiveEntries(0, _duration);

    private static void ShowCard(Card card) => Hud.ShowTutorial(card);

    private void ShowCard(Card card, float seconds, string hide)
    {
        Hud.ShowTutorial(card);
        CallLater(hide, seconds);
    }

    private static void HideCard(Card card) => Hud.HideTutorial(card, true);
}

/*
 * Shows and hides the HUD's tutorial cards, some only under conditions such as touch input or a
 * card not seen before. A timed card goes through the ShowCard overload that queues its hide
 * method by name; the others stay until something hides them. Because delayed calls are found by
 * name, the hint methods can cancel what is pending, and CancelAllTutorialRequests can drop a
 * whole list of shows at once.
 */
namespace Velorn.Game.Player;

using Card = InGameUIManager.Tutorials;

/// <summary>When each tutorial card is shown and hidden. Cards that hide themselves do so by a delayed call.</summary>
public sealed partial class Controls
{
    public void ShowStatsTutorial() => ShowCard(Card.SHOW_STATS, 10, nameof(HideStatsTutorial));

    public void HideStatsTutorial() => HideCard(Card.SHOW_STATS);

    public void ShowFlashlightTutorial() => ShowCard(Card.FLASHLIGHT);

    public void ShowCrouchTutorial()
    {
        // The seen mark only counts when there is a FrontEnd; without one the card is shown on
        // each call.
        if (Experience.Current.HasSeenCrouchCard && FrontEnd != null)
            return;
        Log.Info("Show Crouch tutrial");
        ShowCard(Card.CROUCH);
        Experience.Current.HasSeenCrouchCard = true;
    }

    public void HideCrouchTutorial() => HideCard(Card.CROUCH);

    public void ShowSprintTutorial() => ShowCard(Card.SPRINT);

    public void HideSprintTutorial() => HideCard(Card.SPRINT);

    public void ShowSensitivityTutorial() => ShowCard(Card.SENSITIVITY, 6, nameof(HideSensitivityTutorial));

    public void HideSensitivityTutorial() => HideCard(Card.SENSITIVITY);

    public void ShowTimeManipulatorTutorial() => ShowCard(Card.TIME_MANIPULATOR);

    public void HideHoverLevel1Tutorial()
    {
        HideCard(Card.HOVER1);
        // With the jetpack, the second hover card follows: it appears 3 seconds from now and is
        // hidden at second 8.
        if (belongings.HasJetPack)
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
        // The card is left out when shooting is done by a button, even on touch.
        if (DeviceInUse.IsTouch && !OptionsController.shootsByButton)
            ShowCard(Card.CUSTOMIZE_TASER, 4, nameof(HideTaserCustomizationTutrial));
    }

    public void HideTaserCustomizationTutrial() => HideCard(Card.CUSTOMIZE_TASER);

    public void ShowHintTutorial()
    {
        CancelHintTutorialRequests();
        // A hide left from an earlier card would cut the new one short. If a hint shows at second
        // 0 and again at second 5, the old hide would come at second 7; cancelled, it leaves the
        // new card its full time, until second 12.
        CancelCalls(nameof(HideHintTutorial));
        // Without a FrontEnd the pattern fails and no card is shown. Pending calls have been
        // cancelled by then, but a card already up is not hidden here.
        if (FrontEnd is { } frontEnd && !frontEnd.GameFinishedOnce() && !OptionsController.speedRunMode
            && OptionsController.hintsEnabled && !hints.IsHeldBack)
            ShowCard(Card.HINT, 7, nameof(HideHintTutorial));
    }

    public void HideHintTutorial()
    {
        // Both cancellations matter: a pending show would bring the card back after this, and a
        // pending hide could close a later one.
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

    /// <summary>
    /// Only requests to show are cancelled. Pending hides stay, so timed cards that are already up
    /// still go away. A new delayed card is covered only if its method name is added to this list.
    /// </summary>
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

    /// <summary>
    /// The hide argument must name a method that can be called without arguments, as the delayed
    /// call passes none.
    /// </summary>
    private void ShowCard(Card card, float seconds, string hide)
    {
        Hud.ShowTutorial(card);
        CallLater(hide, seconds);
    }

    private static void HideCard(Card card) => Hud.HideTutorial(card, true);
}

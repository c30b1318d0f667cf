/*
 * Gives the rest of the game named calls to show and hide tutorial cards and layers, with further
 * calls for objectives and bonus help. The calls return nothing, so a caller gets no sign of
 * whether a card is on screen. The only state declared here is the static crouch flag, and no
 * method here reads or sets it.
 */
namespace Velorn.Game.Player;

/// <summary>When each tutorial card and layer is shown and hidden.</summary>
public sealed partial class Controls
{
    /// <summary>
    /// Being static, this is one value shared by all Controls instances, and it starts as false.
    /// Creating a new Controls does not reset it, so code that needs the crouch card to count as
    /// unseen again must set it back to false.
    /// </summary>
    public static bool m_crouchTutoAlreadyDisplayed;

    public void ShowStatsTutorial() { }

    public void HideStatsTutorial() { }

    public void ShowFlashlightTutorial() { }

    public void HideFlashlightTutorial() { }

    public void ShowCrouchTutorial() { }

    public void HideCrouchTutorial() { }

    public void ShowSprintTutorial() { }

    public void HideSprintTutorial() { }

    public void ShowDodgeTutorial() { }

    public void HideDodgeTutorial() { }

    public void ShowDodgeTutorialPart2() { }

    public void HideDodgeTutorialPart2() { }

    public void ShowInfraredFlashlightTutorial() { }

    public void HideInfraredFlashlightTutorial() { }

    public void ShowInfraredFlashlightTutorial2() { }

    public void HideInfraredFlashlightTutorial2() { }

    public void ShowSensitivityTutorial() { }

    public void HideSensitivityTutorial() { }

    public void ShowTimeManipulatorTutorial() { }

    public void HideTimeManipulatorTutorial() { }

    public void ShowTimeManipulatorTutorial2() { }

    public void HideTimeManipulatorTutorial2() { }

    public void ShowHoverLevel1Tutorial() { }

    public void HideHoverLevel1Tutorial() { }

    public void ShowHoverLevel1Tutorial2() { }

    public void HideHoverLevel1Tutorial2() { }

    public void ShowJumpCustomizationTutrial() { }

    public void HideJumpCustomizationTutrial() { }

    public void ShowTaserCustomizationTutrial() { }

    public void HideTaserCustomizationTutrial() { }

    public void ShowFirstCamerasTutorial() { }

    public void HideFirstCamerasTutorial() { }

    public void ShowHintTutorial() { }

    public void HideHintTutorial() { }

    public void ShowCycleCount() { }

    public void HideCycleCount() { }

    public void ShowHintTutorialDelayed(float delay) { }

    public void CancelHintTutorialRequests() { }

    public void HideMoveTutorial() { }

    /// <summary>
    /// Takes the card as a string, so the compiler accepts any text, even a misspelt one, while a
    /// wrong name for one of the dedicated methods fails to build.
    /// </summary>
    public void ShowTutorialNow(string type) { }

    public void RemoveTutorialNow(string type) { }

    public void ShowGunTutorial() { }

    public void HideMovingLayer() { }

    public void ShowMovingTutorial() { }

    public void CanNowMove() { }

    public void ShowCameraTutorial() { }

    public void RemoveCameraTutorialNow() { }

    public void CancelAllTutorialRequests() { }

    public void RequestToShowObjectives(float _duration) { }

    public void BonusInfoClicked() { }

    public void RequestBonusHelp() { }

    public void OnBirthYearChanged() { }
}

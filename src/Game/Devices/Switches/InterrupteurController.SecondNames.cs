namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class InterrupteurController
{
    public Label? resetInGameInputWidgetLabel;

    public void RefreshKeypadLocalization()
    {
        currentInGameTitleWidgetLabel?.Get<FormatLabel>()?.Refresh();
        resetInGameInputWidgetLabel?.Get<FormatLabel>()?.Refresh();
    }

    public bool GetCurrentMaterialState() => hasOnMaterials;
    public bool GetCurrentUnusableMaterialState() => hasUnusableMaterials;
    public string GetLocalizedInteractionString() => localizedInteractionString;

    /// <summary>Seconds of real time.</summary>
    private const float DelayedHit = 0.2f;

    public void FingerHitDelayed() => StartRoutine(HitLater());

    public void DeActivateIfActivated()
    {
        if (activated)
            DeactivateSwitch();
    }

    public void SetAcivatedToFalse() => activated = false;
    public bool IsBusy() => busy;
    public bool IsUnderActivation() => busy;

    private IEnumerator<Wait> HitLater()
    {
        yield return Wait.RealSeconds(DelayedHit);
        FingerHit();
    }
}

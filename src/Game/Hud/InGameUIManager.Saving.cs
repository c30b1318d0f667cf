namespace Velorn.Game.Hud;

/// <summary>The saving icon, and the switch of the player's own fades.</summary>
public sealed partial class InGameUIManager
{
    public bool SavingIconDisplayed { get; private set; }

    /// <summary>Shown for as long as the game cannot be saved.</summary>
    public SceneObject? savingTrouble;

    public bool WidgetFadesVisible { get; private set; } = true;

    public void ShowSavingGameIcon(bool state, string saveFileName) =>
        SavingIconDisplayed = state && !VelornSave.isInLoadScene && Controls.Instance is { } player && !player.GetPause()
            && !(player.IsAlive() && player.inKinematic);

    public void ShowSavingTrouble(bool state) => savingTrouble?.SetActive(state);

    public void RemoveSavingGameIcon() => ShowSavingGameIcon(false, "");

    public void SetWidgetFadesVisible(bool visible) => WidgetFadesVisible = visible;
}

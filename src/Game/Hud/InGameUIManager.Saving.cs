namespace Velorn.Game.Hud;

/// <summary>The saving icon and the full-screen fade.</summary>
public sealed partial class InGameUIManager
{
    public bool SavingIconDisplayed { get; private set; }

    public bool IsFadingOut { get; private set; }

    public bool WidgetFadesVisible { get; private set; } = true;

    public void ShowSavingGameIcon(bool state, string saveFileName) =>
        SavingIconDisplayed = state && !VelornSave.isInLoadScene && Controls.Instance is { } player && !player.GetPause()
            && !(player.IsAlive() && player.inKinematic);

    public void RemoveSavingGameIcon() => ShowSavingGameIcon(false, "");

    /// <summary>Fades the screen to black, at that much alpha a second.</summary>
    public void StartTotalFadeOut(float fadeOutSpeed, bool ignoresTimeScale) => IsFadingOut = true;

    public void SetWidgetFadesVisible(bool visible) => WidgetFadesVisible = visible;
}

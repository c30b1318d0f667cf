namespace Velorn.Game.Hud;

/// <summary>The saving icon, and the warning when saving fails.</summary>
public sealed partial class InGameUIManager
{
    public SceneObject saveIconObject = null!;

    /// <summary>Visible as long as saving fails.</summary>
    public SceneObject savingTrouble = null!;

    /// <param name="saveFileName">Ignored: the icon is the same for every file.</param>
    public void ShowSavingGameIcon(bool state, string saveFileName)
    {
        var isShown = state && !VelornSave.isInLoadScene && Controls.Instance is { } player && !player.control.IsPaused
            && !(player.health.IsAlive && player.control.IsInCinematic);
        saveIconObject.SetActive(isShown);
    }

    public void ShowSavingTrouble(bool state) => savingTrouble.SetActive(state);

    public void RemoveSavingGameIcon() => ShowSavingGameIcon(false, "");
}

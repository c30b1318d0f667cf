namespace Velorn.Game.Hud;

/// <summary>The saving icon, and what is said when saving fails.</summary>
public sealed partial class InGameUIManager
{
    public SceneObject saveIconObject = null!;

    /// <summary>Shown for as long as the game cannot be saved.</summary>
    public SceneObject savingTrouble = null!;

    public bool GetSavingIconState() => saveIconObject.ActiveInHierarchy;

    /// <param name="saveFileName">Plays no part: every file shows the same icon.</param>
    public void ShowSavingGameIcon(bool state, string saveFileName)
    {
        var isShown = state && !VelornSave.isInLoadScene && Controls.Instance is { } player && !player.GetPause()
            && !(player.IsAlive() && player.inKinematic);
        saveIconObject.SetActive(isShown);
    }

    public void ShowSavingTrouble(bool state) => savingTrouble.SetActive(state);

    public void RemoveSavingGameIcon() => ShowSavingGameIcon(false, "");
}

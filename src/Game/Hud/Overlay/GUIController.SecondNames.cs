namespace Velorn.Game.Hud;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class GUIController
{
    public void StartScreenFadeIn() => StartScreenFadeIn(1);
    public static bool onOptionsMenu;
    public void PlayPressed() => Controls.Instance?.SetPause(false);
    public void LastCheckpointPressed() => Controls.Instance?.ReloadLevelWithLastCheckPoint();
    public void RestartPressed() => Controls.Instance?.ReloadLevel();
    public void ExitPressed() => IMenu.Current?.ReturnToMainMenu();

    public void BackPressed()
    {
        onOptionsMenu = false;
        PlayerView.Instance?.TakeSensitivity();
    }

    /// <summary>The tasks before are ticked off in any case, here and below.</summary>
    public void ActivateObjective(string objectiveToActivate, bool accomplishPrevious) => InGameUIManager.Instance.tasks.Tell(objectiveToActivate);

    public void AccomplishObjective(string objectiveToAccomplish, string newObjectiveToActivate, bool accomplishAllPrevious) =>
        InGameUIManager.Instance.tasks.Tell(newObjectiveToActivate, done: objectiveToAccomplish);
}

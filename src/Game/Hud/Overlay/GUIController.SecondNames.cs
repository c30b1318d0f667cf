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
}

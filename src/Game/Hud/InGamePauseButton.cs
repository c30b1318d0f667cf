namespace Velorn.Game.Hud;

/// <summary>The on-screen pause button: the release counts.</summary>
public sealed class InGamePauseButton : Component
{
    private void OnPress(bool pressed)
    {
        if (!pressed)
            InGameUIManager.Instance.PausePressed();
    }
}

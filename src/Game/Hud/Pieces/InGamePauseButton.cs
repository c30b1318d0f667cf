namespace Velorn.Game.Hud;

/// <summary>The on-screen pause button. It reacts to the release.</summary>
public sealed class InGamePauseButton : Component
{
    private void OnPress(bool pressed)
    {
        if (!pressed)
            InGameUIManager.Instance.PausePressed();
    }
}

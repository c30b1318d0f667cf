namespace Velorn.Game.Hud;

/// <summary>An error message in a window. It hides running fades and stops the player.</summary>
public sealed class ErrorCodeWindow : Component
{
    protected override void OnEnable()
    {
        InGameUIManager.Instance.CancelAllFades();
        GUIController.Instance?.CancelAllFades();
        ScreenFade.Clear();
        PlayerControl.Instance?.Take(HeldBy.Window);
    }

    protected override void OnFrame()
    {
        if (World.Input.Keyboard.WasPressed(Key.Escape) || InputActionsSingleton.Instance.playerActions.Cancel.WasPressed)
            OnCloseClicked();
    }

    /// <summary>Called by the window's button.</summary>
    public void OnCloseClicked()
    {
        Object.SetActive(false);
        ScreenFade.Clear();
        PlayerControl.Instance?.Give(HeldBy.Window);
    }
}

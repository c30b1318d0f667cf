namespace Velorn.Game.Hud;

/// <summary>A window that tells of an error. Whatever fades runs is taken away for it, and the player stands still.</summary>
public sealed class ErrorCodeWindow : Component
{
    protected override void OnEnable()
    {
        InGameUIManager.Instance.CancelAllFades();
        GUIController.Instance?.CancelAllFades();
        Controls.CancelAllFades();
        Controls.Instance?.TakeControl(HeldBy.Window);
    }

    protected override void OnFrame()
    {
        if (World.Input.Keyboard.WasPressed(Key.Escape) || InputActionsSingleton.Instance.playerActions.Cancel.WasPressed)
            OnCloseClicked();
    }

    /// <summary>The window's button.</summary>
    public void OnCloseClicked()
    {
        Object.SetActive(false);
        Controls.CancelAllFades();
        Controls.Instance?.GiveControl(HeldBy.Window);
    }
}

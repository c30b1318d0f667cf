namespace Velorn.Game.Hud;

/// <summary>A window that tells of an error. Whatever fades runs is taken away for it, and the player stands still.</summary>
public sealed class ErrorCodeWindow : Component
{
    private bool canMoveBefore = true;

    protected override void OnEnable()
    {
        InGameUIManager.Instance.CancelAllFades();
        GUIController.Instance?.CancelAllFades();
        Controls.CancelAllFades();
        if (Controls.Instance is not { } player)
            return;
        canMoveBefore = player.canMove;
        player.canMove = false;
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
        Controls.Instance?.canMove = canMoveBefore;
    }
}

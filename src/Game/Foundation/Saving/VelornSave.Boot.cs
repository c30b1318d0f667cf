namespace Velorn.Game.Foundation;

/// <summary>
/// Leaves the boot scene for the menu, once. Nothing fades: the title already stands before the menu's view, which only begins to move.
/// </summary>
public sealed partial class VelornSave
{
    private static bool leaveLoadingRequested;

    /// <summary>The menu waits until the player has closed the notice about the damaged save.</summary>
    private bool isLeaveHeldBack;

    private static bool IsInBootScene => World.Current.Scenes.IsIn(GameScene.Boot);

    public void LeaveLoadScene()
    {
        if (OBBManager.permissionsDisplayed || OBBManager.OBB_Missing || leaveLoadingRequested)
            return;
        if (hasToConfirm)
        {
            isLeaveHeldBack = true;
            return;
        }
        Log.Info("Requesting to leave loading scene and switch to Main Menu...");
        leaveLoadingRequested = true;
        CancelCalls(nameof(SwitchToMenuNow));
        CallLater(nameof(SwitchToMenuNow), 2);
    }

    /// <summary>Nothing is left to wait for: the title only stands to be seen, and any key ends that.</summary>
    protected override void OnFrame()
    {
        if (!leaveLoadingRequested || !IsCallPending(nameof(SwitchToMenuNow)) || !InputActionsSingleton.Instance.AnythingWasPressed())
            return;
        CancelCalls(nameof(SwitchToMenuNow));
        SwitchToMenuNow();
    }

    public void ReloadMenuNow() => World.Scenes.Load(GameScene.Menu);

    public void SwitchToMenuNow()
    {
        Log.Info("Velorn Save REQUEST to LOAD MENU SCENE!");
        World.Scenes.LoadInBackground((int)GameScene.Menu);
        isInLoadScene = false;
    }
}

namespace Velorn.Game.Player;

/// <summary>The built-in test mode: flying through walls, gifts, and jumps between checkpoints.</summary>
public sealed partial class Controls
{
    public static bool m_godMode;
    public static bool debugWasEnabledOnce;

    public bool debug;

    /// <summary>A touch with four fingers asks for the mode; it can ask again once all have left the screen.</summary>
    internal bool devModeRequested;
    internal bool devModeRequestAllowed = true;

    private void HandleDeveloperModeInput()
    {
        var fingers = World.Input.Touches.Count;
        if (!MenuController.controllerConnected && OptionsController.authorizeDebugModeInGame && fingers >= 4
            && devModeRequestAllowed && !IsInHalloweenEvent() && !IsInXmasEvent())
            devModeRequested = true;
        else if (fingers == 0)
            (devModeRequested, devModeRequestAllowed) = (false, true);

        var keys = World.Input.Keyboard;
        if (!devModeRequested && !(keys.WasReleased(Key.F1) && keys.IsHeld(Key.LeftShift)))
            return;
        ToggleDevMode();
        devModeRequested = devModeRequestAllowed = false;
    }

    private void HandleDeveloperKeys()
    {
        if (!debug || inMiniGame || !MenuController.InputAuthorized && TaserCustomizationPage.Instance?.IsDisplayed() != true)
            return;
        var keys = World.Input.Keyboard;
        if (keys.WasPressed(Key.Key1))
        {
            ActivateWeapon();
            gunController?.SetAmmos(6, (int)gunController.maxAmmo);
            Notify(InGameUIManager.NotificationType.GunPickup);
        }
        if (keys.WasPressed(Key.Key2))
        {
            if (hasJetPack)
                BreakJetPack();
            else
                ActivateJetPack(true, true);
            Notify(InGameUIManager.NotificationType.JetPackPickup);
        }
        if (keys.WasPressed(Key.G))
        {
            ToggleGodMode();
            Notify(m_godMode ? InGameUIManager.NotificationType.GHOST_ON : InGameUIManager.NotificationType.GHOST_OFF);
        }
    }

    private static void Notify(InGameUIManager.NotificationType type) =>
        Hud.ShowNotification(type, InGameUIManager.NotificationColor.Blue, 0, 1.7f, false);

    public void ToggleDevMode() { }

    public void DisableAllDebugFeatures() { }

    public void ToggleGodMode() { }

    public void ForceGodMode(bool _newState) { }

    public void DebugLoadNextCheckpoint() { }

    public void DebugLoadPreviousCheckpoint() { }

    public void EnableAllCheckpoints() { }

    public void FakeHideOptionsNow() { }
}

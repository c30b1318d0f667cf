namespace Velorn.Game.Player;

/// <summary>The built-in test mode: flying through walls, gifts, and jumps between checkpoints.</summary>
public sealed partial class Controls
{
    /// <summary>Seconds that switching the mode on adds to the play timers.</summary>
    private const float DeveloperModePenalty = 7200;

    /// <summary>Layers that stop the player, but not in god mode.</summary>
    private static readonly int[] solidForPlayer =
    [
        0, GameLayers.Glass, GameLayers.IgnoredByMap, GameLayers.IgnoredByMap2, GameLayers.PlayerCollisionOnly,
        GameLayers.IgnoredByMapAndGlass, GameLayers.LightGroup1, GameLayers.LightGroup2, GameLayers.Player,
    ];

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
        if (!debug || inMiniGame || !MenuController.InputAuthorized)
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

    public void ToggleDevMode()
    {
        debug = !debug;
        if (debug && IsAlive())
        {
            SwitchDeveloperModeOn();
            return;
        }
        if (m_godMode)
            ForceGodMode(false);
        Announce(InGameUIManager.NotificationType.DEBUG_OFF, InGameUIManager.NotificationColor.Red);
        SetDeveloperMode(false);
    }

    private void SwitchDeveloperModeOn()
    {
        SetDeveloperMode(true);
        Announce(InGameUIManager.NotificationType.DEBUG_ON, InGameUIManager.NotificationColor.Green);
        if (Utils.isMobilePlatform && !m_godMode)
            ToggleGodMode();
        // Trying out a level of one's own is nobody's story.
        if (IsLeveEditor())
            return;
        AllowJumpHelp();
        debugWasEnabledOnce = true;
        // Nobody takes a record home from here.
        timeElapsedDuringCurrentLevelOnly += DeveloperModePenalty;
        timeElapsedEntireGame += DeveloperModePenalty;
    }

    private void SetDeveloperMode(bool state)
    {
        debug = MenuController.DebugMode = state;
        foreach (var element in Hud.debugElements)
            element.SetActive(state && !IsLeveEditor());
    }

    /// <summary>In the level editor the mode comes and goes by itself.</summary>
    private void Announce(InGameUIManager.NotificationType type, InGameUIManager.NotificationColor colour)
    {
        if (!IsLeveEditor())
            Hud.ShowNotification(type, colour, 0, 2, true);
    }

    /// <summary>The mode never outlives a level.</summary>
    private void EndDeveloperMode()
    {
        if (debug || MenuController.DebugMode)
        {
            debug = true;
            ToggleDevMode();
        }
    }

    public void DisableAllDebugFeatures()
    {
        if (debug)
            ToggleDevMode();
    }

    public void ToggleGodMode() => ForceGodMode(!m_godMode);

    /// <summary>Flying through everything, and nothing harms.</summary>
    public void ForceGodMode(bool _newState)
    {
        m_godMode = _newState;
        m_gravityMultiplier = m_godMode ? 0 : originalGravityMultiplier;
        foreach (var layer in solidForPlayer)
            World.Physics.IgnoreLayers(layer, GameLayers.Player, m_godMode);
        StopJetPack();
        m_jetpackMovement = Vector3.Zero;
        DropInputRequests();
        CancelAnySprintRequests();
    }

    public void DebugLoadNextCheckpoint() => JumpToCheckpoint((current, count) => (current + 1) % count);

    public void DebugLoadPreviousCheckpoint() => JumpToCheckpoint((current, _) => Math.Max(0, current - 1));

    private void JumpToCheckpoint(Func<int, int, int> choose)
    {
        if (!MenuController.DebugMode || !debug)
            return;
        InterruptContainmentProcess();
        var checkpoints = World.All<CheckpointController>(includeInactive: true);
        if (checkpoints.Count == 0)
            return;
        var saved = checkpoints.FindLastIndex(one => one.Object.Name == Journey.Checkpoint);
        var target = checkpoints[choose(Math.Max(0, saved), checkpoints.Count)].Object;
        if (target.Name is "LastCheckPoint" or Journey.EndCheckpoint)
            target = checkpoints[0].Object;
        var spawn = target.FindChild("Spawn") ?? target;
        PlaceCharacter(spawn.Position, spawn.Rotation);
        lastCheckPoint = target;
        target.SetActive(true);
        Journey.Checkpoint = target.Name;
        InterruptContainmentProcess();
    }

    public void FakeHideOptionsNow()
    {
        FrontEnd?.DisplayOptions(false, true);
        OptionsController.Instance?.Object.SetActive(false);
        if (FrontEnd is not { } frontEnd)
            return;
        frontEnd.m_uiContext = MenuController.UIContext.NONE;
        frontEnd.m_gameState = MenuController.GameState.IN_GAME;
    }
}

namespace Velorn.Game.Player;

using Notice = InGameUIManager.NotificationType;
using NoticeColour = InGameUIManager.NotificationColor;

/// <summary>The built-in test mode: flying through walls, gifts, and jumps between checkpoints.</summary>
internal sealed class DeveloperMode(Controls player)
{
    /// <summary>Seconds that switching the mode on adds to the play times.</summary>
    private const float Penalty = 7200;

    /// <summary>Layers that stop the player, but not when he flies through everything.</summary>
    private static readonly int[] solidForPlayer =
    [
        0, GameLayers.Glass, GameLayers.IgnoredByMap, GameLayers.IgnoredByMap2, GameLayers.PlayerCollisionOnly,
        GameLayers.IgnoredByMapAndGlass, GameLayers.LightGroup1, GameLayers.LightGroup2, GameLayers.Player,
    ];

    /// <summary>A touch with four fingers toggles the mode; all fingers must be lifted before the next time.</summary>
    private bool hasTouchAsked;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static DeveloperMode? Instance => Controls.Instance?.developerMode;

    public bool IsOn { get; private set; }

    /// <summary>The player flies through walls and can't be harmed.</summary>
    public static bool IsGhost { get; set; }

    /// <summary>The mode was on at some time in this game, so its scores don't count.</summary>
    public static bool WasUsed
    {
        get => Experience.Current.HasUsedDeveloperMode;
        set => Experience.Current.HasUsedDeveloperMode = value;
    }

    private static InGameUIManager Hud => Controls.Hud;

    private World World => player.World;

    private bool IsInEditor => player.Journey.Level.Kind == LevelKind.Editor;

    /// <summary>Whether a key or a touch toggles it.</summary>
    public void HandleSwitch()
    {
        var fingers = World.Input.Touches.Count;
        var isTouch = !DeviceInUse.ReplacesTouch && OptionsController.authorizeDebugModeInGame && fingers >= 4
            && !hasTouchAsked && !player.Journey.Level.IsSeasonal;
        hasTouchAsked = fingers > 0 && (hasTouchAsked || isTouch);
        var keys = World.Input.Keyboard;
        if (isTouch || keys.WasReleased(Key.F1) && keys.IsHeld(Key.LeftShift))
            Toggle();
    }

    public void HandleKeys()
    {
        if (!IsOn || player.control.IsInMiniGame || IMenu.Current is not { TakesInput: true })
            return;
        var keys = World.Input.Keyboard;
        if (keys.WasPressed(Key.Key1))
        {
            GiveTaser();
            Controls.Notify(Notice.GunPickup);
        }
        if (keys.WasPressed(Key.Key2))
        {
            if (player.belongings.HasJetPack)
                player.jetpack.Break();
            else
                player.jetpack.Receive(true, true);
            Controls.Notify(Notice.JetPackPickup);
        }
        if (keys.WasPressed(Key.G))
        {
            BecomeGhost(!IsGhost);
            Controls.Notify(IsGhost ? Notice.GHOST_ON : Notice.GHOST_OFF);
        }
    }

    /// <summary>Loaded, and raised unless he has his hands full: one sees that one has it.</summary>
    public void GiveTaser()
    {
        if (player.gunController is not { } taser)
            return;
        taser.TakeOut();
        taser.SetAmmos(6, (int)taser.maxAmmo);
        if (!player.belongings.HoldsCube)
            taser.ForceAimTaser();
    }

    public void Toggle()
    {
        if (!IsOn && player.health.IsAlive)
        {
            SwitchOn();
            return;
        }
        if (IsGhost)
            BecomeGhost(false);
        Announce(Notice.DEBUG_OFF, NoticeColour.Red);
        Set(false);
    }

    /// <summary>The mode ends with the level.</summary>
    public void End()
    {
        if (!IsOn && !Session.IsDeveloping)
            return;
        IsOn = true;
        Toggle();
    }

    private void SwitchOn()
    {
        Set(true);
        Announce(Notice.DEBUG_ON, NoticeColour.Green);
        if (Utils.isMobilePlatform && !IsGhost)
            BecomeGhost(true);
        // In the level editor no scores or progress are at stake.
        if (IsInEditor)
            return;
        Controls.AllowJumpHelp();
        WasUsed = true;
        // A penalty, so that such a time can't be a record.
        PlayTimes.Current.Level += Penalty;
        PlayTimes.Current.Game += Penalty;
    }

    private void Set(bool state)
    {
        IsOn = Session.IsDeveloping = state;
        foreach (var element in Hud.debugElements)
            element.SetActive(state && !IsInEditor);
    }

    /// <summary>No notices in the level editor, where the mode toggles by itself.</summary>
    private void Announce(Notice type, NoticeColour colour)
    {
        if (!IsInEditor)
            Hud.ShowNotification(type, colour, 0, 2, ignoreTimeScale: true);
    }

    public void BecomeGhost(bool state)
    {
        IsGhost = state;
        player.gravity.Multiplier = state ? 0 : Controls.originalGravityMultiplier;
        foreach (var layer in solidForPlayer)
            World.Physics.IgnoreLayers(layer, GameLayers.Player, state);
        player.jetpack.Stop();
        player.jetpack.LoseLift();
        player.DropInputRequests();
        player.posture.ForgetRunning();
    }

    /// <param name="choose">From the number of the saved checkpoint and how many there are.</param>
    public void JumpToCheckpoint(Func<int, int, int> choose)
    {
        if (!Session.IsDeveloping || !IsOn)
            return;
        player.containment.Stop();
        var checkpoints = World.All<CheckpointController>(includeInactive: true);
        if (checkpoints.Count == 0)
            return;
        var saved = checkpoints.FindLastIndex(one => one.Object.Name == player.Journey.Checkpoint);
        var target = checkpoints[choose(Math.Max(0, saved), checkpoints.Count)].Object;
        if (target.Name is "LastCheckPoint" or Journey.EndCheckpoint)
            target = checkpoints[0].Object;
        var spawn = target.FindChild("Spawn") ?? target;
        player.place.Begin(spawn.Position, spawn.Rotation);
        player.lastCheckPoint = target;
        target.SetActive(true);
        player.Journey.Checkpoint = target.Name;
    }
}

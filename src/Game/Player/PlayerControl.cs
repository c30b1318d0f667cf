namespace Velorn.Game.Player;

/// <summary>
/// Who controls the player. Each cause takes control under its own name and gives back only its own: when a pause ends, the
/// cinematic behind it goes on holding him.
/// </summary>
public sealed class PlayerControl
{
    private const HeldBy CameraDrivers = HeldBy.Cinematic | HeldBy.Intro | HeldBy.Respawn | HeldBy.Waking | HeldBy.Death;

    private const HeldBy InputTakers = HeldBy.MiniGame | HeldBy.Intro | HeldBy.Waking | HeldBy.Pause | HeldBy.Reward;

    private const HeldBy LegTakers = HeldBy.MiniGame | HeldBy.Waking | HeldBy.Pause | HeldBy.Darkness | HeldBy.Window | HeldBy.Scene | HeldBy.Reward;

    private const HeldBy AimTakers = InputTakers | LegTakers | HeldBy.Sight;

    private HeldBy heldBy;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static PlayerControl? Instance => Controls.Instance?.control;

    public bool IsPaused { get; set; }

    /// <summary>Movement and look are allowed.</summary>
    public bool MayMove => !IsHeldBy(LegTakers);

    /// <summary>Input is allowed.</summary>
    public bool MayAct => !IsHeldBy(InputTakers);

    /// <summary>The mini-game's page goes away: the player sees the room again, but can't walk yet.</summary>
    public bool IsPageClosing { get; set; }

    /// <summary>His view may turn.</summary>
    public bool MayLook => !IsHeldBy((InputTakers | LegTakers) & ~(IsPageClosing ? HeldBy.MiniGame : 0));

    /// <summary>The taser may be up.</summary>
    public bool MayAim => !IsHeldBy(AimTakers);

    /// <summary>A cinematic, or the player's death, drives the camera.</summary>
    public bool IsInCinematic => IsHeldBy(CameraDrivers);

    /// <summary>The camera moves into a cinematic.</summary>
    public bool IsInCameraFlight => IsHeldBy(HeldBy.CameraFlight);

    /// <summary>He only watches: one of the two above.</summary>
    public bool IsWatching => IsHeldBy(CameraDrivers | HeldBy.CameraFlight);

    /// <summary>A mini-game owns the screen.</summary>
    public bool IsInMiniGame => IsHeldBy(HeldBy.MiniGame);

    /// <summary>Any of these has control.</summary>
    public bool IsHeldBy(HeldBy any) => (heldBy & any) != 0;

    public void Take(HeldBy by) => heldBy |= by;

    public void Give(HeldBy by) => heldBy &= ~by;
}

/// <summary>What can take control from the player.</summary>
[Flags]
public enum HeldBy
{
    Cinematic = 1,

    /// <summary>The camera moves to the start of a cinematic.</summary>
    CameraFlight = 2,

    MiniGame = 4,

    /// <summary>The first minute of a new game.</summary>
    Intro = 8,

    /// <summary>The picture is still dark after a death.</summary>
    Respawn = 16,

    /// <summary>The waking after the crash in chapter 5.</summary>
    Waking = 32,

    Death = 64,
    Pause = 128,

    /// <summary>The room changes while the lights are out.</summary>
    Darkness = 256,

    /// <summary>An error message is open.</summary>
    Window = 512,

    /// <summary>An event of the scene.</summary>
    Scene = 1024,

    /// <summary>He looks at something he receives.</summary>
    Reward = 2048,

    /// <summary>The scene shows him something, and may turn his view to it. He can walk and look around, but the taser would be in the picture.</summary>
    Sight = 4096,
}

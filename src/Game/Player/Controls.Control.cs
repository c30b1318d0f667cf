namespace Velorn.Game.Player;

/// <summary>
/// Who has control. Whatever takes it names itself, and gives back only its own hold: a pause or a window that ends does not end
/// the cinematic behind it.
/// </summary>
public sealed partial class Controls
{
    private const HeldBy CameraDrivers = HeldBy.Cinematic | HeldBy.Intro | HeldBy.Respawn | HeldBy.Waking | HeldBy.Death;

    private const HeldBy InputTakers = HeldBy.MiniGame | HeldBy.Intro | HeldBy.Waking | HeldBy.Pause | HeldBy.Reward;

    private const HeldBy LegTakers = HeldBy.MiniGame | HeldBy.Waking | HeldBy.Pause | HeldBy.Darkness | HeldBy.Window | HeldBy.Scene | HeldBy.Reward;

    private HeldBy heldBy;

    /// <summary>Movement and look are allowed.</summary>
    public bool canMove => !IsHeldBy(LegTakers);

    /// <summary>Input is allowed.</summary>
    public bool canControl => !IsHeldBy(InputTakers);

    /// <summary>A cinematic, or the player's death, drives the camera.</summary>
    public bool inKinematic => IsHeldBy(CameraDrivers);

    /// <summary>The camera moves into a cinematic.</summary>
    public bool inCameraTransition => IsHeldBy(HeldBy.CameraFlight);

    /// <summary>A mini-game owns the screen.</summary>
    public bool inMiniGame => IsHeldBy(HeldBy.MiniGame);

    /// <summary>Any of these has control.</summary>
    public bool IsHeldBy(HeldBy any) => (heldBy & any) != 0;

    public void TakeControl(HeldBy by) => heldBy |= by;

    public void GiveControl(HeldBy by) => heldBy &= ~by;

    /// <summary>For a scene's events.</summary>
    public void CanMove(bool state)
    {
        if (state)
            GiveControl(HeldBy.Scene);
        else
            TakeControl(HeldBy.Scene);
    }
}

/// <summary>What can take the player's hands off the game.</summary>
[Flags]
public enum HeldBy
{
    Cinematic = 1,

    /// <summary>The player's eye is on its way to a cinematic's first picture.</summary>
    CameraFlight = 2,

    MiniGame = 4,

    /// <summary>The first minute of a new game.</summary>
    Intro = 8,

    /// <summary>The picture is not back yet after a death.</summary>
    Respawn = 16,

    /// <summary>The story tells how he wakes after the crash.</summary>
    Waking = 32,

    Death = 64,
    Pause = 128,

    /// <summary>The lights are out, and the room changes around him.</summary>
    Darkness = 256,

    /// <summary>A window tells of an error.</summary>
    Window = 512,

    /// <summary>An event of the scene.</summary>
    Scene = 1024,

    /// <summary>He looks at something that he takes along.</summary>
    Reward = 2048,
}

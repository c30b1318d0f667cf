namespace Velorn.Game.Narrative;

/// <summary>Moves the player to where a cinematic ends. Triggered by its clip, best while the screen is black.</summary>
public abstract class TeleportingKine : Component
{
    public SceneObject? teleportTo;

    public void TeleportPlayer()
    {
        if (teleportTo.Exists())
            Controls.Instance?.MoveTo(teleportTo);
    }
}

public sealed class OpenBigDoorKinematicController : TeleportingKine;

public sealed class WakeUpAferCrashKineController : TeleportingKine;

public sealed class SkyboxKinematicController : TeleportingKine;

/// <summary>Also moves him after a fixed time, without the clip.</summary>
public abstract class CarryingKine(float ride) : TeleportingKine
{
    private bool hasBegun, isCutShort;

    protected override void OnStart()
    {
        hasBegun = true;
        if (!isCutShort)
            CallLater(nameof(TeleportPlayer), ride);
    }

    /// <summary>Skipped, perhaps before it began: the player arrives now, and the later call is cancelled.</summary>
    public void OnKineCancelled()
    {
        if (hasBegun && !IsCallPending(nameof(TeleportPlayer)))
            return;
        isCutShort = true;
        CancelCalls(nameof(TeleportPlayer));
        TeleportPlayer();
    }
}

/// <summary>The crows carry the player away.</summary>
public sealed class Crows3KineController() : CarryingKine(35);

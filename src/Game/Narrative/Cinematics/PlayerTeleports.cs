namespace Velorn.Game.Narrative;

/// <summary>Puts the player where a cinematic leaves him. The cinematic's clip says when, best while the screen is black.</summary>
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

/// <summary>The crows carry the player for a while; nobody has to say when they arrive.</summary>
public sealed class Crows3KineController : TeleportingKine
{
    private const float Flight = 35;

    protected override void OnStart() => CallLater(nameof(TeleportPlayer), Flight);

    /// <summary>The flight was cut short: the player arrives now, and is not fetched away later.</summary>
    public void OnKineCancelled()
    {
        if (!IsCallPending(nameof(TeleportPlayer)))
            return;
        CancelCalls(nameof(TeleportPlayer));
        TeleportPlayer();
    }
}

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

/// <summary>The cinematic carries the player for a known time; nobody has to say when he arrives.</summary>
public abstract class CarryingKine(float ride) : TeleportingKine
{
    private bool hasBegun, isCutShort;

    protected override void OnStart()
    {
        hasBegun = true;
        if (!isCutShort)
            CallLater(nameof(TeleportPlayer), ride);
    }

    /// <summary>The ride was cut short, perhaps at its first picture: the player arrives now, and is not fetched away later.</summary>
    public void OnKineCancelled()
    {
        if (hasBegun && !IsCallPending(nameof(TeleportPlayer)))
            return;
        isCutShort = true;
        CancelCalls(nameof(TeleportPlayer));
        TeleportPlayer();
    }
}

/// <summary>The crows carry the player for a while.</summary>
public sealed class Crows3KineController() : CarryingKine(35);

namespace Velorn.Game.Narrative;

/// <summary>Moves the player to where a cinematic ends. Triggered by its clip, best while the screen is black.</summary>
public abstract class TeleportingKine : Component
{
    public SceneObject? teleportTo;

    public void TeleportPlayer()
    {
        if (teleportTo.Exists())
            PlayerPlace.Instance?.MoveTo(teleportTo);
    }
}

public sealed class OpenBigDoorKinematicController : TeleportingKine;

public sealed class WakeUpAferCrashKineController : TeleportingKine;

public sealed class SkyboxKinematicController : TeleportingKine;

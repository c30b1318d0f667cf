namespace Velorn.Game.Narrative;

/// <summary>Moves the player after a fixed time, whether its clip asks for it or not.</summary>
public abstract partial class CarryingKine(float ride) : TeleportingKine
{
    private bool hasBegun, isCutShort;

    protected override void OnStart()
    {
        hasBegun = true;
        if (!isCutShort)
            CallLater(nameof(TeleportPlayer), ride);
    }
}

/// <summary>The crows carry the player away.</summary>
public sealed class Crows3KineController() : CarryingKine(35);

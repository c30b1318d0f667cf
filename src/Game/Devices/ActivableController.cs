namespace Velorn.Game.Devices;

/// <summary>Finds the usable thing the player looks at.</summary>
public sealed class ActivableController : Component
{
    /// <summary>The carryable object that is offered now.</summary>
    public static BlocScript? activeCube;

    public float interactionDistance = 5;
}

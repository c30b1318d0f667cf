namespace Velorn.Game.Player;

/// <summary>Sets the floor's type for a volume tagged "FloorType".</summary>
public sealed class FloorTypeController : Component
{
    public FootStepController.FloorType m_floorType;

    /// <summary>The type stays when the player leaves the volume.</summary>
    public bool m_overrideDefaultType;
}

namespace Velorn.Game.Player;

/// <summary>Marks a volume tagged "FloorType" with what its floor sounds like.</summary>
public sealed class FloorTypeController : Component
{
    public FootStepController.FloorType m_floorType;

    /// <summary>The type stays when the player leaves the volume.</summary>
    public bool m_overrideDefaultType;
}

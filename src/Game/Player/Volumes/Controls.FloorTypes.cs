namespace Velorn.Game.Player;

/// <summary>The floor's type, for the sound of steps.</summary>
public sealed partial class Controls
{
    public FootStepController.FloorType m_floorTypeOverride;

    /// <summary>The type to return to when the floor volume is left.</summary>
    internal FootStepController.FloorType m_previousFloorType;
    internal FloorTypeController? currentFloorTypeScript;

    public bool playStepSound => finalMovement.Length() >= 0.5f && ground.IsGrounded();

    public void SetFloorTypeOverride(FootStepController.FloorType type)
    {
        m_previousFloorType = m_floorTypeOverride;
        m_floorTypeOverride = type;
    }

    internal void EnterFloor(FloorTypeController? floor)
    {
        if (floor == null || floor == currentFloorTypeScript)
            return;
        SetFloorTypeOverride(floor.m_floorType);
        currentFloorTypeScript = floor;
        if (floor.m_overrideDefaultType)
            m_previousFloorType = floor.m_floorType;
    }

    internal void LeaveFloor(FloorTypeController? floor)
    {
        if (floor == null || floor != currentFloorTypeScript)
            return;
        currentFloorTypeScript = null;
        m_floorTypeOverride = m_previousFloorType;
    }

    /// <summary>The sound the player himself makes on landing.</summary>
    public void PlayReceptionSound()
    {
        if (canControl && jumpKey.HasEverJumped)
            m_audioSource?.PlayOnce(clips.LandingAir);
    }
}

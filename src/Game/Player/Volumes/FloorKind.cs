namespace Velorn.Game.Player;

/// <summary>The kind of floor below the player, for the sound of his steps.</summary>
internal sealed class FloorKind
{
    public FootStepController.FloorType Type;

    /// <summary>The type to return to when the floor volume is left.</summary>
    public FootStepController.FloorType TypeOutside;
    private FloorTypeController? volume;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static FloorKind? Instance => Controls.Instance?.floor;

    public void Change(FootStepController.FloorType type)
    {
        TypeOutside = Type;
        Type = type;
    }

    public void Enter(FloorTypeController? floor)
    {
        if (floor == null || floor == volume)
            return;
        Change(floor.m_floorType);
        volume = floor;
        if (floor.m_overrideDefaultType)
            TypeOutside = floor.m_floorType;
    }

    public void Leave(FloorTypeController? floor)
    {
        if (floor == null || floor != volume)
            return;
        volume = null;
        Type = TypeOutside;
    }
}

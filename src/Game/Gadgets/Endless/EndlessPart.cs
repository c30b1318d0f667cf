namespace Velorn.Game.Gadgets;

/// <summary>
/// A room of the endless corridor. It starts at its object's position and extends along its z axis. Corners turn to the right;
/// a corner must be three times as long as it is wide.
/// </summary>
public sealed class EndlessPart : Component
{
    public enum Type { EMPTY, JUMPS, LASERS, SAWS, JUMPS_AND_LASERS, JUMPS_AND_SAWS, SAWS_AND_LASERS, START, END, TURN_RIGHT, TURN_LEFT }

    public enum Difficulty { EMPTY, EASY, MEDIUM, HARD, VERY_HARD }

    public enum Variant { V1, V2, V3, V4, V5, V6 }

    public Type type;
    public Difficulty difficulty;
    public Variant variant;

    /// <summary>In metres.</summary>
    public int length = 6, width = 8;

    /// <summary>Closes the entrance when the room before it was removed.</summary>
    public SceneObject? gate;
}

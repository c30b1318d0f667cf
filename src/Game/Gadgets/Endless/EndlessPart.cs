namespace Velorn.Game.Gadgets;

/// <summary>
/// One room of the endless corridor. It begins at its object and goes on along its z axis. A corner turns to the right; the
/// corridor only closes up when a corner's length is three times its width.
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

    /// <summary>Shuts its entrance once there is nothing behind it any more.</summary>
    public SceneObject? gate;
}

namespace Velorn.Game.Gadgets;

/// <summary>
/// A room of the endless corridor. It starts at its object's position and extends along its z axis. A corner
/// must be three times as long as it is wide.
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

    /// <summary>The colour of its haze.</summary>
    public Colour air = new(0.16f, 0.09f, 0.05f);

    /// <summary>Closes the entrance when the room before it was removed.</summary>
    public SceneObject? gate;

    /// <summary>Fall one after the other behind whoever runs over them.</summary>
    public ClipPlayer[] tiles = [];
    public float tileDelay = 0.75f;

    /// <summary>The way from the beginning to its entrance, in metres.</summary>
    public int start;

    private bool hasBegun;

    public bool IsCorner => type is Type.TURN_RIGHT or Type.TURN_LEFT;

    /// <summary>To which side a corner turns: 1 is right.</summary>
    public int Side => type == Type.TURN_LEFT ? -1 : 1;

    /// <summary>Somebody has entered it.</summary>
    public void Begin()
    {
        if (hasBegun || tiles.Length == 0)
            return;
        hasBegun = true;
        StartRoutine(Fall());
    }

    private IEnumerator<Wait> Fall()
    {
        foreach (var tile in tiles)
        {
            tile.Play();
            yield return Wait.Seconds(tileDelay);
        }
    }
}

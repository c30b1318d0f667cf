namespace Velorn.Scenes.Yard;

/// <summary>
/// A device with its controls in a bay of the yard. Classes derived from this one are found automatically: a
/// new device only needs a new file.
/// </summary>
public abstract class Bay
{
    public const float Width = 8, Depth = 10, Height = 5;

    /// <summary>How far it reaches back.</summary>
    public virtual float Length => Depth;

    /// <summary>What can be tried here, in order. A test tries them all.</summary>
    public List<Trial> Trials { get; } = [];

    /// <summary>Bays stand in the order of their names.</summary>
    public string Name => GetType().Name;

    /// <summary>
    /// Builds the bay. The origin is the middle of its front edge; it extends along z. The
    /// walls exist already.
    /// </summary>
    public abstract void Build(SceneObject bay);

    /// <summary>For a bay without a pit.</summary>
    protected static void Floor(SceneObject bay, float length = Depth) =>
        bay.Block("Floor", new(-Width / 2, -0.4f, 0), new(Width / 2, 0, length), Palette.Floor, 0);

    /// <summary>A line on the floor around an area.</summary>
    protected static void Mark(SceneObject bay, Vector3 from, Vector3 to, Material glow)
    {
        var (middle, size) = ((from + to) / 2, to - from);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            bay.Fine("Mark", Shapes.Box(size.X, 0.008f, 0.05f), [glow], new(middle.X, 0.004f, middle.Z + side * size.Z / 2));
            bay.Fine("Mark", Shapes.Box(0.05f, 0.008f, size.Z), [glow], new(middle.X + side * size.X / 2, 0.004f, middle.Z));
        }
    }

    /// <summary>Adds a trial: pressing the switch changes something, and pressing it again undoes that.</summary>
    protected void Try(InterrupteurController lever, Func<bool> isOn, float seconds = 2) => Trials.Add(new Trial(lever, isOn, seconds));
}

/// <param name="Seconds">The time until the change is visible.</param>
public sealed record Trial(InterrupteurController Switch, Func<bool> IsOn, float Seconds);

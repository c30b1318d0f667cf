namespace Velorn.Scenes.Yard;

/// <summary>
/// A device and what drives it, in a bay of the yard. Each class derived from this one is found and built by itself: a
/// new device gets its bay in a file of its own.
/// </summary>
public abstract class Bay
{
    public const float Width = 8, Depth = 10, Height = 5;

    /// <summary>How far it reaches back.</summary>
    public virtual float Length => Depth;

    /// <summary>What the player can try here, in this order. One test tries them all.</summary>
    public List<Trial> Trials { get; } = [];

    /// <summary>Bays stand in the order of their names.</summary>
    public string Name => GetType().Name;

    /// <summary>
    /// Builds the bay. Its origin is the middle of its front edge, it goes on along z, and x is 0 in its middle. The
    /// walls stand already.
    /// </summary>
    public abstract void Build(SceneObject bay);

    /// <summary>For a bay without a pit.</summary>
    protected static void Floor(SceneObject bay, float length = Depth) =>
        bay.Block("Floor", new(-Width / 2, -0.4f, 0), new(Width / 2, 0, length), Palette.Floor, 0);

    /// <summary>Promises that a press of the switch changes something, and the next one changes it back.</summary>
    protected void Try(InterrupteurController lever, Func<bool> isOn, float seconds = 2) => Trials.Add(new Trial(lever, isOn, seconds));
}

/// <param name="Seconds">The change has shown after so long.</param>
public sealed record Trial(InterrupteurController Switch, Func<bool> IsOn, float Seconds);

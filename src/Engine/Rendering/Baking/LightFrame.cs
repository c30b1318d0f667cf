namespace Velorn.Engine.Rendering.Baking;

/// <summary>The present frame: when it is, whose light has changed in it, and what was drawn in those before.</summary>
internal sealed class LightFrame
{
    private int number;

    /// <summary>The surfaces whose part of the map has changed.</summary>
    public List<BakedSurface> Changed { get; } = [];

    public int ChangedPoints { get; private set; }

    /// <summary>How long it lasts.</summary>
    public float Seconds { get; private set; }

    /// <summary>The time now and in the last frame: see <see cref="Stage.Sixtieths"/>.</summary>
    public (int Last, int Now) Sixtieths { get; private set; }

    public void Begin(World world)
    {
        number++;
        Changed.Clear();
        ChangedPoints = 0;
        Seconds = world.Time.RealDelta;
        Sixtieths = (Sixtieths.Now, world.Stage.Sixtieths);
    }

    public void Change(BakedSurface surface)
    {
        if (surface.ChangedAt == number)
            return;
        surface.ChangedAt = number;
        ChangedPoints += surface.Count;
        Changed.Add(surface);
    }

    /// <summary>Notes that a surface is drawn.</summary>
    public void Draw(BakedSurface surface) => surface.DrawnAt = number;

    /// <summary>Whether it was drawn in one of the last pictures.</summary>
    public bool WasDrawn(BakedSurface surface, int pictures = 1) => number - surface.DrawnAt <= pictures;
}

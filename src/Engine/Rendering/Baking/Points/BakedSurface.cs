namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// How much of one lamp's light reaches the points of a surface, whatever the lamp's colour. Most lamps reach few
/// points, so only those are kept.
/// </summary>
/// <param name="at">The points, counted from the surface's first.</param>
internal sealed class LampShare(BakedLamp lamp, BakedSurface surface, int[] at, float[] parts)
{
    public readonly BakedLamp Lamp = lamp;
    public readonly BakedSurface Surface = surface;
    public readonly int[] At = at;
    public readonly float[] Parts = parts;
}

/// <summary>How fast a surface goes over to new light.</summary>
/// <param name="Seconds">Until it is there.</param>
/// <param name="Ease">Seconds after which it shows most of it.</param>
internal readonly record struct Pace(float Seconds, float Ease)
{
    /// <summary>For what has changed around a fixed thing.</summary>
    public static readonly Pace Quick = new(1 / 6f, 0.0467f);

    /// <summary>For what moves, or has just come home.</summary>
    public static readonly Pace Slow = new(0.5f, 0.1304f);

    /// <summary>With the next frame.</summary>
    public static readonly Pace AtOnce = new(1e-4f, 1);
}

/// <summary>A fixed object with its light in the light map.</summary>
internal sealed class BakedSurface(MeshRenderer renderer, int index, LightLayout layout, int first)
{
    /// <summary>The renderer. It is replaced when the same scene is reloaded.</summary>
    public MeshRenderer Renderer = renderer;

    /// <summary>The renderer's index in the scene; -1 if it was added later.</summary>
    public readonly int Index = index;

    /// <summary>The mesh for which the light was computed. Its layout doesn't fit another one.</summary>
    public Mesh Mesh = renderer.Mesh!;

    public readonly LightLayout Layout = layout;

    /// <summary>The position for which the light was computed. Moved from there, the object is lit like a moving one.</summary>
    public readonly Matrix4x4 Place = renderer.Object.WorldMatrix;

    public readonly int Layer = renderer.Object.Layer;

    public readonly Bounds Bounds = renderer.Mesh!.Bounds.Transformed(renderer.Object.WorldMatrix);

    /// <summary>The index of its first point in the lists of all points.</summary>
    public readonly int First = first;

    /// <summary>Its corner in the light map.</summary>
    public int Left, Top;

    /// <summary>Where its new light lies among the pixels that are on their way to the map.</summary>
    public (int Left, int Top) Piece;

    /// <summary>How much of the light each point reflects.</summary>
    public Vector3[] Paints = [];

    /// <summary>What lamps give it, now and when the scene began. Only replaced as a whole, because other threads may be reading it.</summary>
    public LampShare[] Lamps { get; private set; } = [];
    private LampShare[] firstLamps = [];

    public readonly SurfaceShade Shade = new();

    /// <summary>The last frame in which it was drawn.</summary>
    public int DrawnAt;

    /// <summary>Whether its light has changed and still has to be written into the map, before somebody sees it.</summary>
    public bool IsBehind;

    /// <summary>Whether one of its lamps may be waiting: see <see cref="BakedLamp.IsWaiting"/>.</summary>
    public bool HasWaiting;

    /// <summary>The last frame in which its light changed.</summary>
    public int ChangedAt;

    /// <summary>How many more times its reflected light must be added up.</summary>
    public int BouncesToGo;

    /// <summary>Seconds left until it fully shows its new light; 0 when it does.</summary>
    public float Settling { get; private set; }

    /// <summary>The light shown until then; null when it is settled.</summary>
    public Vector3[]? Shown { get; private set; }

    private float ease;

    /// <summary>Lets it go over from the light that it shows to its new one.</summary>
    public void GoOver(Vector3[] shown, Pace pace) => (Shown, Settling, ease) = (shown, pace.Seconds, pace.Ease);

    /// <summary>It shows its new light from now on.</summary>
    public void Settle() => (Shown, Settling) = (null, 0);

    /// <summary>Tells how far it goes on to its new light in a frame: all the way in the last one.</summary>
    public float GoOn(float frameTime)
    {
        // Nearly there before the last of these frames.
        var isLast = Settling <= frameTime * 1.01f;
        Settling = isLast ? 0 : Settling - frameTime;
        return isLast ? 1 : 1 - MathF.Exp(-frameTime / ease);
    }

    public int Count => Layout.Width * Layout.Height;

    /// <summary>Sets its lamps once they have been worked out.</summary>
    public void Begin(LampShare[] lamps) => Lamps = firstLamps = lamps;

    /// <summary>Lets its lamps know that they reach it.</summary>
    public void Connect()
    {
        foreach (var share in Lamps)
            share.Lamp.Reaches.Add(share);
    }

    public void Disconnect()
    {
        foreach (var share in Lamps)
            share.Lamp.Reaches.Remove(share);
    }

    /// <summary>What a lamp gives it; null if nothing.</summary>
    public LampShare? ShareOf(BakedLamp lamp)
    {
        foreach (var share in Lamps)
        {
            if (share.Lamp == lamp)
                return share;
        }
        return null;
    }

    /// <summary>Replaces what some lamps give it, and lets them know.</summary>
    public void Exchange((LampShare? Before, LampShare? After)[] shares)
    {
        // Plain loops: queries would be compiled in the middle of the game.
        var now = new List<LampShare>(Lamps);
        foreach (var (before, after) in shares)
        {
            if (before != null)
            {
                now.Remove(before);
                before.Lamp.Reaches.Remove(before);
            }
            if (after != null)
            {
                now.Add(after);
                after.Lamp.Reaches.Add(after);
            }
        }
        Lamps = [.. now];
    }

    /// <summary>Goes back to the lamps that it had when the scene began, and tells whether there have been others.</summary>
    /// <param name="again">The same thing, built again.</param>
    public bool Restart(MeshRenderer again)
    {
        (Renderer, Mesh) = (again, again.Mesh!);
        var hasChanged = Lamps != firstLamps;
        Lamps = firstLamps;
        return hasChanged;
    }
}

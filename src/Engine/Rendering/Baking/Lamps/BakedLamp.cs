namespace Velorn.Engine.Rendering.Baking;

/// <summary>A fixed source of light. Where its light reaches is baked; its colour and intensity may change.</summary>
/// <param name="index">Its place among the lights of the scene, or among the renderers if it is one; -1 if it came later.</param>
internal abstract class BakedLamp(int index)
{
    /// <summary>A lamp that has changed again and again for so many sixtieths of a second is restless.</summary>
    private const int UntilRestless = 120;

    /// <summary>So long a pause ends that, and such a short one is enough to follow it all the same.</summary>
    private const int LongPause = 600, ShortPause = 30;

    /// <summary>The surfaces that its light reaches.</summary>
    public readonly List<LampShare> Reaches = [];

    /// <summary>Since when it has changed again and again, and when it last did: see <see cref="Stage.Sixtieths"/>.</summary>
    private int restlessSince, changedAt = -LongPause;

    protected int Index => index;

    /// <summary>It was added after the scene had begun.</summary>
    public bool IsLate => index < 0;

    public Vector3 Place { get; protected init; }

    public float Range { get; protected init; }

    /// <summary>The layers it shines on.</summary>
    public int Mask { get; protected init; } = Layers.All;

    /// <summary>The sun of an open sky: see <see cref="Light.IsSharp"/>. Its own light is drawn anew, and only what walls throw back of it is baked.</summary>
    public bool IsSharp { get; protected init; }

    /// <summary>Its present light; 0 while it is off.</summary>
    public Vector3 Glow { get; private set; }

    /// <summary>What the light map has of it. That stays behind while the lamp waits.</summary>
    public Vector3 Given { get; private set; }

    /// <summary>Whether it changes without being followed, because nobody sees what it lights.</summary>
    public bool IsWaiting { get; set; }

    /// <summary>The intensity at the start of the scene, or a typical one for a lamp that was off.</summary>
    protected float Brightness { get; init; }

    /// <summary>Whether it shines on a surface's layer, and as far as its nearest corner.</summary>
    public bool CanReach(BakedSurface surface) => Layers.Contains(Mask, surface.Layer)
        && Vector3.DistanceSquared(surface.Bounds.Nearest(Place), Place) < Range * Range;

    /// <summary>
    /// The part of its light that is in the light map, 0 to 1. When the lamp is moved away, it fades out there and is
    /// drawn like a moving light instead; when it returns, it fades in again.
    /// </summary>
    public float Presence { get; private set; } = 1;

    /// <summary>
    /// What it gives more or less than a frame ago because it fades. As much less or more of it is drawn, so this must show at
    /// once, even where other changes only come little by little.
    /// </summary>
    public Vector3 Faded { get; private set; }

    /// <summary>Whether the lamp still stands where it was and reaches as far.</summary>
    public abstract bool IsAsBaked { get; }

    public abstract bool IsGone { get; }

    /// <summary>The light, or the renderer and its glowing part.</summary>
    public abstract (Component, int) Owner { get; }

    /// <summary>Makes a new lamp fade in.</summary>
    public void Arrive() => (Presence, Glow, Given) = (0, Vector3.Zero, Vector3.Zero);

    /// <summary>What it gives more or less than the light map has, which now has it.</summary>
    public Vector3 Give()
    {
        var more = Glow - Given;
        (Given, IsWaiting) = (Glow, false);
        return more;
    }

    public void NoteChange(int now)
    {
        if (now - changedAt >= LongPause)
            restlessSince = now;
        changedAt = now;
    }

    /// <summary>Whether it pulses or flickers all the time.</summary>
    public bool IsRestless(int now) => changedAt - restlessSince > UntilRestless && now - changedAt < ShortPause;

    /// <summary>Applies its present state at once. Returns whether it has changed.</summary>
    public bool Settle()
    {
        Presence = IsAsBaked ? 1 : 0;
        Glow = Read() * Presence;
        return Give() != Vector3.Zero;
    }

    /// <summary>Whether its light passes through one of the boxes on the way to a point.</summary>
    public bool ShinesThrough(Bounds[] boxes, Vector3 point)
    {
        var way = float.IsInfinity(Range) ? WayFrom(point) * 200 : Place - point;
        var inverse = Vector3.One / way;
        foreach (var box in boxes)
        {
            Vector3 a = (box.Min - new Vector3(Breadth) - point) * inverse, b = (box.Max + new Vector3(Breadth) - point) * inverse;
            Vector3 enter = Vector3.Min(a, b), leave = Vector3.Max(a, b);
            if (MathF.Max(MathF.Max(enter.X, enter.Y), MathF.Max(enter.Z, 0)) <= MathF.Min(MathF.Min(leave.X, leave.Y), MathF.Min(leave.Z, 1)))
                return true;
        }
        return false;
    }

    /// <summary>Whether any of its light can pass through one of the boxes on its way to something in another.</summary>
    public bool ShinesThrough(Bounds[] boxes, in Bounds target)
    {
        var way = WayTo(target);
        foreach (var box in boxes)
        {
            if (box.Overlaps(way))
                return true;
        }
        return false;
    }

    /// <summary>The boxes through which it can pass on that way.</summary>
    public Bounds[] Crossing(Bounds[] boxes, in Bounds target)
    {
        var way = WayTo(target);
        return Array.FindAll(boxes, box => box.Overlaps(way));
    }

    /// <summary>All that its light may cross.</summary>
    private Bounds WayTo(in Bounds target) =>
        target.With(Bounds.Around(float.IsInfinity(Range) ? target.Centre + WayFrom(target.Centre) * 200 : Place, new Vector3(Breadth)));

    /// <summary>Reads the lamp again and tells whether it has changed.</summary>
    /// <param name="fading">How much of it may also fade in or out.</param>
    public bool Refresh(float fading = 0)
    {
        var before = Presence;
        Faded = Vector3.Zero;
        Presence = Math.Clamp(Presence + (IsAsBaked ? fading : -fading), 0, 1);
        var now = Presence == 0 ? Vector3.Zero : Read() * Presence;
        if (now == Glow)
            return false;
        if (Presence != before)
            Faded = now - Glow;
        Glow = now;
        return true;
    }

    /// <summary>The direction its light comes from, seen from a point.</summary>
    public virtual Vector3 WayFrom(Vector3 point) => Vector3.Normalize(Place - point);

    /// <summary>
    /// How much of its light falls on a surface at a point, without what is blocked. Rays may start
    /// anywhere in the point's own square.
    /// </summary>
    /// <param name="isEdge">Whether the point is at the edge of a shadow and always needs many rays.</param>
    /// <param name="middle">The middle of that square. Usually the point itself, except at a surface's rim.</param>
    public abstract float Shine(RayScene rays, Vector3 point, Vector3 normal, Vector3 middle, Vector3 beside, Vector3 below, bool isEdge);

    /// <summary>The same without obstacles.</summary>
    public abstract float Fall(Vector3 point, Vector3 normal);

    /// <summary>How much of its light reaches a point in the air, whatever the direction.</summary>
    public abstract float Reach(RayScene rays, Vector3 point, bool leavesThing, out Vector3 way);

    /// <summary>The lamp's own radius.</summary>
    protected abstract float Breadth { get; }

    /// <summary>The lamp's present light, wherever it is.</summary>
    protected abstract Vector3 Read();

    /// <summary>Continues with the same lamp of a reloaded scene.</summary>
    public abstract void ContinueWith(BakedThings again);

    /// <summary>Continues with a new lamp, if it is equal and stands in the same place.</summary>
    public abstract bool TryContinueWith(Component next);

    /// <summary>
    /// The number of rays that first look for shadows: more where the lamp is brighter, none where it gives next to
    /// nothing.
    /// </summary>
    protected int RaysFor(float part) => (part * Brightness) switch
    {
        < 0.0015f => 0,
        < 0.008f => 1,
        < 0.03f => 2,
        _ => 4,
    };

    /// <summary>Evenly distributed numbers in a square around zero.</summary>
    protected static (float A, float B) Spread(int index) =>
        ((0.5f + index * 0.7548777f) % 1 - 0.5f, (0.5f + index * 0.5698403f) % 1 - 0.5f);
}

using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// Platforms, doors and curtains are too large for one light: it would jump as a whole when they pass a lamp, and when
/// they set out or come to rest. So they have theirs in the map like fixed things, worked out again on the way: how
/// far each point is from the lamps, with soft shadows that only tell one corner from another.
/// </summary>
internal sealed partial class MovingThings(LitScene scene)
{
    /// <summary>In metres.</summary>
    private const float LeastLong = 1.4f, LeastWide = 0.6f;
    private const int MostPoints = 3000;

    /// <summary>Points that are worked out anew in a frame.</summary>
    private const int PointsPerFrame = 3000;

    /// <summary>One thing gets new light in each so many sixtieths of a second at most: lamps flicker, and it takes it on little by little.</summary>
    private const int Pause = 12;

    /// <summary>Large things get their light anew after so many metres.</summary>
    private const float Stride = 0.15f;

    private readonly LightTable table = scene.Table;

    private readonly Dictionary<MeshRenderer, MovingSurface> moving = [];
    private readonly List<MeshRenderer> putDown = [];

    /// <summary>The largest of the things that move together, by what they are parts of.</summary>
    private readonly Dictionary<SceneObject, MeshRenderer> bearers = [];

    /// <summary>In metres. From one end of a longer one to the other the light differs too much.</summary>
    private const float LongestBearer = 7f;

    /// <summary>Whatever is further from it than this has nothing to do with it, in metres.</summary>
    private const float BearerReach = 3f;

    /// <summary>Steps from a small part up to what it is a part of.</summary>
    private const int BearerLevels = 3;

    /// <summary>What turns round and round has light for all its sides instead.</summary>
    private readonly HashSet<MeshRenderer> spinning = [];

    /// <summary>The place in the map of a large thing that moves.</summary>
    public BakedSurface? Find(MeshRenderer renderer) => moving.TryGetValue(renderer, out var thing) ? thing.Map : null;

    /// <summary>
    /// The large thing on which a small one rides, if it does. Rails and posts would each change colour by themselves on the
    /// way, so all take the light that is around what bears them.
    /// </summary>
    public MeshRenderer? BearerOf(MeshRenderer renderer)
    {
        if (bearers.Count == 0)
            return null;
        var whole = renderer.Object.Parent;
        for (var i = 0; i < BearerLevels && whole != null; i++, whole = whole.Parent)
        {
            if (bearers.TryGetValue(whole, out var bearer))
            {
                return bearer != renderer && bearer.Exists() && bearer.IsActiveAndEnabled
                    && bearer.LastBounds.Grown(BearerReach).Overlaps(renderer.LastBounds) ? bearer : null;
            }
        }
        return null;
    }

    private void FindRiders(MovingSurface thing)
    {
        var size = thing.Renderer.LastBounds.Size.Length();
        // The walls and lamps of a room share a parent too, but don't move together.
        if (thing.Whole == null || size > LongestBearer || thing.Whole.GetAllInChildren<MeshRenderer>(includeInactive: true).Any(part => part.IsFixed))
            return;
        if (!bearers.TryGetValue(thing.Whole, out var other) || other.LastBounds.Size.Length() < size)
            bearers[thing.Whole] = thing.Renderer;
    }

    /// <summary>Makes room for the light of a large thing that moves; none for all others.</summary>
    public BakedSurface? Carry(MeshRenderer renderer)
    {
        if (!renderer.CastsShadows || renderer.Mesh is not { IsMeasured: true } mesh || !IsLarge(mesh.Bounds.Size) || !IsPlain(renderer) || spinning.Contains(renderer))
            return null;
        var layout = LightLayout.Of(mesh);
        if (layout.Width * layout.Height is var count && (count > MostPoints || !scene.Space.HasFree(count)) || scene.Space.Find(renderer) is not { } map)
            return null;
        var thing = moving[renderer] = new MovingSurface(renderer, map, layout.FindPoints(mesh));
        HasNewLight(thing);
        Shine(thing);
        // What has stood until now begins with the light that it had.
        var before = scene.LastOf(renderer);
        var hasStood = before != null && before.Mesh == mesh;
        if (hasStood)
            (before!.Shown ?? table.FallsOn(before)).CopyTo(thing.Shown);
        map.GoOver(thing.Shown, hasStood ? Pace.Slow : Pace.AtOnce);
        thing.WasVisible = true;
        FindRiders(thing);
        return map;
    }

    /// <summary>Long and wide: rods and lines can do with one light.</summary>
    private static bool IsLarge(Vector3 size)
    {
        var longest = MathF.Max(size.X, MathF.Max(size.Y, size.Z));
        var shortest = MathF.Min(size.X, MathF.Min(size.Y, size.Z));
        return longest > LeastLong && size.X + size.Y + size.Z - longest - shortest > LeastWide;
    }

    private static bool IsPlain(MeshRenderer renderer)
    {
        for (var part = 0; part < renderer.Mesh!.Parts.Count; part++)
        {
            if (renderer.MaterialOf(part) is { } material && (material.IsTransparent || material.Shading != Shading.Lit || material.Emission != Colour.Black))
                return false;
        }
        return true;
    }

    /// <summary>Works out new light for some of them. Comes last in a frame, as what moves throws no light back.</summary>
    public void Update()
    {
        var points = 0;
        foreach (var (renderer, thing) in moving)
        {
            if (!renderer.Exists() || renderer.Mesh != thing.Map.Mesh || spinning.Contains(renderer) || renderer.IsFixed && scene.Find(renderer) != null)
            {
                putDown.Add(renderer);
                continue;
            }
            if (!renderer.IsVisible)
            {
                thing.WasVisible = false;
                continue;
            }
            if (points < PointsPerFrame && (!thing.WasVisible || IsItsTurn(thing)) && HasNewLight(thing))
            {
                Shine(thing);
                points += thing.Points.Length;
                // Whoever comes into view has the light of where it is, not of where it was last seen.
                thing.Map.GoOver(thing.Shown, thing.WasVisible ? Pace.Slow : Pace.AtOnce);
            }
            thing.WasVisible = true;
            if (thing.Map.Settling > 0)
                scene.Frame.Change(thing.Map);
        }
        foreach (var renderer in putDown)
            PutDown(renderer);
        putDown.Clear();
    }

    /// <summary>Not all in the same frame.</summary>
    private bool IsItsTurn(MovingSurface thing) =>
        (scene.Frame.Sixtieths.Now + thing.Map.First) / Pause != (scene.Frame.Sixtieths.Last + thing.Map.First) / Pause;

    /// <summary>From now on it has the light of a fixed thing again, if it is still there.</summary>
    private void PutDown(MeshRenderer renderer)
    {
        moving.Remove(renderer, out var thing);
        scene.Space.Leave(thing!.Map);
        if (thing.Whole != null && bearers.GetValueOrDefault(thing.Whole) == renderer)
            bearers.Remove(thing.Whole);
        if (!renderer.Exists() || !renderer.IsFixed || scene.Find(renderer) is not { } home || home.Count != thing.Map.Count)
            return;
        home.GoOver(thing.Shown, Pace.Slow);
        scene.Frame.Change(home);
    }

    /// <summary>Looks around when it has gone on a little, and tells whether the light there differs from what it has.</summary>
    private bool HasNewLight(MovingSurface thing)
    {
        var centre = thing.Renderer.LastBounds.Centre;
        var sides = MovingSurface.SidesOf(thing.Renderer);
        var hasMoved = thing.Sight.Version != scene.SightVersion || Vector3.DistanceSquared(centre, thing.Sight.Place) > Stride * Stride
            || Vector3.DistanceSquared(sides.Right, thing.Last.Right) + Vector3.DistanceSquared(sides.Up, thing.Last.Up) > 0.002f;
        if (hasMoved)
        {
            thing.Last = sides;
            LookFrom(thing);
            if (MathF.Min(Vector3.Dot(sides.Right, thing.First.Right), Vector3.Dot(sides.Up, thing.First.Up)) < -0.1f)
                spinning.Add(thing.Renderer);
        }
        var around = Vector3.Zero;
        foreach (var (lamp, _) in thing.Lamps)
            around += lamp.Glow;
        foreach (var at in thing.Sight.Walls)
            around += at >= 0 ? table.ThrownFrom(at) : Vector3.Zero;
        if (!hasMoved && Vector3.DistanceSquared(around, thing.Around) < 1e-5f)
            return false;
        thing.Around = around;
        return true;
    }

    private void LookFrom(MovingSurface thing)
    {
        var renderer = thing.Renderer;
        LookForWalls(renderer, thing.Sight);
        thing.Lamps.Clear();
        foreach (var lamp in scene.Lamps)
            LookAt(lamp, thing);
    }

    private void LookAt(BakedLamp lamp, MovingSurface thing)
    {
        var renderer = thing.Renderer;
        if (!Layers.Contains(lamp.Mask, renderer.Object.Layer)
            || Vector3.DistanceSquared(renderer.LastBounds.Nearest(lamp.Place), lamp.Place) > lamp.Range * lamp.Range
            || lamp is GlowingSurface && renderer.LastBounds.Contains(lamp.Place))
            return;
        var (centre, right, up) = Across(renderer);
        var seen = new Vector4(Sees(centre - right - up), Sees(centre + right - up), Sees(centre - right + up), Sees(centre + right + up));
        if (seen != Vector4.Zero)
            thing.Lamps.Add((lamp, seen));

        float Sees(Vector3 from) => lamp.Reach(scene.ObstaclesFor(renderer).Rays, from, leavesThing: true, out _) > 0 ? 1 : 0;
    }

    /// <summary>Lamps that have come to rest fade in from the next frame on, and things that move look round more rarely.</summary>
    public void Show(BakedLamp[] newLamps)
    {
        foreach (var lamp in newLamps)
        {
            foreach (var thing in moving.Values)
            {
                if (thing.WasVisible && thing.Renderer.Exists())
                    LookAt(lamp, thing);
            }
        }
    }

    /// <summary>A lift would be dark for a moment when its own lamp has come to rest: see <see cref="BakedLamp.Faded"/>.</summary>
    public void Fade(BakedLamp lamp)
    {
        foreach (var thing in moving.Values)
        {
            if (!thing.WasVisible)
                continue;
            foreach (var (one, seen) in thing.Lamps)
            {
                if (one == lamp)
                    Fade(thing, lamp, seen);
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Fade(MovingSurface thing, BakedLamp lamp, Vector4 seen)
    {
        var map = thing.Map;
        var across = new Sides(thing.Renderer.Mesh!.Bounds);
        foreach (var patch in map.Layout.Patches)
        {
            for (var y = patch.Top; y < patch.Top + patch.Height; y++)
            {
                for (var x = patch.Left; x < patch.Left + patch.Width; x++)
                {
                    var local = y * map.Layout.Width + x;
                    var at = map.First + local;
                    var light = lamp.Faded * (lamp.Fall(table.Places[at], table.Normals[at]) * Vector4.Dot(seen, across.CornersNear(thing.Points[local].Position)));
                    table.Add(at, light);
                    thing.Shown[local] += light;
                }
            }
        }
        if (map.Settling == 0)
            map.GoOver(thing.Shown, Pace.AtOnce);
    }

    /// <summary>The two longest sides of a thing, between whose corners its light goes over.</summary>
    private readonly struct Sides(Bounds bounds)
    {
        private readonly (Vector3 Right, Vector3 Up) sides = LongSides(bounds.Extents);
        private readonly Vector3 centre = bounds.Centre, scale = Vector3.One / Vector3.Max(bounds.Size, new Vector3(0.02f));

        /// <summary>How much each of the four counts at a point.</summary>
        public Vector4 CornersNear(Vector3 point)
        {
            var aside = (point - centre) * scale;
            float u = 0.5f + Vector3.Dot(aside, sides.Right), v = 0.5f + Vector3.Dot(aside, sides.Up);
            return new Vector4((1 - u) * (1 - v), u * (1 - v), (1 - u) * v, u * v);
        }
    }

    /// <summary>The middle of a thing, and how far it looks out from there along its two longest sides.</summary>
    private static (Vector3 Centre, Vector3 Right, Vector3 Up) Across(MeshRenderer renderer)
    {
        const float part = 0.6f;
        var (bounds, place) = (renderer.Mesh!.Bounds, renderer.LastPlace);
        var (right, up) = LongSides(bounds.Extents);
        return (Vector3.Transform(bounds.Centre, place), Vector3.TransformNormal(right * bounds.Extents * part, place),
            Vector3.TransformNormal(up * bounds.Extents * part, place));
    }

    private static (Vector3 Right, Vector3 Up) LongSides(Vector3 size) =>
        size.X < size.Y && size.X < size.Z ? (Vector3.UnitZ, Vector3.UnitY)
        : size.Y < size.Z ? (Vector3.UnitX, Vector3.UnitZ)
        : (Vector3.UnitX, Vector3.UnitY);

    /// <summary>Works out the light on each of its points.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Shine(MovingSurface thing)
    {
        var (map, place) = (thing.Map, thing.Renderer.LastPlace);
        Matrix4x4.Invert(place, out var inverse);
        var turn = Matrix4x4.Transpose(inverse);
        var across = new Sides(thing.Renderer.Mesh!.Bounds);
        var walls = new CarriedLight();
        AddWalls(ref walls, thing.Sight);
        foreach (var patch in map.Layout.Patches)
        {
            for (var y = patch.Top; y < patch.Top + patch.Height; y++)
            {
                for (var x = patch.Left; x < patch.Left + patch.Width; x++)
                {
                    var local = y * map.Layout.Width + x;
                    var at = map.First + local;
                    ref readonly var point = ref thing.Points[local];
                    var normal = Vector3.Normalize(Vector3.TransformNormal(point.Normal, turn));
                    var spot = Vector3.Transform(point.Position, place);
                    var corners = across.CornersNear(point.Position);
                    Vector3 sum = default, ways = default;
                    foreach (var (lamp, seen) in thing.Lamps)
                    {
                        if (lamp.Glow == Vector3.Zero || lamp.IsSharp || lamp.Fall(spot, normal) * Vector4.Dot(seen, corners) is not (> 0.0005f and var part))
                            continue;
                        sum += lamp.Glow * part;
                        ways += lamp.WayFrom(spot) * (part * LightMaths.Luminance(lamp.Glow));
                    }
                    table.Set(at, spot, normal, sum, ways, walls.On(normal));
                }
            }
        }
    }
}

/*
 * Works out how much of one Light arrives at points of the light map and at moving things. Open
 * gives the share left by distance and cone with nothing in the way; Fall adds the angle of the
 * surface, Shine also shadow rays through Visible, and Reach a single ray. The constructor copies
 * what the baked shares depend on, and IsAsBaked compares these copies with the live light, which
 * may be exchanged while the copies stay.
 */
using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>A <see cref="Light"/> that does not move.</summary>
internal sealed class FixedLamp : BakedLamp
{
    /// <summary>The number of rays at the edges of shadows.</summary>
    private const int ManyRays = 16;

    /// <summary>Ignores the lamp's own housing, within this distance in metres.</summary>
    public const float Housing = 0.12f;

    /// <summary>
    /// Length of rays towards a directional light, which has no place to end at; anything further
    /// off casts no shadow.
    /// </summary>
    private const float FarAway = 200f;

    private Light light;
    private readonly Vector3 aim;
    private readonly float size;
    private readonly float spotAngle;
    private readonly LightKind kind;
    private readonly bool hasShadows;
    private readonly (float Edge, float Steepness) cone;

    public FixedLamp(Light light, int index)
        : base(index)
    {
        this.light = light;
        (Place, aim, kind) = (light.Object.Position, light.Object.Forward, light.Kind);
        (size, spotAngle) = (light.Size, light.SpotAngle);
        // Infinity suits no comparison with the live range, so IsAsBaked leaves out the range of
        // directional lights.
        Range = kind == LightKind.Directional ? float.PositiveInfinity : light.Range;
        Mask = light.Mask;
        hasShadows = light.Shadows != LightShadows.None;
        cone = LightMaths.Cone(light);
        IsSharp = light is { Kind: LightKind.Directional, IsSharp: true };
        Refresh();
        Give();
        // Read would give black for a lamp that is switched off, so the light is asked directly; a
        // luminance of 0.1 counts as 0.3.
        Brightness = MathF.Max(LightMaths.Luminance(LightMaths.ToLight(light)), 0.3f);
    }

    public override Vector3 WayFrom(Vector3 point) => kind == LightKind.Directional ? -aim : base.WayFrom(point);

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public override float Shine(RayScene rays, Vector3 point, Vector3 normal, Vector3 middle, Vector3 beside, Vector3 below, bool isEdge)
    {
        var open = Open(point, out var way, out _);
        var facing = Vector3.Dot(normal, way);
        var part = open * facing;
        // Surfaces turned away end here before any ray is cast. At edges few equals ManyRays, so
        // Visible never stops early.
        return part <= 0 || RaysFor(part) is not (> 0 and var few) ? 0 : part * Visible(rays, isEdge ? ManyRays : few, middle, beside, below);
    }

    public override float Fall(Vector3 point, Vector3 normal) => Open(point, out var way, out _) * MathF.Max(0, Vector3.Dot(normal, way));

    public override float Reach(RayScene rays, Vector3 point, bool leavesThing, out Vector3 way)
    {
        var open = Open(point, out way, out var distance);
        // The ray ends short of the lamp: at 2 m with size 0.1 it is 1.78 m long. Closer than size
        // plus housing, nothing can block.
        var free = distance - size - Housing;
        return open <= 0.001f || free > 0 && rays.IsBlocked(point, way, free, leavesThing) ? 0 : open;
    }

    /// <summary>
    /// Colour is not compared, since Read follows it. A point lamp may turn freely.
    /// </summary>
    public override bool IsAsBaked => light.Exists()
        && Vector3.DistanceSquared(light.Object.Position, Place) < LightMaths.SamePlace * LightMaths.SamePlace
        && (kind == LightKind.Directional || light.Range == Range)
        && (kind == LightKind.Point || Vector3.DistanceSquared(light.Object.Forward, aim) < LightMaths.SamePlace)
        && (kind != LightKind.Spot || light.SpotAngle == spotAngle);

    public override void ContinueWith(BakedThings again) => light = again.Lights[Index];

    public override bool TryContinueWith(Component next)
    {
        if (next is not Light other || (other.Kind, other.Size, other.Mask, other.Shadows != LightShadows.None) != (kind, size, Mask, hasShadows))
            return false;
        var before = light;
        // IsAsBaked reads this field, so the new light is put in first and taken out again if it
        // doesn't match.
        light = other;
        if (IsAsBaked)
            return true;
        light = before;
        return false;
    }

    public override bool IsGone => !light.Exists();

    public override (Component, int) Owner => (light, 0);

    protected override float Breadth => size;

    protected override Vector3 Read() =>
        light.Exists() && light.IsActiveAndEnabled ? LightMaths.ToLight(light) : Vector3.Zero;

    /// <summary>The light at a point with nothing in the way.</summary>
    private float Open(Vector3 point, out Vector3 way, out float distance)
    {
        if (kind == LightKind.Directional)
        {
            (way, distance) = (-aim, FarAway);
            return 1;
        }
        way = Place - point;
        var square = way.LengthSquared();
        distance = MathF.Sqrt(square);
        // Leaves before the division below, so here the way is not of unit length.
        if (distance >= Range || distance < 1e-4f)
            return 0;
        way /= distance;
        // With an edge of 0.8 and a steepness of 10, a cosine of 0.85 gives half the light.
        return LightMaths.Fade(square, Range) * Math.Clamp((Vector3.Dot(-way, aim) - cone.Edge) * cone.Steepness, 0f, 1f);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private float Visible(RayScene rays, int few, Vector3 middle, Vector3 beside, Vector3 below)
    {
        if (!hasShadows)
            return 1;
        var free = 0;
        for (var i = 0; i < ManyRays; i++)
        {
            // If the first few rays agree, the whole-number division gives exactly 0 or 1; if 3 of
            // 4 are free, all 16 are cast. Few must not be 0, which Shine ensures.
            if (i == few && (free == 0 || free == few))
                return free / few;
            var (a, b) = Spread(i);
            var from = middle + beside * a + below * b;
            // Even steps in height and angle cover a sphere evenly, and identically in each run.
            var height = (0.5f + i * 0.8191725f) % 1 * 2 - 1;
            var (sin, cos) = MathF.SinCos(i * 0.6710436f % 1 * MathF.Tau);
            var ring = MathF.Sqrt(1 - height * height);
            var jitter = new Vector3(ring * cos, height, ring * sin) * size;
            if (kind == LightKind.Directional)
            {
                // Here the size tilts the ray instead: size 1 gives at most about 6 degrees.
                free += rays.IsBlocked(from, Vector3.Normalize(-aim + jitter * 0.1f), FarAway) ? 0 : 1;
                continue;
            }
            var way = Place + jitter - from;
            var distance = way.Length();
            var reach = distance - size - Housing;
            free += reach > 0 && rays.IsBlocked(from, way / distance, reach) ? 0 : 1;
        }
        return free / (float)ManyRays;
    }
}

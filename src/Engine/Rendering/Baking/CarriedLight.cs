namespace Velorn.Engine.Rendering.Baking;

/// <summary>The light around a thing that moves: for each colour how much there is, and more towards which side.</summary>
internal struct CarriedLight
{
    public Vector4 Red, Green, Blue;

    public void Add(Vector3 light, Vector3 way, float even, float aside)
    {
        var part = new Vector4(way * aside, even);
        Red += part * light.X;
        Green += part * light.Y;
        Blue += part * light.Z;
    }

    public static CarriedLight Lerp(in CarriedLight from, in CarriedLight to, float part) => new()
    {
        Red = Vector4.Lerp(from.Red, to.Red, part),
        Green = Vector4.Lerp(from.Green, to.Green, part),
        Blue = Vector4.Lerp(from.Blue, to.Blue, part),
    };
}

internal sealed partial class LightBake
{
    private static readonly Vector3[] around = Around();

    /// <summary>What light reaches the middle of a thing, from fixed lamps and from the walls around.</summary>
    public CarriedLight LightAround(MeshRenderer thing)
    {
        var point = thing.LastBounds.Centre;
        // A fixed thing is among what stands in the light, and must not be in its own.
        var leavesThing = thing.IsFixed;
        var light = new CarriedLight();
        light.Add(ambient, Vector3.UnitY, 1, 0.15f);
        foreach (var lamp in lamps)
        {
            if (lamp.Glow == Vector3.Zero || !Layers.Contains(lamp.Mask, thing.Object.Layer)
                || Vector3.DistanceSquared(lamp.Place, point) > lamp.Range * lamp.Range)
                continue;
            var reach = lamp.Reach(obstacles.Rays, point, leavesThing, out var way);
            if (reach > 0)
                light.Add(lamp.Glow * reach, way, 0.45f, 0.5f);
        }
        foreach (var way in around)
        {
            var seen = !obstacles.Rays.Trace(point, way, 40, out var hit, leavesThing) ? sky
                : !hit.IsBack && obstacles.PointOf(hit) is >= 0 and var at ? thrown[standIns[at]]
                : ambient * 0.3f;
            light.Add(seen / around.Length, way, 1, 1.1f);
        }
        return light;
    }

    /// <summary>Whether nothing fixed stands between two points, but for the housing of a lamp at the second.</summary>
    public bool Sees(Vector3 from, Vector3 to)
    {
        var way = to - from;
        var distance = way.Length();
        return distance < 0.2f || !obstacles.Rays.IsBlocked(from, way / distance, distance - 0.15f);
    }

    /// <summary>The ground below a point: how far down, and which way it faces.</summary>
    public bool FindGround(Vector3 point, float reach, out float distance, out Vector3 normal)
    {
        var found = obstacles.Rays.Trace(point, -Vector3.UnitY, reach, out var hit) && !hit.IsBack;
        distance = hit.Distance;
        normal = found ? obstacles.Rays.NormalOf(hit.Triangle) : Vector3.UnitY;
        return found;
    }

    /// <summary>The corners of a solid with twenty faces: evenly into all directions.</summary>
    private static Vector3[] Around()
    {
        var golden = (1 + MathF.Sqrt(5)) / 2;
        var all = new List<Vector3>();
        foreach (var a in (ReadOnlySpan<float>)[1, -1])
        {
            foreach (var b in (ReadOnlySpan<float>)[golden, -golden])
            {
                all.Add(Vector3.Normalize(new Vector3(0, a, b)));
                all.Add(Vector3.Normalize(new Vector3(a, b, 0)));
                all.Add(Vector3.Normalize(new Vector3(b, 0, a)));
            }
        }
        return [.. all];
    }
}

namespace Velorn.Engine.Rendering.Baking;

/// <summary>The light around a moving thing: its amount for each colour, and its main direction.</summary>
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

    /// <summary>How much of it falls on a surface.</summary>
    public readonly Vector3 On(Vector3 normal)
    {
        var facing = new Vector4(normal, 1);
        return Vector3.Max(new Vector3(Vector4.Dot(Red, facing), Vector4.Dot(Green, facing), Vector4.Dot(Blue, facing)), Vector3.Zero);
    }

    public static CarriedLight Lerp(in CarriedLight from, in CarriedLight to, float part) => new()
    {
        Red = Vector4.Lerp(from.Red, to.Red, part),
        Green = Vector4.Lerp(from.Green, to.Green, part),
        Blue = Vector4.Lerp(from.Blue, to.Blue, part),
    };
}

/// <summary>What a moving object can see from its position. It is rarely computed anew, while the light is updated quickly.</summary>
internal sealed class Sight
{
    public const int Ways = 12;

    public readonly List<(BakedLamp Lamp, float Reach, Vector3 Way)> Lamps = [];

    /// <summary>Points on the walls around it.</summary>
    public readonly int[] Walls = new int[Ways];

    public Vector3 Place = new(float.MaxValue);
    public int Version = -1;
}

internal sealed partial class LightBake
{
    private static readonly Vector3[] around = Around();

    /// <summary>How a lamp's light lies on a small thing: from all sides, and from its own.</summary>
    private const float EvenPart = 0.45f, AsidePart = 0.5f;

    /// <summary>What stands so far above a level, in metres, is shown on a page: no sky shines there.</summary>
    private const float Heights = 2000;

    /// <summary>Finds the lamps and walls that can be seen from the object's middle.</summary>
    public void LookFrom(MeshRenderer thing, Sight sight)
    {
        LookForWalls(thing, sight);
        var point = sight.Place;
        sight.Lamps.Clear();
        foreach (var lamp in lamps)
        {
            // A glowing object isn't lit by itself, nor is what it is mounted in.
            if (!Layers.Contains(lamp.Mask, thing.Object.Layer) || Vector3.DistanceSquared(lamp.Place, point) > lamp.Range * lamp.Range
                || lamp is GlowingSurface && thing.LastBounds.Contains(lamp.Place))
                continue;
            // The object itself may be among the obstacles, so ignore it.
            var reach = lamp.Reach(ObstaclesFor(thing).Rays, point, leavesThing: true, out var way);
            if (reach > 0)
                sight.Lamps.Add((lamp, reach, way));
        }
    }

    private void LookForWalls(MeshRenderer thing, Sight sight)
    {
        var (point, obstacles) = (thing.LastBounds.Centre, ObstaclesFor(thing));
        (sight.Version, sight.Place) = (SightVersion, point);
        for (var i = 0; i < around.Length; i++)
        {
            sight.Walls[i] = !obstacles.Rays.Trace(point, around[i], 40, out var hit, leavesThing: true) ? point.Y > Heights ? LightTable.SeesUnknown : LightTable.SeesSky
                : obstacles.PointOf(hit) is >= 0 and var at ? table.StandInFor(at) : LightTable.SeesUnknown;
        }
    }

    /// <summary>The present light from there.</summary>
    public CarriedLight LightIn(Sight sight)
    {
        var light = new CarriedLight();
        light.Add(table.Ambient, Vector3.UnitY, 1, 0.15f);
        foreach (var (lamp, reach, way) in sight.Lamps)
        {
            if (lamp.Glow != Vector3.Zero && !lamp.IsSharp)
                light.Add(lamp.Glow * reach, way, EvenPart, AsidePart);
        }
        AddWalls(ref light, sight);
        return light;
    }

    /// <summary>Adds what its lamps have given more or less since the last frame: see <see cref="BakedLamp.Faded"/>.</summary>
    public static void Fade(ref CarriedLight light, Sight sight)
    {
        foreach (var (lamp, reach, way) in sight.Lamps)
        {
            if (lamp.Faded != Vector3.Zero && !lamp.IsSharp)
                light.Add(lamp.Faded * reach, way, EvenPart, AsidePart);
        }
    }

    private void AddWalls(ref CarriedLight light, Sight sight)
    {
        for (var i = 0; i < around.Length; i++)
        {
            Vector3 seen = sight.Walls[i] switch
            {
                LightTable.SeesSky => table.Sky,
                LightTable.SeesUnknown => table.Ambient * 0.3f,
                var at => table.ThrownFrom(at),
            };
            light.Add(seen / around.Length, around[i], 1, 1.1f);
        }
    }

    /// <summary>Whether no fixed obstacle is between two points, except for the housing of a lamp at the second.</summary>
    public bool Sees(Vector3 from, Vector3 to)
    {
        var way = to - from;
        var distance = way.Length();
        return distance < 0.2f || !obstacles.Rays.IsBlocked(from, way / distance, distance - 0.15f);
    }

    /// <summary>Whether a lamp's light reaches a point of a thing; its own housing is ignored.</summary>
    public bool Shines(Vector3 lamp, Vector3 point, MeshRenderer thing)
    {
        var way = point - lamp;
        var distance = way.Length();
        var free = distance - FixedLamp.Housing - 0.02f;
        way /= distance;
        return free <= 0 || !ObstaclesFor(thing).Rays.IsBlocked(lamp + way * FixedLamp.Housing, way, free, leavesThing: true);
    }

    /// <summary>The distance to the ground below a point, and the ground's normal.</summary>
    public bool FindGround(Vector3 point, float reach, out float distance, out Vector3 normal)
    {
        var found = obstacles.Rays.Trace(point, -Vector3.UnitY, reach, out var hit, leavesThing: true);
        distance = hit.Distance;
        normal = found ? obstacles.Rays.NormalOf(hit) : Vector3.UnitY;
        return found;
    }

    /// <summary>Evenly distributed directions: the corners of a solid with twenty faces.</summary>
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

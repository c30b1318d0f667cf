namespace Velorn.Engine.Rendering.Baking;

/// <summary>Small things that move: each has one light, worked out from what can be seen from its middle.</summary>
internal sealed partial class MovingThings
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
        foreach (var lamp in scene.Lamps)
        {
            // A glowing object isn't lit by itself, nor is what it is mounted in.
            if (!Layers.Contains(lamp.Mask, thing.Object.Layer) || Vector3.DistanceSquared(lamp.Place, point) > lamp.Range * lamp.Range
                || lamp is GlowingSurface && thing.LastBounds.Contains(lamp.Place))
                continue;
            // The object itself may be among the obstacles, so ignore it.
            var reach = lamp.Reach(scene.ObstaclesFor(thing).Rays, point, leavesThing: true, out var way);
            if (reach > 0)
                sight.Lamps.Add((lamp, reach, way));
        }
    }

    private void LookForWalls(MeshRenderer thing, Sight sight)
    {
        var (point, obstacles) = (thing.LastBounds.Centre, scene.ObstaclesFor(thing));
        (sight.Version, sight.Place) = (scene.SightVersion, point);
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

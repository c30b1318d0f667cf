using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// Everything in a world that the baked light depends on, in order. A scene that is loaded again, after a death for
/// instance, has the same fingerprint, and its light need not be worked out a second time.
/// </summary>
internal sealed class BakedThings
{
    private static readonly ConditionalWeakTable<Mesh, object> meshPrints = [];

    public BakedThings(World world)
    {
        // Things that are switched off now may be shown later, and then need their light at once.
        Renderers = [.. world.All<MeshRenderer>(includeInactive: true).Where(one => one.IsFixed && one.Mesh != null)];
        Lights = [.. world.All<Light>(includeInactive: true).Where(one => one.IsFixed)];
        var surroundings = world.Stage.Surroundings;
        Ambient = LightMaths.ToLight(surroundings.Ambient);
        Sky = surroundings.Sky is { } above
            ? (LightMaths.ToLight(above.Colour) + LightMaths.ToLight(above.Emission)) / 2
            : Ambient;
        Fingerprint = FindFingerprint();
    }

    public MeshRenderer[] Renderers { get; }

    public Light[] Lights { get; }

    public Vector3 Ambient { get; }

    public Vector3 Sky { get; }

    public int Fingerprint { get; }

    private int FindFingerprint()
    {
        var print = new HashCode();
        print.Add((Ambient, Sky, Renderers.Length, Lights.Length));
        foreach (var renderer in Renderers)
        {
            print.Add(renderer.Object.WorldMatrix);
            print.Add((int)meshPrints.GetValue(renderer.Mesh!, static mesh => PrintOf(mesh)));
            print.Add((renderer.IsActiveAndEnabled, renderer.CastsShadows, renderer.Object.Layer));
            for (var part = 0; part < renderer.Mesh!.Parts.Count; part++)
            {
                if (renderer.MaterialOf(part) is { } material)
                    print.Add((material.Colour, material.Emission, material.Shading, material.Texture?.AverageLight));
            }
        }
        foreach (var light in Lights)
        {
            print.Add(light.Object.WorldMatrix);
            print.Add((light.Kind, light.Colour, light.Intensity, light.Range, light.SpotAngle, light.Size, light.Shadows));
            print.Add(light.Mask);
        }
        return print.ToHashCode();
    }

    private static object PrintOf(Mesh mesh)
    {
        var print = new HashCode();
        print.Add((mesh.IsMeasured, mesh.LightDetail));
        foreach (var vertex in mesh.Vertices)
        {
            print.Add(vertex.Position);
            print.Add(vertex.Uv);
        }
        foreach (var part in mesh.Parts)
            print.Add(part.Length);
        return print.ToHashCode();
    }
}

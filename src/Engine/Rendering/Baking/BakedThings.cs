using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// Everything that the baked light of a world depends on, in order. A scene that is reloaded, or loaded in a later run of
/// the game, has the same fingerprint and can use the light computed before.
/// </summary>
internal sealed class BakedThings
{
    private static readonly ConditionalWeakTable<Mesh, Print> meshPrints = [];

    public BakedThings(World world)
    {
        // Include disabled objects: when they are shown later, they need their light at once.
        Renderers = [.. world.All<MeshRenderer>(includeInactive: true).Where(one => one.IsFixed && one.Mesh != null)];
        Lights = [.. world.All<Light>(includeInactive: true).Where(one => one.IsFixed)];
        (Ambient, Sky) = LightAround(world.Stage.Surroundings);
        (Fingerprint, Outline) = FindFingerprints();
    }

    public MeshRenderer[] Renderers { get; }

    public Light[] Lights { get; }

    public Vector3 Ambient { get; }

    public Vector3 Sky { get; }

    /// <summary>Sixty-four hexadecimal digits.</summary>
    public string Fingerprint { get; }

    /// <summary>The same without what may also change while the scene is played: places, colours, and what is shown.</summary>
    public string Outline { get; }

    /// <summary>The ambient light and the sky's light.</summary>
    public static (Vector3 Ambient, Vector3 Sky) LightAround(Surroundings surroundings)
    {
        var ambient = LightMaths.ToLight(surroundings.Ambient);
        return (ambient, surroundings switch
        {
            { SkyLight: { } given } => LightMaths.ToLight(given),
            { Sky: { } above } => (LightMaths.ToLight(above.Colour) + LightMaths.ToLight(above.Emission)) / 2,
            _ => ambient,
        });
    }

    /// <summary>Whether two meshes have the same light in the same place.</summary>
    public static bool AreEqual(Mesh one, Mesh other) => one == other || one.Vertices.Count == other.Vertices.Count
        && meshPrints.GetValue(one, static mesh => PrintOf(mesh)).ToString() == meshPrints.GetValue(other, static mesh => PrintOf(mesh)).ToString();

    private (string, string) FindFingerprints()
    {
        var (print, outline) = (new Print(), new Print());
        // Another build of the engine may compute light differently.
        print.Add(typeof(BakedThings).Module.ModuleVersionId);
        print.Add(Ambient);
        print.Add(Sky);
        print.Add(Renderers.Length);
        print.Add(Lights.Length);
        outline.Add(Lights.Length);
        foreach (var renderer in Renderers)
        {
            print.Add(renderer.Object.WorldMatrix);
            var mesh = meshPrints.GetValue(renderer.Mesh!, static mesh => PrintOf(mesh));
            print.Add(mesh);
            outline.Add(mesh);
            print.Add(renderer.IsActiveAndEnabled ? 1 : 0);
            print.Add(renderer.CastsShadows ? 1 : 0);
            print.Add(renderer.Replaces == null ? 0 : 1);
            print.Add(renderer.Object.Layer);
            for (var part = 0; part < renderer.Mesh!.Parts.Count; part++)
            {
                if (renderer.MaterialOf(part) is not { } material)
                    continue;
                print.Add(LightMaths.ToLight(material.Colour));
                print.Add(material.Glow);
                print.Add((int)material.Shading);
                print.Add(material.Texture?.AverageLight ?? Vector3.One);
            }
        }
        foreach (var light in Lights)
        {
            print.Add(light.Object.WorldMatrix);
            print.Add(LightMaths.ToLight(light));
            print.Add(new Vector3(light.Range, light.SpotAngle, light.Size));
            print.Add((int)light.Kind);
            outline.Add((int)light.Kind);
            print.Add((int)light.Shadows);
            print.Add(light.IsSharp ? 1 : 0);
            print.Add(light.Mask);
        }
        return (print.ToString(), outline.ToString());
    }

    private static Print PrintOf(Mesh mesh)
    {
        var print = new Print();
        print.Add(mesh.IsMeasured ? 1 : 0);
        print.Add(mesh.LightDetail);
        foreach (var vertex in mesh.Vertices)
        {
            print.Add(vertex.Position);
            print.Add(new Vector3(vertex.Uv, 0));
        }
        foreach (var part in mesh.Parts)
        {
            print.Add(part.Length);
            print.Add(part);
        }
        return print.Close();
    }

    /// <summary>
    /// Collects numbers for the fingerprint. Fractions are rounded to a quarter of a millimetre, because their last digits can
    /// differ between optimised and unoptimised code.
    /// </summary>
    private sealed class Print
    {
        private const float Steps = 4096;

        private readonly List<int> numbers = [];

        public void Add(int number) => numbers.Add(number);

        public void Add(float number) => numbers.Add(float.IsFinite(number) ? (int)Math.Clamp(MathF.Round(number * Steps), -2e9f, 2e9f) : int.MaxValue);

        public void Add(Vector3 numbers)
        {
            Add(numbers.X);
            Add(numbers.Y);
            Add(numbers.Z);
        }

        public void Add(in Matrix4x4 place)
        {
            Add(new Vector3(place.M11, place.M12, place.M13));
            Add(new Vector3(place.M21, place.M22, place.M23));
            Add(new Vector3(place.M31, place.M32, place.M33));
            Add(place.Translation);
        }

        public void Add(int[] several) => numbers.AddRange(several);

        public void Add(Guid id) => numbers.AddRange(MemoryMarshal.Cast<byte, int>(id.ToByteArray()));

        public void Add(Print other) => numbers.AddRange(other.numbers);

        /// <summary>Replaces the numbers collected so far by their hash.</summary>
        public Print Close()
        {
            var hash = MemoryMarshal.Cast<byte, int>(Hash());
            numbers.Clear();
            numbers.AddRange(hash);
            numbers.TrimExcess();
            return this;
        }

        public override string ToString() => Convert.ToHexString(Hash());

        private byte[] Hash() => SHA256.HashData(MemoryMarshal.AsBytes(CollectionsMarshal.AsSpan(numbers)));
    }
}

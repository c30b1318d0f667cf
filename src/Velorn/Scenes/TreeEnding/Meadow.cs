namespace Velorn.Scenes.TreeEnding;

/// <summary>
/// The grass of the hill: dense, in clumps of their own height, and cut short where the stones stand. It takes its colour from the
/// ground below.
/// </summary>
internal static class Meadow
{
    /// <summary>The side of what grows together, in metres.</summary>
    private const float Patch = 3;

    /// <summary>Where the middle of what is drawn as one is so many metres away, one sees only the few wide blades.</summary>
    private const float Afar = 8.5f;

    /// <summary>Blades along a metre. From afar there is only one of so many, and wider.</summary>
    private const int Dense = 14, Thinned = 5;

    /// <summary>Up to that height it is a lawn.</summary>
    private const float Lawn = 0.15f;

    private const float Repeats = 16;

    /// <summary>Soft tones from one clump to the next, and short grass between the blades.</summary>
    public static readonly Texture Turf = Surfaces.Make("Turf", (u, v) =>
    {
        float tone = TileNoise.Cloud(u, v, 3, 4, 9), dry = Smoothing.SmoothStep(0.02f, 0.5f, TileNoise.Cloud(u, v, 5, 3, 17));
        var blades = TileNoise.Spots(u, v, 130, 60, 3) * 0.5f + TileNoise.Spots(u, v, 70, 150, 5) * 0.5f;
        var shade = 0.76f + 0.2f * tone + 0.14f * blades;
        return new SurfacePoint(new Colour(shade * (0.8f + 0.34f * dry), shade * (0.95f + 0.05f * dry), shade * (0.8f - 0.12f * dry)), 0, 0.2f);
    }, 512).Colour;

    private static readonly Colour green = Palette.Hex("80904A");

    /// <summary>What the blades stand on.</summary>
    public static readonly Material Ground = new("Turf") { Shading = Shading.Turf, Colour = green, Texture = Turf, TextureScale = new(1 / Repeats) };

    private static readonly Material grass = new("Grass") { Shading = Shading.Meadow, Colour = green, Texture = Turf, TextureScale = new(1 / Repeats) };

    /// <summary>For ground that is not the hill's.</summary>
    private static readonly Material farGrass = new("Far grass") { Shading = Shading.Meadow, Colour = Palette.Hex("62703A") };

    public static void Build(SceneObject plants) => Grow(plants, grass, Hill.Top, 20, Hill.Root, HeightAt);

    /// <summary>Lets it grow on any ground, in a square.</summary>
    /// <param name="reach">Half its side.</param>
    /// <param name="root">Where a blade stands, and which way is up from the ground there.</param>
    /// <param name="heightAt">How tall it is; 0 where nothing grows.</param>
    /// <param name="dense">Blades along a metre.</param>
    /// <param name="mingle">So many metres its patches reach into each other. Each has one light, and between lamps one would see where they end.</param>
    /// <param name="pieces">Along a patch's side. Each is drawn as one, if it is in the picture and not behind the ground.</param>
    public static void Grow(SceneObject plants, Material grass, Vector2 middle, float reach, Func<Vector2, (Vector3 Foot, Vector3 Up)> root, Func<Vector2, float> heightAt, int dense = Dense, float mingle = 0, int pieces = 2)
    {
        var corners = new List<Vector2>();
        for (var x = middle.X - reach; x < middle.X + reach; x += Patch)
        {
            for (var z = middle.Y - reach; z < middle.Y + reach; z += Patch)
                corners.Add(new(x, z));
        }
        // There are some hundred thousand blades.
        foreach (var (at, mesh) in corners.AsParallel().AsOrdered().SelectMany(corner => GrowPatch(corner, root, heightAt, dense, mingle, pieces)).ToArray())
        {
            if (mesh.Parts[0].Length > 0)
                plants.Fine("Grass", mesh, [grass], at);
        }
    }

    private static IEnumerable<(Vector3 Middle, Mesh Grass)> GrowPatch(Vector2 corner, Func<Vector2, (Vector3 Foot, Vector3 Up)> root, Func<Vector2, float> heightAt, int dense, float mingle, int pieces)
    {
        var side = (int)(Patch * dense);
        var piece = Patch / pieces;
        var builds = new (Vector3 Middle, MeshBuilder Grass)[pieces * pieces];
        for (var i = 0; i < builds.Length; i++)
            builds[i] = (root(corner + new Vector2(i % pieces + 0.5f, i / pieces + 0.5f) * piece).Foot, new());
        for (var i = 0; i < side * side; i++)
        {
            var seed = (int)(corner.X * 7) * 131 + (int)(corner.Y * 7);
            // Steps of such lengths fill a square evenly, wherever one stops: a small picture has only the first of them.
            var place = new Vector2(i * 0.7548777f % 1, i * 0.5698403f % 1) * Patch;
            var at = corner + place + new Vector2(TileNoise.Hash(i, seed, 1) - 0.5f, TileNoise.Hash(i, seed, 2) - 0.5f) / dense;
            if (mingle > 0)
                at += new Vector2(TileNoise.Hash(i, seed, 8) - 0.5f, TileNoise.Hash(i, seed, 9) - 0.5f) * mingle;
            var height = heightAt(at) * (0.65f + 0.6f * TileNoise.Hash(i, seed, 3));
            if (height < 0.05f)
                continue;
            var (foot, up) = root(at);
            var (middle, build) = builds[(int)(place.X / piece) + (int)(place.Y / piece) * pieces];
            foot -= middle;
            // Neighbours bend much the same way, as they lie in one clump.
            var turn = MathF.Tau * (TileNoise.Cloud(at.X / 32, at.Y / 32, 18, 2, 8) + 0.35f * TileNoise.Hash(i, seed, 4));
            var bend = new Vector2(MathF.Sin(turn), MathF.Cos(turn)) * (height * 0.45f);
            var width = 0.019f + 0.035f * height;
            var number = (int)(16 * TileNoise.Hash(i, seed, 5));
            build.From(Seen.Near);
            // A lawn's are too short to show how they bend.
            if (height < Lawn)
                Blades.AddPlain(build, foot, up, bend, height * 1.1f, width * 1.2f, number);
            else
                Blades.Add(build, foot, up, bend, height, width, number);
            if (height > 0.2f && TileNoise.Hash(i, seed, 7) < 0.03f)
                AddEar(build, foot, up, bend * 0.8f, height * 1.9f, number);
            if (TileNoise.Hash(i, seed, 6) * Thinned < 1)
                Blades.AddPlain(build.From(Seen.Afar, off: (Afar - piece / 2) / 1000), foot, up, bend, height * 1.05f, width * 3.2f, number);
        }
        return builds.Select(one => (one.Middle, one.Grass.Build("Grass", isMeasured: false, spare: 0.5f)));
    }

    /// <summary>A thin stalk that has shot up and carries seeds, which glow against the sun.</summary>
    private static void AddEar(MeshBuilder build, Vector3 foot, Vector3 up, Vector2 bend, float height, int number)
    {
        const float Long = 0.14f, Thick = 0.0055f;
        Blades.Add(build, foot, up, bend, height, 0.008f, number);
        var top = foot + new Vector3(bend.X, height, bend.Y);
        var low = Blades.Corner(build, top - new Vector3(0, Long / 2, 0), up, height, number);
        Blades.Corner(build, top + new Vector3(Thick, -0.01f, Thick), up, height, number);
        Blades.Corner(build, top + new Vector3(bend.X * 0.1f, Long / 2, bend.Y * 0.1f), up, height, number);
        Blades.Corner(build, top - new Vector3(Thick, 0.01f, Thick), up, height, number);
        build.Quad(low, low + 1, low + 2, low + 3);
    }

    /// <summary>On a slope, for a view from a window: it falls along the x axis. Long pale blades stand out from a darker sward.</summary>
    public static void OnBank(SceneObject parent, Vector3 at, Vector2 size, float fall, Func<Vector2, float> height)
    {
        // One in so many is long.
        const int Long = 7;
        MeshBuilder low = new(), high = new();
        var count = (int)(size.X * size.Y * 130);
        for (var i = 0; i < count; i++)
        {
            var place = new Vector2(TileNoise.Hash(i, 1, 51), TileNoise.Hash(i, 2, 51) - 0.5f) * size;
            var isLong = i % Long == 0;
            var tall = height(place) * (0.5f + 0.6f * TileNoise.Hash(i, 3, 51)) * (isLong ? 1.7f : 0.8f);
            var turn = MathF.Tau * (TileNoise.Cloud(place.X / 8, place.Y / 8, 7, 2, 52) + 0.4f * TileNoise.Hash(i, 4, 51));
            var bend = new Vector2(MathF.Sin(turn), MathF.Cos(turn)) * tall * 0.45f;
            Blades.Add(isLong ? high : low, new(place.X, -fall * place.X, place.Y), Vector3.UnitY, bend, tall, 0.014f + 0.05f * tall, i % 16);
        }
        parent.Fine("Sward", low.Build("Sward", isMeasured: false), [grass], at);
        parent.Fine("Grass", high.Build("Grass", isMeasured: false), [farGrass], at);
    }

    /// <summary>All of the hill's in one, for a view from afar.</summary>
    public static void Distant(SceneObject model, Vector3 at)
    {
        var build = new MeshBuilder();
        for (var i = 0; i < 5200; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * TileNoise.Hash(i, 1, 53));
            var place = Hill.Top + new Vector2(sin, cos) * (18 * MathF.Sqrt(TileNoise.Hash(i, 2, 53)));
            var (foot, up) = Hill.Root(place);
            if (HeightAt(place) is > 0.05f and var height)
                Blades.AddPlain(build, foot, up, new Vector2(cos, sin) * height * 0.4f, height * 1.3f, 0.14f, i % 16);
        }
        model.Fine("Grass", build.Build("Grass", isMeasured: false), [farGrass], at);
    }

    /// <summary>How tall it stands at a place; 0 where nothing grows.</summary>
    public static float HeightAt(Vector2 at)
    {
        var ground = Hill.Root(at).Foot.Y;
        var toPond = Vector2.Distance(at, Hill.Pond) - Hill.PondRadius;
        var clump = 0.24f + 0.2f * TileNoise.Cloud(at.X / 32, at.Y / 32, 14, 2, 5) + 0.14f * TileNoise.Cloud(at.X / 32, at.Y / 32, 5, 2, 6);
        // Short where one stands and listens.
        var wild = 0.42f + 0.58f * Smoothing.SmoothStep(3.4f, 7, Vector2.Distance(at, Hill.Top));
        return MathF.Max(clump, 0.1f) * wild * Smoothing.SmoothStep(0.2f, 0.5f, ground) * Smoothing.SmoothStep(0.05f, 0.5f, toPond);
    }
}

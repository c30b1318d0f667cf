namespace Velorn.Templates;

/// <summary>Cubes, and the fields that keep them in their room.</summary>
public static class Cubes
{
    /// <summary>The length of an edge, in metres.</summary>
    public const float Edge = 0.8f;

    private const float SlitWidth = 0.036f, SlitLength = 0.3f, SlitGap = 0.1f;

    private static readonly Colour heldColour = Palette.Hex("6FE3F2"), wrongColour = Palette.Hex("FF5434"), paleColour = Palette.Hex("9FB0B4");

    private static readonly Mesh body = Body();
    private static readonly Mesh ghost = Ghost();
    private static readonly Lazy<Material> faded = new(() => new Material("Cube's ghost") { Shading = Shading.Decal, Colour = Palette.Hex("1E9DB4"), Texture = Pane, IsTwoSided = true });
    private static readonly AudioClip take = Sound("CubeTake");
    private static readonly AudioClip[] hits = [Sound("CubeHit1"), Sound("CubeHit2"), Sound("CubeHit3")];

    /// <summary>
    /// A cube on the floor. When lost, it respawns there or at its last plate; at the
    /// latest when it is below the given height.
    /// </summary>
    public static BlocScript Build(SceneObject parent, Vector3 at, float yaw = 0, float lostBelow = 6)
    {
        var cube = parent.Group("Cube", at + new Vector3(0, Edge / 2, 0), yaw);
        var whole = Look(cube);
        // A material of its own, because its colour shows where this one can be put down.
        var clear = new Material("Held cube") { Shading = Shading.Decal, Texture = Pane, IsTwoSided = true };
        var held = cube.Moving("Held", ghost, [clear]);
        held.Get<MeshRenderer>()!.CastsShadows = false;
        held.SetActive(false);
        var light = cube.Shine(default, Palette.CyanLight, 0.5f, 2.6f, 0.4f);
        light.IsFixed = false;
        // Aiming near it is enough to pick it up.
        var near = cube.Group("Near");
        near.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (new Vector3(Edge + 0.4f), true));
        return Carried(cube, new Vector3(Edge), 25, lostBelow, made =>
        {
            (made.m_defaultObject, made.m_transparentObject, made.transparentMaterial) = (whole, held, clear);
            (made.defaultTransparentColor, made.redTransparentColor) = (heldColour, wrongColour);
            made.moreDisableWhenInHands = [near];
            (made.m_light, made.normalLightColor, made.invalidLightColor) = (light, Palette.CyanLight, Palette.VermilionLight);
        });
    }

    /// <summary>The ghost of a cube that is not there any more.</summary>
    internal static SceneObject Gone(SceneObject parent)
    {
        var gone = parent.Moving("Ghost", ghost, [faded.Value]);
        gone.Get<MeshRenderer>()!.CastsShadows = false;
        return gone;
    }

    /// <summary>Only its mesh.</summary>
    internal static SceneObject Look(SceneObject parent) => parent.Moving("Mesh", body, [Palette.Bone, Palette.Casing, Palette.Brass, Palette.Cyan]);

    /// <summary>Makes a thing one that can be picked up, carried and put down.</summary>
    internal static BlocScript Carried(SceneObject thing, Vector3 size, float mass, float lostBelow, Action<BlocScript> setup)
    {
        thing.Tag = "Bloc";
        foreach (var name in (ReadOnlySpan<string>)["Audio", "Audio2"])
            thing.Group(name).Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 20));
        var shape = thing.Add<BoxCollider>(box => box.Size = size);
        var weight = thing.Add<RigidBody>(made => (made.Mass, made.AngularDrag) = (mass, 2));
        thing.Add<MovingPlatformProxy>(link => link.dynamicProxy = true);
        return thing.Add<BlocScript>(made =>
        {
            (made.m_rigidbody, made.m_boxCollider) = (weight, shape);
            (made.cubePickupSound, made.m_collisionSounds) = (take, hits);
            made.respawnHeight = thing.Position.Y - lostBelow;
            setup(made);
        });
    }

    /// <summary>The Pandora box: a smaller, darker cube.</summary>
    public static BlocScript Pandora(SceneObject parent, Vector3 at, float yaw = 0)
    {
        const float Size = 0.6f;
        var box = Build(parent, at, yaw);
        (box.Object.Name, box.isPandora) = ("PandorasBox", true);
        box.Object.LocalScale = new Vector3(Size);
        box.Object.LocalPosition = at + new Vector3(0, Size * Edge / 2, 0);
        box.m_defaultObject!.Get<MeshRenderer>()!.Materials = [Palette.Casing, Palette.WornBrass, Palette.WornBrass, Palette.CoolLamp];
        return box;
    }

    /// <summary>
    /// Where it can't be put down, a carried cube turns red. Before other red things it would hide them: there it is pale instead.
    /// </summary>
    public static void IsPaleIfWrong(this BlocScript cube, bool isPale)
    {
        cube.redTransparentColor = isPale ? paleColour : wrongColour;
        cube.invalidLightColor = isPale ? Palette.SkyLight : Palette.VermilionLight;
    }

    /// <summary>
    /// Makes it flee from the player along the world's x axis while visible. Red while it is watched, white while it is
    /// not, green when it can be reached.
    /// </summary>
    public static AvoidPlayer Flees(this BlocScript box)
    {
        var light = box.Object.Shine(new Vector3(0, 0.9f, 0), Colour.White, 2.2f, 5, 0.3f);
        (light.IsFixed, light.IsRestless) = (false, true);
        // Hanging above it, it would light only its upper side, and that glaringly.
        box.m_defaultObject!.Layer = GameLayers.LightGroup1;
        light.Mask = ~(1 << GameLayers.LightGroup1);
        var flight = box.Object.Add<AvoidPlayer>(made => (made.blocScriptToUse, made.m_light) = (box, light));
        box.m_avoidPlayer = flight;
        // Low and small: whoever turns round to it looks over it, and is offered it all the same.
        box.Object.FindChild("Near")!.Get<BoxCollider>()!.Size = new(2.6f);
        return flight;
    }

    /// <summary>
    /// A field across a doorway that only people can pass; cubes respawn. Its
    /// middle is on the floor, and the way leads along its z axis.
    /// </summary>
    public static SceneObject Veil(SceneObject parent, Vector3 at, float yaw = 0, float width = Doorway.Width - 0.28f, float height = Doorway.Height - 0.14f)
    {
        // Cubes recognise it by these names.
        var veil = parent.Group("KillZones", at, yaw);
        veil.Trigger(KillZones.VeilName, "Untagged", new(-width / 2, 0, -0.12f), new(width / 2, height, 0.12f));
        veil.Fine("Field", Shapes.Panel(width, height), [field], new Vector3(0, height / 2, 0));
        // Whole beside the door's frame: half inside it, they would be dashed from afar.
        const float Thin = 0.025f;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            veil.Fine("Edge", Shapes.Box(Thin, height, 0.05f), [Palette.Cyan], new Vector3(side * (width - Thin) / 2, height / 2, 0));
        veil.Fine("Sill", Shapes.Box(width, 0.012f, 0.05f), [Palette.Cyan], new Vector3(0, 0.02f, 0));
        veil.Shine(new Vector3(0, height / 2, 0), Palette.CyanLight, 0.3f, 3, 0.6f);
        return veil;
    }

    private static readonly Material field = new("Veil")
    {
        Shading = Shading.Glow,
        Colour = Palette.CyanLight * 0.5f,
        IsTwoSided = true,
        // Fine threads, denser towards the floor.
        Texture = Surfaces.Make("Veil", (u, v) =>
        {
            var threads = 0.5f + 0.5f * MathF.Cos(u * MathF.Tau * 24);
            return new SurfacePoint(0.1f + 0.22f * threads * threads + 0.25f * TileNoise.Cloud(u, v, 3, 5, 8), 0, 1);
        }).Colour,
    };

    /// <summary>Clear in the middle of each face, bright along its edges.</summary>
    private static Texture Pane => pane.Value;

    private static readonly Lazy<Texture> pane = new(() => Surfaces.Make("Held cube", (u, v) =>
    {
        var toEdge = MathF.Min(MathF.Min(u, 1 - u), MathF.Min(v, 1 - v));
        var line = 1 - Smoothing.SmoothStep(0.02f, 0.035f, toEdge);
        float x = MathF.Abs(u - 0.5f) * Edge, y = MathF.Abs(v - 0.5f) * Edge;
        var isSlit = y < SlitLength / 2 && MathF.Min(x, MathF.Abs(x - SlitGap)) < SlitWidth / 2;
        return new SurfacePoint(1, 0, MathF.Max(isSlit ? 0.4f : 0.08f, 0.85f * line));
    }).Colour);

    /// <summary>Panels in a frame with brass corners, and on each face the three slits that every cell here has.</summary>
    private static Mesh Body()
    {
        const float Beam = 0.07f, Corner = 0.12f;
        var build = new MeshBuilder().Add(Shapes.BevelledBox(new Vector3(Edge - 0.05f), 0.01f), default);
        build.NextPart();
        var reach = (Edge - Beam) / 2 - 0.008f;
        foreach (var (a, b) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
        {
            build.Add(Shapes.BevelledBox(Edge - 0.1f, Beam, Beam, 0.012f), new Vector3(0, a, b) * reach);
            build.Add(Shapes.BevelledBox(Beam, Edge - 0.1f, Beam, 0.012f), new Vector3(a, 0, b) * reach);
            build.Add(Shapes.BevelledBox(Beam, Beam, Edge - 0.1f, 0.012f), new Vector3(a, b, 0) * reach);
        }
        build.NextPart();
        foreach (var x in (ReadOnlySpan<int>)[-1, 1])
            foreach (var y in (ReadOnlySpan<int>)[-1, 1])
                foreach (var z in (ReadOnlySpan<int>)[-1, 1])
                    build.Add(Shapes.BevelledBox(new Vector3(Corner), 0.022f), new Vector3(x, y, z) * ((Edge - Corner) / 2));
        build.NextPart();
        foreach (var face in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ])
        {
            var turn = Angles.FromTo(Vector3.UnitZ, face);
            for (var slit = -1; slit <= 1; slit++)
                build.Add(Shapes.Box(SlitWidth, SlitLength, 0.02f), Vector3.Transform(new Vector3(slit * SlitGap, 0, Edge / 2 - 0.026f), turn), turn);
        }
        return build.Build("Cube", isMeasured: false);
    }

    /// <summary>The whole texture on each face.</summary>
    private static Mesh Ghost()
    {
        var box = Shapes.Box(new Vector3(Edge * 0.98f));
        var corners = box.Vertices.Select(corner => corner with { Uv = corner.Uv / (Edge * 0.98f) });
        return new Mesh("Held cube", [.. corners], [.. box.Parts]);
    }

    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/Devices/{name}.ogg");
}

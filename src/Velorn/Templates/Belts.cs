namespace Velorn.Templates;

/// <summary>Conveyor belts. Their marks move in the direction of transport.</summary>
public static class Belts
{
    private const float Housing = 0.45f, Side = 0.12f;

    /// <summary>Its ends often lie in the same plane as a pit's wall, and would flicker through it.</summary>
    private const float Behind = 0.01f;

    /// <summary>How wide the strip with the arrowheads is.</summary>
    private const float Mark = 0.55f;

    /// <summary>A belt between two places on its surface. The speed is in metres a second.</summary>
    public static MovePlayer Build(SceneObject parent, Vector3 from, Vector3 to, float width, float speed)
    {
        var way = to - from;
        var length = way.Length();
        var belt = new SceneObject("Belt", parent) { LocalPosition = (from + to) / 2, LocalRotation = Angles.Look(way), Tag = "MovePlayer" };
        belt.Add<BoxCollider>(box => (box.Centre, box.Size) = (new Vector3(0, -0.15f, 0), new Vector3(width + 2 * Side, 0.3f, length)));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Static parts can't be used here: everything belongs to the moving belt.
            var at = side * (width + Side) / 2;
            belt.Detail("Side", Shapes.BevelledBox(Side, 0.4f, length - 2 * Behind, 0.02f), Palette.Casing, new Vector3(at, -0.16f, 0));
            belt.Detail("Line", Shapes.Box(0.03f, 0.02f, length - 0.1f), Palette.Amber, new Vector3(at, 0.042f, 0));
            belt.Detail("Housing", Shapes.BevelledBox(width, 0.05f, Housing, 0.015f), Palette.Brass, new Vector3(0, 0.005f, side * (length - Housing) / 2));
        }
        belt.Detail("Bed", Shapes.Box(width, 0.28f, length - 2 * Behind), Palette.Dark, new Vector3(0, -0.17f, 0));

        // The animation repeats after one plate's length. The housings hide the row's ends, as no plate is longer than they are.
        var plates = new SceneObject("Plates", belt);
        var count = (int)MathF.Ceiling(length / Housing) - 1;
        var pitch = length / (count + 1);
        var mesh = Plate(width, pitch);
        for (var i = 0; i < count; i++)
            plates.Moving("Plate", mesh, [slat, marked], new Vector3(0, -0.015f, (i - count / 2f) * pitch));
        plates.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Run", loops: true)
            .Move("", AnimationClip.Curves(Curve.Linear, (0, Vector3.Zero), (pitch / speed, new Vector3(0, 0, pitch)))));
        belt.Hum("Devices/Belt", default, 14, 0.6f, 3);
        return belt.Add<MovePlayer>(made => made.moveSpeed = belt.Forward * speed);
    }

    /// <summary>A plate with an arrowhead. Both that and the joints are painted on, so that they fade from afar instead of breaking into dots.</summary>
    private static Mesh Plate(float width, float pitch)
    {
        var build = new MeshBuilder();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Strip(side * (width + Mark) / 4, (width - Mark) / 2);
        // Light is looked for from its middle, which must lie below its face.
        build.Rectangle(new(-width / 2, -0.015f, -pitch / 2), new(width, 0, 0), new(0, 0, pitch));
        build.NextPart();
        Strip(0, Mark);
        return build.Build("Belt plate", isMeasured: false);

        void Strip(float middle, float wide)
        {
            int Corner(int x, int z) => build.Vertex(new(middle + x * wide / 2, 0.015f, z * pitch / 2), Vector3.UnitY, new(0.5f + (middle + x * wide / 2) / Mark, 0.5f + z / 2f));
            build.Quad(Corner(-1, 1), Corner(1, 1), Corner(1, -1), Corner(-1, -1));
        }
    }

    private static readonly Material slat = Painted(false);

    private static readonly Material marked = Marked();

    private static Material Marked()
    {
        var made = Painted(true);
        made.Emission = Palette.Amber.Emission;
        made.EmissionMap = Surfaces.Make("Arrowhead", (u, v) => new SurfacePoint(Arrowhead(u, v), 0, 1)).Colour;
        return made;
    }

    private static Material Painted(bool isMarked) => Surfaces.Make(isMarked ? "Marked slat" : "Slat", (u, v) =>
    {
        var joint = Smoothing.SmoothStep(0.045f, 0.025f, MathF.Min(v, 1 - v));
        var wave = TileNoise.Cloud(u, v, 5, 3, 21);
        // What glows is dark itself, or it would be pale.
        var dark = MathF.Max(0.8f * joint, isMarked ? 0.9f * Arrowhead(u, v) : 0);
        return new SurfacePoint((0.95f + wave * 0.06f) * (1 - dark), wave * 0.0006f - joint * 0.01f, 0.84f - 0.5f * joint);
    }).Dress(Palette.Deck.Copy());

    /// <summary>1 on it, 0 beside it.</summary>
    private static float Arrowhead(float u, float v)
    {
        var aside = MathF.Abs(u - 0.5f);
        return Smoothing.SmoothStep(0.115f, 0.1f, MathF.Abs(v + aside - 0.69f)) * Smoothing.SmoothStep(0.36f, 0.35f, aside);
    }
}

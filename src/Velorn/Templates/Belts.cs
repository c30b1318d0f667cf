namespace Velorn.Templates;

/// <summary>Conveyor belts. Their marks move in the direction of transport.</summary>
public static class Belts
{
    private const float Housing = 0.45f, Side = 0.12f;

    /// <summary>Its ends often lie in the same plane as a pit's wall, and would flicker through it.</summary>
    private const float Behind = 0.01f;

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
            plates.Moving("Plate", mesh, [Palette.Deck, Palette.SoftAmber], new Vector3(0, -0.015f, (i - count / 2f) * pitch));
        plates.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Run", loops: true)
            .Move("", AnimationClip.Curves(Curve.Linear, (0, Vector3.Zero), (pitch / speed, new Vector3(0, 0, pitch)))));
        belt.Hum("Devices/Belt", default, 14, 0.6f, 3);
        return belt.Add<MovePlayer>(made => made.moveSpeed = belt.Forward * speed);
    }

    /// <summary>A plate with an arrowhead.</summary>
    private static Mesh Plate(float width, float pitch)
    {
        var build = new MeshBuilder();
        build.Add(Shapes.BevelledBox(width - 0.04f, 0.03f, pitch - 0.03f, 0.01f), default);
        build.NextPart();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Add(Shapes.Box(0.03f, 0.008f, 0.2f), new Vector3(side * 0.06f, 0.014f, 0), Angles.FromEuler(0, side * -45, 0));
        return build.Build("Belt plate", isMeasured: false);
    }
}

namespace Velorn.Templates;

/// <summary>A hidden figure that unlocks the Christmas level.</summary>
public static class Santas
{
    private static readonly Material coat = new("Red coat") { Colour = Palette.Hex("A82A20"), Smoothness = 0.15f };
    private static readonly Material fur = new("White fur") { Colour = Palette.Hex("E8E4DA"), Smoothness = 0.05f };
    private static readonly Material skin = new("Wooden face") { Colour = Palette.Hex("C99468"), Smoothness = 0.35f };

    /// <summary>He looks along his z axis.</summary>
    public static SecretSanta Build(SceneObject parent, Vector3 at, float yaw)
    {
        var santa = new SceneObject("Santa", parent) { LocalPosition = at, LocalAngles = new Vector3(0, yaw, 0), Tag = "SecretSanta", Layer = Layers.IgnoreRaycast };
        santa.Add<BoxCollider>(reach => (reach.Centre, reach.Size, reach.IsTrigger) = (new(0, 0.6f, 0), new(0.9f, 1.2f, 0.9f), true));
        santa.Moving("Figure", Figure(), [coat, fur, skin, Palette.Dark]);
        santa.Shine(new(0, 0.5f, 0.5f), Palette.AmberLight, 0.5f, 1.8f, 0.1f).IsFixed = false;
        return santa.Add<SecretSanta>();
    }

    private static Mesh Figure()
    {
        var build = new MeshBuilder();
        build.Add(Forms.Turned("Coat", 24, new(0.001f, 0.34f), new(0.09f, 0.32f), new(0.15f, 0.2f), new(0.17f, 0.09f), new(0.14f, 0)), default);
        // The cap's end hangs over.
        build.Add(Forms.Turned("Cap", 20, new(0.001f, 0.17f), new(0.05f, 0.1f), new(0.095f, 0)), new Vector3(0, 0.49f, 0), Angles.FromEuler(-10, 0, 16));
        build.NextPart();
        build.Add(Forms.Turned("Hem", 24, new(0.14f, 0.05f), new(0.185f, 0.04f), new(0.185f, 0.01f), new(0.14f, 0)), default);
        build.Add(Forms.Turned("Brim", 20, new(0.08f, 0.04f), new(0.115f, 0.03f), new(0.115f, 0.005f), new(0.08f, 0)), new Vector3(0, 0.475f, 0), Angles.FromEuler(-10, 0, 10));
        build.Add(Shapes.Sphere(0.032f, 12), new Vector3(-0.065f, 0.65f, -0.03f));
        build.Add(Forms.Turned("Beard", 16, new(0.06f, 0.08f), new(0.075f, 0.03f), new(0.001f, -0.09f)), new Vector3(0, 0.38f, 0.05f), Angles.FromEuler(-14, 0, 0));
        build.NextPart().Add(Shapes.Sphere(0.09f, 20), new Vector3(0, 0.41f, 0.01f));
        build.Add(Shapes.Sphere(0.02f, 10), new Vector3(0, 0.425f, 0.105f));
        build.NextPart();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Add(Shapes.Sphere(0.011f, 8), new Vector3(side * 0.035f, 0.45f, 0.088f));
        return build.Build("Santa");
    }
}

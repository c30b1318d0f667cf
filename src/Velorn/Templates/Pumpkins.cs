namespace Velorn.Templates;

/// <summary>Small lanterns that somebody cut and forgot in a corner. Whoever comes near has found them.</summary>
public static class Pumpkins
{
    private static readonly Material rind = new("Pumpkin rind") { Colour = Palette.Hex("C25A1C"), Smoothness = 0.45f };

    /// <summary>It looks along its z axis.</summary>
    public static SecretPumpkin Build(SceneObject parent, Vector3 at, float yaw)
    {
        var pumpkin = new SceneObject("Pumpkin", parent) { LocalPosition = at, LocalAngles = new Vector3(0, yaw, 0), Tag = "SecretPumpkin", Layer = Layers.IgnoreRaycast };
        pumpkin.Add<BoxCollider>(reach => (reach.Centre, reach.Size, reach.IsTrigger) = (new(0, 0.6f, 0), new(0.8f, 1.2f, 0.8f), true));
        pumpkin.Moving("Rind", Rind(), [rind, Palette.Leaf, Palette.Amber]);
        pumpkin.Shine(new(0, 0.2f, 0.3f), Palette.AmberLight, 0.5f, 1.8f, 0.1f).IsFixed = false;
        return pumpkin.Add<SecretPumpkin>();
    }

    private static Mesh Rind()
    {
        const int Ribs = 9;
        const float Middle = 0.09f, Rib = 0.095f, Front = Middle + Rib;
        var build = new MeshBuilder();
        var rib = Forms.Turned("Pumpkin rib", 14, new(0.005f, 0.24f), new(0.055f, 0.23f), new(0.088f, 0.18f), new(Rib, 0.12f), new(0.085f, 0.05f), new(0.05f, 0.01f), new(0.005f, 0));
        for (var i = 0; i < Ribs; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / Ribs);
            build.Add(rib, new Vector3(sin, 0, cos) * Middle);
        }
        build.NextPart();
        build.Add(Shapes.Cylinder(0.02f, 0.1f, 8), new Vector3(0.01f, 0.27f, 0), Angles.FromEuler(0, 0, -14));
        // Two eyes and a crooked mouth.
        build.NextPart();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            build.Add(Shapes.Box(0.035f, 0.035f, 0.03f), new Vector3(side * 0.06f, 0.155f, Front - 0.022f), Angles.FromEuler(0, side * 18, 45));
            build.Add(Shapes.Box(0.075f, 0.018f, 0.03f), new Vector3(side * 0.035f, 0.08f, Front - 0.016f), Angles.FromEuler(0, side * 12, side * 18));
        }
        return build.Build("Pumpkin");
    }
}

namespace Velorn.Scenes.Level3;

/// <summary>Somebody in a blanket from the cells, so far away that a face is only a pale spot. Bends over an eyepiece, and now and then stands up and waves.</summary>
internal static class Somebody
{
    private const string Upper = "Upper";

    private const float Hip = 0.85f, Bent = 24;

    private static readonly Material skin = new("Skin") { Colour = Palette.Hex("D9A988"), Smoothness = 0.2f };

    /// <param name="feet">The way to look is along the z axis.</param>
    public static SceneObject Build(SceneObject parent, Vector3 feet, bool hasWings)
    {
        var body = parent.Group("Somebody", feet);
        body.Moving("Legs", Forms.TurnedCurve("Lower blanket", 20, new(0.16f, Hip + 0.06f), new(0.2f, 0.6f), new(0.23f, 0.3f), new(0.27f, 0.02f)), Palette.Blanket);
        var upper = body.Group(Upper, new(0, Hip, 0));
        upper.LocalAngles = new(Bent, 0, 0);
        upper.Moving("Back", Forms.TurnedCurve("Upper blanket", 20, new(0.001f, 0.64f), new(0.07f, 0.62f), new(0.17f, 0.54f), new(0.2f, 0.36f), new(0.18f, 0.12f), new(0.17f, -0.04f)), Palette.Blanket);
        upper.Moving("Head", Shapes.Sphere(0.105f, 16), skin, new(0, 0.74f, 0.02f));
        upper.Moving("Hair", Shapes.Sphere(0.118f, 16), Natural.DarkWood, new(0, 0.765f, -0.03f));
        if (hasWings)
            JetPacks.Figure(upper, new(0, -0.24f, -0.36f), 0);
        foreach (var (name, side) in (ReadOnlySpan<(string, int)>)[("Left arm", -1), ("Right arm", 1)])
        {
            var arm = upper.Group(name, new(side * 0.17f, 0.5f, 0));
            arm.LocalAngles = new(-70, 0, 0);
            arm.Moving("Sleeve", Forms.Tube(0.05f, default, new(0, -0.3f, 0), new(0, -0.52f, 0)), Palette.Blanket);
            arm.Moving("Hand", Shapes.Sphere(0.055f, 12), skin, new(0, -0.57f, 0));
        }
        Vector3 bent = new(Bent, 0, 0), down = new(-70, 0, 0), left = new(0, 0, 150), right = new(0, 0, 190);
        // From the start each time, and again for who has looked elsewhere.
        body.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Wave", 9, loops: true)
            .Turn(Upper, AnimationClip.Curves(Curve.Eased, (0, bent), (1.5f, bent), (2.2f, default), (5.7f, default), (6.5f, bent)))
            .Turn(Upper + "/Right arm", AnimationClip.Curves(Curve.Eased, (0, down), (1.9f, down), (2.5f, left), (2.85f, right), (3.2f, left), (3.55f, right), (3.9f, left), (4.25f, right), (4.6f, left), (5.3f, down))));
        return upper;
    }
}

namespace Velorn.Scenes.Level1;

/// <summary>A narrow bridge high over the well, and a round terrace close to the lodestar.</summary>
internal static class Bridge
{
    private const float Height = 5.2f, Terrace = 3.8f;
    private static readonly Vector3 middle = new(0, Height, 73);

    public static void Build(SceneObject level)
    {
        var way = level.Group("Bridge");
        Doorway.Build(way, new(-14.3f, Height, 69.5f), 90, 0.6f);
        way.Block("Deck", new(-14, Height - 0.3f, 68.3f), new(1.2f, Height, 70.7f), Palette.PaleFloor, 0.04f);
        Walkways.Railing(way, new(1.1f, Height, 68.4f), new(-14, Height, 68.4f));
        Walkways.Railing(way, new(-14, Height, 70.6f), new(-2.9f, Height, 70.6f));
        way.Solid("Terrace", Forms.Disc(Terrace, 0.4f, 48), [Palette.PaleFloor], middle + new Vector3(0, 0.01f, 0));
        way.Detail("Rim", Forms.Ring(Terrace - 0.02f, Terrace + 0.05f, 0.08f), Palette.Brass, middle - new Vector3(0, 0.1f, 0));
        way.Detail("Line", Forms.Ring(Terrace - 0.9f, Terrace - 0.86f, 0.02f), Palette.Amber, middle + new Vector3(0, 0.012f, 0));
        BuildRail(way);
        way.Checkpoint("Room4", new(-1, 5.2f, 71), new(1, 7.2f, 74));
        for (var x = -12f; x < 0; x += 3)
            Lamps.Marker(way, new(x, Height, 68.6f));
        foreach (var x in (ReadOnlySpan<float>)[-10.5f, -4.5f])
            way.Fine("Rod", Shapes.Cylinder(0.05f, Well.Top - Height, 8), [Palette.WornBrass], new(x, (Well.Top + Height) / 2, 68.2f));
    }

    /// <summary>Around the terrace, open where the bridge meets it.</summary>
    private static void BuildRail(SceneObject way)
    {
        const int Pieces = 20;
        Vector3 At(int i)
        {
            // From the bridge's inner corner clockwise round to its outer one.
            var (sin, cos) = MathF.SinCos((-125 + i * 262f / Pieces) * Angles.ToRadians);
            return middle + new Vector3(sin, 0, cos) * (Terrace - 0.1f);
        }
        for (var i = 0; i < Pieces; i++)
            Walkways.Railing(way, At(i), At(i + 1));
    }
}

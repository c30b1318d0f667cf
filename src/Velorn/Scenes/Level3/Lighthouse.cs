namespace Velorn.Scenes.Level3;

/// <summary>
/// The lighthouse, the chapter's destination. It is only seen from afar, so it consists of few parts, nearly all without baked
/// light or shadows.
/// </summary>
internal static class Lighthouse
{
    /// <summary>The tower's radius at its foot. The last hall lies inside, behind the painted sky.</summary>
    public const float Radius = 16;

    private const float Gallery = 92, Lantern = 104;

    /// <summary>Returns its lamp, which goes out at the end.</summary>
    /// <param name="at">The middle of its foot.</param>
    public static SceneObject Build(SceneObject level, Vector3 at)
    {
        var tower = level.Group("Lighthouse", at);
        // Dark stripes, so that the tower is visible against pale clouds.
        Vector2[] outline = [new(Radius, 16), new(12, 18), new(8.4f, 36), new(7.3f, 50), new(6.2f, 64), new(5.7f, 78), new(5.2f, Gallery)];
        for (var i = 0; i + 1 < outline.Length; i++)
            tower.Fine("Tower", Forms.Turned("Tower", 40, outline[i + 1], outline[i]), [i is 2 or 4 ? stripe : Skyline.Chalk]);
        tower.Fine("Drum", Forms.Turned("Drum", 48, new(Radius, 16), new(Radius, Dynamos.High + 0.6f)), [Skyline.Chalk]);
        // With light of its own for each place: the lamps in the hall behind it would make it shine in the night.
        tower.Detail("Back", Back(), Skyline.Chalk).Finely(0.3f).Get<MeshRenderer>()!.CastsShadows = false;
        foreach (var (y, radius, high) in (ReadOnlySpan<(float, float, float)>)[(16, Radius + 0.5f, 0.7f), (36, 8.8f, 0.6f), (64, 6.6f, 0.6f), (Gallery, 7.4f, 0.9f)])
            tower.Fine("Band", Forms.Ring(radius - 2.4f, radius, high, 48), [Palette.WornBrass], new(0, y, 0));
        // Windows wind up around it and show how high it is.
        var slits = new MeshBuilder();
        for (var i = 0; i < 22; i++)
        {
            var y = 22 + i * 3.1f;
            var radius = y < 36 ? float.Lerp(12, 8.4f, (y - 18) / 18) : y < 64 ? float.Lerp(8.4f, 6.2f, (y - 36) / 28) : float.Lerp(6.2f, 5.2f, (y - 64) / 28);
            var turn = Angles.FromEuler(0, 180 + (i - 11) * 17, 0);
            slits.Add(Shapes.Box(0.7f, 1.9f, 0.3f), Vector3.Transform(new Vector3(0, y, radius), turn), turn);
        }
        tower.Fine("Windows", slits.Build("Tower windows", isMeasured: false), [Palette.Dark]);

        var posts = new MeshBuilder();
        for (var i = 0; i < 12; i++)
        {
            var turn = Angles.FromEuler(0, i * 30, 0);
            posts.Add(Shapes.Box(0.3f, Lantern - Gallery, 0.3f), Vector3.Transform(new Vector3(0, (Gallery + Lantern) / 2, 4.2f), turn), turn);
        }
        tower.Fine("Cage", posts.Build("Lantern cage", isMeasured: false), [Palette.Casing]);
        tower.Fine("Roof", Forms.Turned("Lantern roof", 32, new(0.05f, Lantern + 6.5f), new(1.2f, Lantern + 3.6f), new(5, Lantern), new(0.05f, Lantern - 0.1f)), [Skyline.Copper]);
        tower.Fine("Spire", Shapes.Cylinder(0.14f, 7, 8), [Palette.Brass], new(0, Lantern + 9, 0));
        var lamp = tower.Group("Lamp", new(0, (Gallery + Lantern) / 2, 0));
        // So few triangles that it is still drawn on the horizon.
        lamp.Fine("Fire", Shapes.Sphere(3.3f, 16), [Palette.Amber]);
        lamp.Add<LensFlare>(flare => (flare.Colour, flare.Brightness, flare.Radius) = (Palette.AmberLight, 1.2f, 3.3f));
        return lamp;
    }

    private static readonly Material stripe = new("Lighthouse stripe") { Colour = Palette.Hex("1F4A55"), Smoothness = 0.2f };

    /// <summary>The lower part is only built outside the hall.</summary>
    private static Mesh Back()
    {
        const int Columns = 20;
        const float Widest = 130 * Angles.ToRadians, Top = Dynamos.High + 0.6f;
        var build = new MeshBuilder();
        for (var i = -Columns; i <= Columns; i++)
        {
            var turn = -Widest * i / Columns;
            var (sin, cos) = MathF.SinCos(turn);
            var at = build.Vertex(new(sin * Radius, Top, cos * Radius), new(sin, 0, cos), new(-turn * Radius, 0));
            build.Vertex(new(sin * Radius, Skyline.Foot, cos * Radius), new(sin, 0, cos), new(-turn * Radius, Top - Skyline.Foot));
            if (i > -Columns)
                build.Quad(at - 2, at, at + 1, at - 1);
        }
        return build.Build("Tower's back");
    }
}

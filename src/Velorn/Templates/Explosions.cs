/*
 * Assembles an explosion as an inactive object tree: three one-shot particle bursts, a light that
 * fades by a clip, and nine solid plates as debris. Build calls Particles for each burst and
 * AddPiece for each plate, then adds the Blast component and returns the tree still inactive. The
 * particle materials are static and shared by all blasts; Cloud paints the textures for fire and
 * smoke. Smoke, fire and debris scale with the given size, while sparks and light do not.
 */
namespace Velorn.Templates;

/// <summary>An explosion with fire, smoke and debris.</summary>
public static class Explosions
{
    private static readonly Material fire = Cloud("Explosion fire", Shading.Glow), smoke = Cloud("Explosion smoke", Shading.Decal);
    private static readonly Material spark = new("Explosion spark") { Shading = Shading.Glow };

    /// <summary>An inactive original to be copied.</summary>
    /// <param name="size">How wide what explodes is.</param>
    public static SceneObject Build(SceneObject parent, float size, params Material[] pieces)
    {
        // Inactive before anything is added, because the flash's clip plays on enable and would
        // otherwise run in the original.
        var blast = new SceneObject("Explosion", parent, active: false);
        Particles(blast, "Smoke", smoke, made =>
        {
            (made.Burst, made.Capacity, made.Lifetime, made.Speed) = (18, 18, new(1.8f, 3.6f), new(0.6f, 2.4f));
            (made.Drag, made.Pull, made.StartSize, made.EndSize) = (1.6f, new Vector3(0, 0.9f, 0), size * 0.7f, size * 2);
            (made.StartColour, made.EndColour) = (Palette.Hex("2A2C2E").WithAlpha(0.75f), Palette.Hex("4A4E50").WithAlpha(0));
        });
        Particles(blast, "Fire", fire, made =>
        {
            (made.Burst, made.Capacity, made.Lifetime, made.Speed) = (16, 16, new(0.25f, 0.6f), new(1, 5));
            (made.Drag, made.StartSize, made.EndSize) = (4, size * 1.2f, size * 0.5f);
            (made.StartColour, made.EndColour) = (Palette.Hex("FFB060"), Palette.Hex("FF3A10").WithAlpha(0));
        });
        Particles(blast, "Sparks", spark, made =>
        {
            (made.Burst, made.Capacity, made.Lifetime, made.Speed) = (60, 60, new(0.5f, 1.5f), new(4, 12));
            (made.Drag, made.Pull, made.Stretch, made.StartSize, made.EndSize) = (0.8f, new Vector3(0, -8, 0), 0.03f, 0.035f, 0.008f);
            (made.StartColour, made.EndColour) = (Palette.Hex("FFD090"), Palette.Hex("FF5A20").WithAlpha(0));
        });
        var flash = new SceneObject("Flash", blast) { LocalPosition = new Vector3(0, 0.3f, 0) };
        flash.Add<Light>(light => (light.Colour, light.Range, light.Intensity, light.Shadows) = (Palette.AmberLight, 16, 0, LightShadows.None));
        flash.Add<ClipPlayer>(player => player.PlaysOnEnable = true)
            .Add(new AnimationClip("Flash").Set<Light>("", nameof(Light.Intensity), (0, 14), (0.08f, 9), (0.3f, 3), (1.2f, 0)));
        // Needs at least one material, as a remainder by zero throws. With two, plates 0, 2, 4, 6
        // and 8 get the first.
        for (var i = 0; i < 9; i++)
            AddPiece(blast, i, size, pieces[i % pieces.Length]);
        blast.Add<Blast>();
        return blast;
    }

    private static void AddPiece(SceneObject blast, int number, float size, Material material)
    {
        // 2.4 radians are about 137.5 degrees, so the plates spread around the circle and no two
        // of the nine share a direction.
        var (sin, cos) = MathF.SinCos(number * 2.4f);
        var plate = new Vector3(0.3f + number % 3 * 0.12f, 0.035f, 0.16f + number % 2 * 0.14f) * size;
        var piece = blast.Moving("Piece", Shapes.BevelledBox(plate, 0.008f), material,
            new Vector3(sin, (number % 3 - 1) * 0.7f, cos) * size * 0.35f, new Vector3(number * 40, number * 70, 0));
        piece.Layer = GameLayers.Shrapnel;
        // The extra 0.03 of height does not scale with the size, so that even a small, thin plate
        // has a collider of some thickness.
        piece.Add<BoxCollider>(box => box.Size = plate + new Vector3(0, 0.03f, 0));
        piece.Add<RigidBody>(body => (body.Mass, body.AngularDrag) = (8, 0.4f));
    }

    private static void Particles(SceneObject blast, string name, Material material, Action<ParticleSystem> setup) =>
        new SceneObject(name, blast).Add<ParticleSystem>(made =>
        {
            (made.Rate, made.Duration, made.Spread, made.Material) = (0, 0.1f, 180, material);
            // Runs after the shared values, so a setup can override them. With a rate of 0, it
            // must set a burst or nothing appears.
            setup(made);
        });

    private static Material Cloud(string name, Shading shading) => new(name)
    {
        Shading = shading,
        Texture = Surfaces.Make(name, (u, v) =>
        {
            // 0 in the middle, 1 at the middle of each side and 1.41 in the corners; from 1 on the
            // cloud is empty, which hides the square's outline.
            var away = 2 * Vector2.Distance(new Vector2(u, v), new Vector2(0.5f));
            var thick = Smoothing.SmoothStep(1, 0.1f, away) * (0.6f + 0.6f * TileNoise.Cloud(u, v, 4, 3, 23));
            return shading == Shading.Glow ? new SurfacePoint(thick * thick, 0, 1) : new SurfacePoint(1, 0, thick);
        }, 64).Colour,
    };
}

namespace Velorn.Templates;

/// <summary>The effects of aiming and shooting in the world: the dot, the bolt, and the impact.</summary>
internal static class TaserShots
{
    private static readonly Material dot = Round("Laser dot", Shading.Glow);
    private static readonly Material glow = Round("Impact glow", Shading.Glow);
    private static readonly Material spark = new("Taser sparks") { Shading = Shading.Glow };
    private static readonly Material burn = Round("Burn", Shading.Decal);

    private static readonly Material crack = new("Crack") { Shading = Shading.Decal, Colour = Palette.Hex("D4E2E4").WithAlpha(0.7f), IsTwoSided = true };

    public static void AddTo(GunController taser, SceneObject hold)
    {
        AddDot(taser);
        AddLightning(taser, hold);
        AddImpact(taser);
        (taser.laserDotMat, taser.impactTextureMat) = (dot, glow);
    }

    /// <summary>Endless sparks for the preview, in real time.</summary>
    public static void AddPreview(GunController taser)
    {
        var mark = new SceneObject("Impact preview", taser.Object, active: false) { LocalPosition = TaserModel.Muzzle + new Vector3(0, 0, 0.16f), LocalAngles = new Vector3(-90, 0, 0) };
        Flat(mark, "Glow", 0.16f, glow).Layer = GameLayers.Taser;
        var sparks = AddSparks(mark, taser);
        (sparks.IsInRealTime, sparks.Rate, sparks.Duration, sparks.Capacity, sparks.Speed) = (true, 60, 0, 60, new(0.1f, 0.5f));
        (sparks.StartSize, sparks.EndSize, sparks.Pull) = (0.005f, 0.001f, new Vector3(0, -0.6f, 0));
        sparks.Object.Layer = GameLayers.Taser;
        taser.impactTextureMat = glow;
    }

    private static void AddDot(GunController taser)
    {
        var place = new SceneObject(taser.World, "Laser dot", active: false);
        Flat(place, "Dot", 0.018f, dot);
        taser.laserFlare = place.Add<LensFlare>(star => (star.Brightness, star.FadeSpeed) = (0.0035f, 30));
        // It only lights what the dot lies on: on a wall beside that, one would take it for the light of something else.
        taser.laserDotLight = Lamp(place, 0.35f, 0.6f);
        taser.laserDotT = place;
    }

    /// <summary>It starts at the muzzle and is drawn with the world.</summary>
    private static void AddLightning(GunController taser, SceneObject hold)
    {
        var bolt = new SceneObject("Lightning", hold, active: false) { LocalPosition = TaserModel.Muzzle };
        taser.lightning = bolt.Add<LineRenderer>(line => (line.Glow, line.FadesIn) = (5, true));
        taser.lightningAnimation = bolt.Add<ClipPlayer>().Add(new AnimationClip("Lightning")
            .Set<LineRenderer>("", nameof(LineRenderer.StartWidth), (0, 0.007f), (0.05f, 0.004f), (0.16f, 0))
            .Set<LineRenderer>("", nameof(LineRenderer.EndWidth), (0, 0.035f), (0.05f, 0.018f), (0.16f, 0))
            .Set<Light>("Flash", nameof(Light.Intensity), (0, 3), (0.05f, 1.6f), (0.18f, 0)));
        var flash = new SceneObject("Flash", bolt) { LocalPosition = new Vector3(0, 0, 0.05f) };
        taser.gunBodyLight = flash.Add<Light>(light => (light.Range, light.Intensity) = (6, 0));
    }

    private static void AddImpact(GunController taser)
    {
        var mark = new SceneObject("Impact", taser.Object, active: false);
        var shine = Flat(mark, "Glow", 0.3f, glow);
        var scorch = Flat(mark, "Burn", 0.1f, burn);
        var sparks = AddSparks(mark, taser).Object;
        var star = new SceneObject("Star", mark) { LocalPosition = new Vector3(0, 0.06f, 0) };
        var flare = star.Add<LensFlare>(one => (one.Brightness, one.FadeSpeed) = (0.12f, 40));
        star.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Flash")
            .Set<LensFlare>("", nameof(LensFlare.Brightness), (0, 0.12f), (0.08f, 0.05f), (0.4f, 0)));
        shine.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Fade")
            .Scale("", (0, Vector3.One), (0.1f, new Vector3(0.7f)), (1.4f, new Vector3(0.001f))));
        taser.impact = mark.Add<Impact>(made =>
        {
            (made.impactTexture, made.smallImpact, made.particles) = (shine, scorch, sparks);
            (made.effects, made.globalFlare, made.cracks) = ([star, sparks], flare, Cracks(mark));
        });
    }

    private static SceneObject Cracks(SceneObject mark)
    {
        const int Rays = 9;
        var rays = new MeshBuilder();
        for (var i = 0; i < Rays; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.7f * TileNoise.Hash(i, 1)) * MathF.Tau / Rays);
            var (ahead, aside) = (new Vector3(sin, 0, cos), new Vector3(cos, 0, -sin) * 0.005f);
            rays.Polygon(-aside, ahead * (0.09f + 0.15f * TileNoise.Hash(i, 2)), aside);
        }
        return mark.Fine("Cracks", rays.Build("Cracks", isMeasured: false), [crack], new Vector3(0, 0.005f, 0));
    }

    private static ParticleSystem AddSparks(SceneObject mark, GunController taser)
    {
        var sparks = new SceneObject("Sparks", mark) { LocalAngles = new Vector3(-90, 0, 0), LocalPosition = new Vector3(0, 0.02f, 0) };
        return sparks.Add<ParticleSystem>(system =>
        {
            (system.Rate, system.Burst, system.Duration, system.Capacity) = (0, 26, 0.1f, 26);
            (system.Lifetime, system.Speed, system.Spread) = (new(0.15f, 0.5f), new(1, 4.5f), 75);
            (system.Pull, system.Drag, system.Stretch) = (new Vector3(0, -7, 0), 1.5f, 0.025f);
            (system.StartSize, system.EndSize) = (0.014f, 0.004f);
            (system.StartColour, system.EndColour) = (Colour.White, Colour.White.WithAlpha(0));
            system.Material = taser.particlesHitMat = spark;
        });
    }

    private static Light Lamp(SceneObject place, float intensity, float range)
    {
        var lamp = new SceneObject("Light", place) { LocalPosition = new Vector3(0, 0.06f, 0) };
        return lamp.Add<Light>(light => (light.Intensity, light.Range, light.Shadows) = (intensity, range, LightShadows.None));
    }

    /// <summary>Lies just above the surface.</summary>
    private static SceneObject Flat(SceneObject place, string name, float size, Material material)
    {
        var flat = new SceneObject(name, place) { LocalPosition = new Vector3(0, 0.004f, 0) };
        flat.Add<MeshRenderer>(shown => (shown.Mesh, shown.Material, shown.CastsShadows) = (Forms.Picture(size), material, false));
        return flat;
    }

    private static Material Round(string name, Shading shading) => new(name)
    {
        Shading = shading,
        Colour = shading == Shading.Decal ? Palette.Dark.Colour.WithAlpha(0.8f) : Colour.White,
        Texture = Surfaces.Make(name, (u, v) =>
        {
            var away = 2 * Vector2.Distance(new Vector2(u, v), new Vector2(0.5f));
            var soft = 1 - Smoothing.SmoothStep(0.15f, 1, away);
            return shading == Shading.Decal
                ? new SurfacePoint(1, 0, soft * (0.55f + 0.45f * TileNoise.Cloud(u, v, 5, 3, 4)))
                : new SurfacePoint(soft * soft, 0, 1);
        }, 64).Colour,
    };
}

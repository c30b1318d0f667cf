namespace Velorn.Templates;

/// <summary>Pickups for the taser: the taser itself, clips and colours.</summary>
public static class Tasers
{
    /// <summary>A stand is so high, and what lies on it floats so far above it. A colour without one floats as high as named.</summary>
    private const float StandHeight = 0.95f, AboveStand = 0.32f, ColourHeight = 0.9f;

    /// <summary>
    /// The taser on a rotating stand. Use the pickup's event for what follows; the
    /// stand can be hidden separately.
    /// </summary>
    public static (SceneObject Stand, Gun Pickup) OnStand(SceneObject parent, Vector3 at, float yaw = 0)
    {
        var stand = Stand(parent, at, yaw);
        var pickup = Touchable(parent, "Taser", "Gun", at + new Vector3(0, StandHeight + AboveStand, 0), StandHeight + 0.3f);
        var shown = new SceneObject("Mesh", pickup) { LocalScale = new Vector3(1.6f), LocalAngles = new Vector3(-12, 0, 0) };
        // Rotates around its middle.
        var middle = new Vector3(0, 0.02f, -0.1f);
        shown.Moving("Body", TaserModel.Body, TaserModel.BodyMaterials, middle);
        shown.Moving("Lights", TaserModel.Lights, Palette.Cyan, middle);
        return (stand, pickup.Add<Gun>());
    }

    private static SceneObject Stand(SceneObject parent, Vector3 at, float yaw)
    {
        const float Height = StandHeight;
        var stand = parent.Group("Taser stand", at, yaw);
        stand.Detail("Foot", Forms.Disc(0.34f, 0.06f, 32), Palette.Casing, new Vector3(0, 0.06f, 0));
        stand.Detail("Post", Forms.Turned("Post", 24, new(0.06f, Height - 0.06f), new(0.05f, 0.2f), new(0.12f, 0.06f)), Palette.Casing);
        stand.Detail("Bowl", Forms.Turned("Bowl", 32, new(0.05f, Height - 0.03f), new(0.2f, Height + 0.02f), new(0.22f, Height), new(0.06f, Height - 0.08f)), Palette.Brass);
        stand.Detail("Ring", Forms.Ring(0.17f, 0.19f, 0.012f, 40), Palette.Cyan, new Vector3(0, Height + 0.018f, 0));
        stand.Barrier("Column", new Vector3(-0.14f, 0, -0.14f), new Vector3(0.14f, Height, 0.14f));
        stand.Shine(new Vector3(0, Height + 0.5f, 0), Palette.CyanLight, 0.9f, 3);
        return stand;
    }

    /// <summary>A clip that refills the taser. It respawns after twenty seconds.</summary>
    public static Ammo Clip(SceneObject parent, Vector3 at)
    {
        var tray = parent.Group("Clip tray", at);
        tray.Detail("Foot", Forms.Disc(0.24f, 0.05f, 24), Palette.Casing, new Vector3(0, 0.05f, 0));
        tray.Detail("Ring", Forms.Ring(0.15f, 0.17f, 0.012f, 32), Palette.Brass, new Vector3(0, 0.055f, 0));
        return Clip(parent, at, 0.8f);
    }

    /// <summary>The same at the height of the chest, where no subtitle covers it.</summary>
    public static Ammo ClipOnStand(SceneObject parent, Vector3 at)
    {
        Stand(parent, at, 0);
        return Clip(parent, at, StandHeight + AboveStand);
    }

    private static Ammo Clip(SceneObject parent, Vector3 at, float height)
    {
        var clip = Touchable(parent, "Clip", "AmmoPack", at + new Vector3(0, height, 0), height);
        var shown = Floating(clip, new Vector3(0, 0, 14));
        shown.Fine("Cell", Shapes.BevelledBox(0.1f, 0.22f, 0.07f, 0.012f), [Palette.Cyan]);
        foreach (var end in (ReadOnlySpan<int>)[-1, 1])
            shown.Moving("Cap", Shapes.BevelledBox(0.13f, 0.045f, 0.08f, 0.012f), Palette.Brass, new Vector3(0, end * 0.12f, 0));
        // Narrow, so that the cell shines to all sides.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            shown.Moving("Guard", Shapes.BevelledBox(0.014f, 0.22f, 0.016f, 0.004f), Palette.Casing, new Vector3(side * 0.052f, 0, 0));
        return clip.Add<Ammo>(made =>
        {
            (made.mesh, made.m_animComp, made.m_boxCollider) = (shown, clip.Get<ClipPlayer>(), clip.Get<BoxCollider>());
            made.m_light = Glow(clip, Palette.CyanLight);
        });
    }

    /// <summary>A colour for the taser. It can be found once.</summary>
    public static ColorPack Colour(SceneObject parent, Vector3 at, ColorPack.ColorPackType colour)
    {
        var pack = Touchable(parent, $"Colour {colour}", "ColorPack", at + new Vector3(0, ColourHeight, 0), ColourHeight);
        var shown = Floating(pack, default);
        var paint = new Material($"Colour {colour}") { Smoothness = 0.85f, EmissionMap = paintGlow, TextureScale = new(1, 1 / DropLength) };
        shown.LocalScale = new(1.2f);
        shown.Moving("Drop", paintDrop, paint, new(0, 0.05f, 0));
        // Of another colour, and only one: from a distance, several would hide the drop.
        shown.Fine("Hoop", Forms.Ring(HoopRadius - 0.025f, HoopRadius, 0.028f, 40), [hoop], default, new Vector3(0, 0, 24));
        return pack.Add<ColorPack>(made =>
        {
            (made.colorType, made.emissiveMat, made.mesh) = (colour, paint, shown);
            (made.m_animComp, made.m_boxCollider) = (pack.Get<ClipPlayer>(), pack.Get<BoxCollider>());
            made.m_light = Glow(pack, Palette.SkyLight);
        });
    }

    private const float HoopRadius = 0.2f;

    /// <summary>Over its side, from the tip to the foot.</summary>
    private const float DropLength = 0.46f;

    /// <summary>With glints of its own: indoors, hardly a lamp is mirrored in it, and it would be as brown as a floor of wood.</summary>
    private static readonly Material hoop = new("Hoop")
    {
        Colour = Palette.Hex("E8C084"), Smoothness = 0.65f, Metal = 0.6f, HasReflections = false, Emission = Palette.Hex("FFDCA0") * 3, TextureScale = new(1 / (MathF.Tau * HoopRadius), 1),
        EmissionMap = Surfaces.Make("Glints", (u, _) => new SurfacePoint(0.34f + 0.66f * Smoothing.SmoothStep(0.07f, 0.02f, MathF.Abs(u * 3 % 1 - 0.5f)), 0, 0), 128).Colour,
    };

    /// <summary>A ball that is drawn out to a point at its top.</summary>
    private static readonly Mesh paintDrop = Forms.TurnedCurve("Drop of paint", 28, [.. Enumerable.Range(0, 17).Select(ring =>
    {
        const float Wide = 0.168f, High = 0.175f;
        var (sin, cos) = MathF.SinCos(MathF.PI * ring / 16);
        return new Vector2(MathF.Max(0.001f, Wide * sin * MathF.Pow((1 - cos) / 2, 0.7f)), High * cos);
    })]);

    /// <summary>It glows less towards its foot, or it would look like a flat spot.</summary>
    private static readonly Texture paintGlow = Surfaces.Make("Glow of paint", (_, v) => new SurfacePoint(0.1f + 0.9f * Smoothing.SmoothStep(0.83f, 0.05f, v), 0, 0), 64).Colour;

    /// <summary>For one that would not stand out from what is around it.</summary>
    public static ColorPack ColourOnStand(SceneObject parent, Vector3 at, ColorPack.ColorPackType colour)
    {
        Stand(parent, at, 0);
        return Colour(parent, at + new Vector3(0, StandHeight + AboveStand - ColourHeight, 0), colour);
    }

    /// <summary>The volume for picking it up. Views and shots pass through. It floats at that height.</summary>
    private static SceneObject Touchable(SceneObject parent, string name, string tag, Vector3 at, float height)
    {
        var thing = new SceneObject(name, parent) { LocalPosition = at, Tag = tag, Layer = Layers.IgnoreRaycast };
        thing.Add<BoxCollider>(reach => (reach.Centre, reach.Size, reach.IsTrigger) =
            (new Vector3(0, 0.8f - height, 0), new Vector3(1, 1.6f, 1), true));
        return thing;
    }

    private static SceneObject Floating(SceneObject thing, Vector3 angles)
    {
        var shown = new SceneObject("Mesh", thing) { LocalAngles = angles };
        thing.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Idle", loops: true)
            .Turn("Mesh", AnimationClip.Curves(Curve.Linear, (0, angles), (5, angles + new Vector3(0, 360, 0))))
            .Move("Mesh", (0, default), (1.25f, new(0, 0.06f, 0)), (2.5f, default), (3.75f, new(0, 0.06f, 0)), (5, default)));
        return shown;
    }

    private static Light Glow(SceneObject thing, Colour colour)
    {
        var light = thing.Shine(default, colour, 0.8f, 2.6f);
        light.IsFixed = false;
        return light;
    }
}

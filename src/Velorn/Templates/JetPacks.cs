/*
 * Builds the jetpack's mesh once and shows it in two ways: Figure hangs it up as mere scenery,
 * while OnStand puts it into a tagged trigger volume with a JetPack component, which it returns.
 * MarkLandings separately makes a shadow and a ring and hands both to a LandingMark. Mesh and
 * paint are shared, so a change to them shows on both jetpacks.
 */
namespace Velorn.Templates;

/// <summary>The jetpack, as a model and as a pickup.</summary>
public static class JetPacks
{
    private static readonly Mesh pack = Pack();
    /// <summary>
    /// One for each part of the mesh, in the order in which Pack makes them: tanks, then body,
    /// nozzles and straps, then rings.
    /// </summary>
    private static readonly Material[] paint = [Palette.WornBrass, Palette.Casing, Palette.Cyan];

    /// <summary>Only the model, to be hung on something. The straps are on the side of its z axis.</summary>
    public static void Figure(SceneObject parent, Vector3 at, float yaw)
    {
        var place = parent.Group("Jetpack", at, yaw);
        // Fits between the body, which ends at z 0.14, and the straps, which begin at 0.19.
        place.Fine("Post", Shapes.BevelledBox(0.05f, 0.62f, 0.03f, 0.01f), [Palette.Brass], new(0, 0.31f, 0.16f));
        place.Moving("Pack", pack, paint, new(0, 0.52f, 0));
    }

    /// <summary>On a stand, turning, until the player takes it.</summary>
    public static JetPack OnStand(SceneObject parent, Vector3 at)
    {
        const float Height = 0.7f;
        var stand = parent.Group("Jetpack stand", at);
        stand.Detail("Foot", Forms.Disc(0.7f, 0.12f), Palette.Casing, new Vector3(0, 0.12f, 0));
        stand.Detail("Rim", Forms.Ring(0.56f, 0.62f, 0.02f), Palette.Cyan, new Vector3(0, 0.125f, 0));
        stand.Detail("Post", Forms.Turned("Post", 28, new(0.07f, Height), new(0.06f, 0.35f), new(0.2f, 0.12f)), Palette.Brass);
        stand.Shine(new Vector3(0, 1.9f, 0.5f), Palette.CyanLight, 1.2f, 4);

        // A child of the parent and not of the stand, so it can go without taking the stand along.
        // Its origin is 1.3 m up; the nozzles reach 0.4 m below that and clear the post by 0.2 m.
        var pickup = new SceneObject("Jetpack", parent) { LocalPosition = at + new Vector3(0, Height + 0.6f, 0), Tag = "JetPack", Layer = Layers.IgnoreRaycast };
        // Reaches from the stand's base to 1.8 m above it: 1.3 - 0.4, and 0.9 either way.
        pickup.Add<BoxCollider>(reach => (reach.Centre, reach.Size, reach.IsTrigger) = (new Vector3(0, -0.4f, 0), new Vector3(1.5f, 1.8f, 1.5f), true));
        pickup.Moving("Pack", pack, paint);
        return pickup.Add<JetPack>();
    }

    /// <summary>Shows a flying player where he will land.</summary>
    public static void MarkLandings(World world)
    {
        var marks = new SceneObject(world, "Landing marks");
        var below = marks.Fine("Shadow", Shapes.Plane(1.5f, 1.5f), [shadow]);
        var ring = marks.Group("Ring");
        ring.Fine("Outer", Forms.Ring(0.5f, 0.545f, 0.006f, 40), [Palette.Cyan]);
        ring.Fine("Inner", Forms.Disc(0.07f, 0.004f, 20), [Palette.Cyan]);
        marks.Add<LandingMark>(made => (made.shadow, made.ring) = (below, ring));
    }

    /// <summary>
    /// The texture scale is one over the side of the plane in MarkLandings, so the two must change
    /// together.
    /// </summary>
    private static readonly Material shadow = new("Flyer's shadow")
    {
        Shading = Shading.Decal, Colour = Palette.Dark.Colour.WithAlpha(0.55f), TextureScale = new Vector2(1 / 1.5f),
        Texture = Surfaces.Make("Flyer's shadow", (u, v) =>
            new SurfacePoint(1, 0, Smoothing.SmoothStep(1, 0.35f, new Vector2(2 * u - 1, 2 * v - 1).Length())), 64).Colour,
    };

    private static Mesh Pack()
    {
        var build = new MeshBuilder();
        var tank = Forms.Turned("Tank", 24, new(0.001f, 0.36f), new(0.07f, 0.34f), new(0.125f, 0.26f), new(0.125f, -0.2f), new(0.08f, -0.27f), new(0.001f, -0.27f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Add(tank, new Vector3(side * 0.17f, 0, 0));
        build.NextPart().Add(Shapes.BevelledBox(0.2f, 0.5f, 0.16f, 0.03f), new Vector3(0, 0, 0.06f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            build.Add(Forms.Turned("Nozzle", 24, new(0.05f, -0.27f), new(0.1f, -0.4f), new(0.085f, -0.4f), new(0.04f, -0.29f)), new Vector3(side * 0.17f, 0, 0));
            build.Add(Shapes.BevelledBox(0.05f, 0.5f, 0.02f, 0.008f), new Vector3(side * 0.12f, 0.02f, 0.2f), Angles.FromEuler(0, 0, side * -6));
            build.Add(Shapes.BevelledBox(0.05f, 0.02f, 0.12f, 0.008f), new Vector3(side * 0.1f, 0.26f, 0.15f));
        }
        build.NextPart();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // A tank's radius is 0.125 m, so the ring sinks 1 mm into it and stands out by 5 mm.
            build.Add(Forms.Ring(0.124f, 0.13f, 0.02f, 24), new Vector3(side * 0.17f, 0.16f, 0));
            build.Add(Forms.Ring(0.124f, 0.13f, 0.02f, 24), new Vector3(side * 0.17f, -0.1f, 0));
        }
        return build.Build("Jetpack", isMeasured: false);
    }
}

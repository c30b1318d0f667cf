/*
 * Raises a signal mast in one group, whose origin is the foot, so that each height counts from
 * there.
 */
namespace Velorn.Scenes.Level3;

/// <summary>A mast with a lamp on its top and two signal arms. Decoration.</summary>
internal static class Beacon
{
    public static void Build(SceneObject room, Vector3 at, float high)
    {
        var mast = room.Group("Beacon", at);
        mast.Detail("Foot", Forms.Turned("Beacon foot", 20, new(0.12f, 0.7f), new(0.3f, 0.12f), new(0.34f, 0)), Palette.Casing);
        mast.Fine("Mast", Shapes.Cylinder(0.09f, high, 12), [Palette.WornBrass], new(0, high / 2, 0));
        mast.Barrier("Hold", new(-0.2f, 0, -0.2f), new(0.2f, 2.4f, 0.2f));
        mast.Fine("Cage", Forms.Ring(0.28f, 0.32f, 0.05f, 24), [Palette.Brass], new(0, high + 0.05f, 0));
        mast.Fine("Lamp", Shapes.Sphere(0.22f, 16), [Palette.Amber], new(0, high + 0.3f, 0));
        foreach (var (i, lean) in (ReadOnlySpan<(int, float)>)[(0, 42), (1, -24)])
        {
            // The origin is the pivot on the mast, so that the lean swings blade and stripe
            // together. The arms sit 0.9 and 2.4 below the top: a mast under 2.4 high would have
            // the second below its foot.
            var arm = mast.Group("Arm", new(0, high - 0.9f - i * 1.5f, 0));
            arm.LocalAngles = new(0, 0, lean);
            arm.Fine("Blade", Shapes.BevelledBox(1.9f, 0.34f, 0.05f, 0.01f), [Palette.Bone], new(0.75f, 0, 0.12f));
            // A hundredth larger than the blade, to stand out from its faces.
            arm.Fine("Stripe", Shapes.Box(0.2f, 0.35f, 0.06f), [Palette.Casing], new(1.35f, 0, 0.12f));
        }
    }
}

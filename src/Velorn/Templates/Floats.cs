/*
 * Builds crates and rafts that float. Crate and Raft both call Build for the physical body, a box
 * collider with a rigid body and the water settings, and then hang visible parts on it that have
 * no colliders of their own here. So a change to the looks must be matched to the size passed to
 * Build.
 */
namespace Velorn.Templates;

/// <summary>Floating things. They move when stepped on, and belts carry them.</summary>
public static class Floats
{
    /// <summary>A floating crate. If lost, it respawns in its water.</summary>
    public static SceneObject Crate(SceneObject parent, SceneObject water, Vector3 at, float yaw = 0, float size = 0.9f)
    {
        var crate = Build(parent, water, "Physics crate", at, yaw, new Vector3(size), 260, 480);
        crate.Moving("Body", Shapes.BevelledBox(new Vector3(size - 0.06f), 0.02f), Palette.Bone);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Full size like the collider, while the body is 3 cm smaller on each side, so the
            // bands stand out.
            crate.Moving("Band", Shapes.BevelledBox(size, 0.1f, size, 0.015f), Palette.Casing, new Vector3(0, side * size * 0.32f, 0));
            crate.Moving("Handle", Shapes.BevelledBox(0.3f, 0.05f, 0.05f, 0.015f), Palette.Brass, new Vector3(0, 0, side * (size / 2 + 0.01f)));
        }
        return crate;
    }

    /// <summary>A raft that holds a person.</summary>
    public static SceneObject Raft(SceneObject parent, SceneObject water, Vector3 at, float yaw = 0, float width = 1.6f, float length = 2.4f)
    {
        const float Height = 0.35f;
        var raft = Build(parent, water, "Physics raft", at, yaw, new Vector3(width, Height, length), 900, 300);
        // The deck's top is at 0.175, level with the collider's, so that feet meet the boards.
        raft.Moving("Deck", Shapes.BevelledBox(width, Height - 0.1f, length, 0.03f), Palette.Deck, new Vector3(0, 0.05f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            raft.Moving("Float", Shapes.BevelledBox(0.35f, 0.2f, length - 0.2f, 0.08f), Palette.WornBrass, new Vector3(side * (width / 2 - 0.25f), -0.08f, 0));
        return raft;
    }

    /// <summary>
    /// Mass and density are set separately and neither follows from the size. The water's height is
    /// read once, here, so the water must be in place before.
    /// </summary>
    private static SceneObject Build(SceneObject parent, SceneObject water, string name, Vector3 at, float yaw, Vector3 size, float mass, float density)
    {
        var prop = parent.Group(name, at, yaw);
        prop.Add<BoxCollider>(box => box.Size = size);
        prop.Add<RigidBody>(body => (body.Mass, body.AngularDrag) = (mass, 0.8f));
        prop.Add<ReactToAdditionalForces>(made =>
            (made.reactToWater, made.waterLevel, made.density, made.DAMPFER) = (true, water.Position.Y, density, 0.35f));
        return prop;
    }
}

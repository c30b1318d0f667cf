namespace Velorn.Scenes.Yard;

/// <summary>
/// The taser on its stand, a clip and a colour, and a shooting range: targets at 5, 15 and 40 m, one behind railings, one
/// behind a beam, and one that rides to and fro.
/// </summary>
internal sealed class TaserBay : Bay
{
    /// <summary>Where one stands to shoot.</summary>
    private const float Stand = 3;

    public override float Length => Stand + 42;

    public override void Build(SceneObject bay)
    {
        Floor(bay, Length);
        Tasers.OnStand(bay, new(0, 0, 1.4f));
        Tasers.Clip(bay, new(-2.8f, 0, 1.8f));
        Tasers.Colour(bay, new(2.8f, 0, 1.8f), ColorPack.ColorPackType.ORANGE);
        Walkways.Railing(bay, new(-Width / 2, 0, Stand + 0.6f), new(Width / 2, 0, Stand + 0.6f));

        OnPost(bay, new(-2.6f, 1.5f, Stand + 5));
        OnPost(bay, new(2.4f, 2.2f, Stand + 15));
        OnPost(bay, new(0, 2, Stand + 40));
        OnPost(bay, new(2.8f, 0.9f, Stand + 8));
        // In the way of the eye, but not of a shot.
        Lasers.Beam(bay, new(-Width / 2 + 0.34f, 2.1f, Stand + 12), 90);
        Walkways.Railing(bay, new(1.6f, 0, Stand + 7), new(Width / 2, 0, Stand + 7));

        var shuttle = Platforms.Shuttle(bay, new(1, 1), 1.5f, 0.5f, new Vector3(-2.8f, 0.4f, Stand + 20), new Vector3(2.8f, 0.4f, Stand + 20));
        shuttle.activated = true;
        OnPost(shuttle.Object, new(0, 1.5f, 0));
    }

    /// <summary>A target that faces the player, and a lamp above it that it switches.</summary>
    private static void OnPost(SceneObject parent, Vector3 at)
    {
        parent.Moving("Post", Shapes.BevelledBox(0.1f, at.Y, 0.08f), Palette.Casing, new Vector3(at.X, at.Y / 2, at.Z + 0.05f));
        var lamp = parent.Group("Lamp", at + new Vector3(0, 0.55f, 0));
        lamp.Moving("Glow", Shapes.Sphere(0.12f), Palette.Green);
        lamp.SetActive(false);
        Switches.Target(parent, at, 180, lamp).Object.Loosen();
    }
}

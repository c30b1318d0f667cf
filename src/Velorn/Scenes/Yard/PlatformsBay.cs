namespace Velorn.Scenes.Yard;

/// <summary>A shuttle over a pit with two crates on it, and a lift to a gallery.</summary>
internal sealed class PlatformsBay : Bay
{
    public override void Build(SceneObject bay)
    {
        const float Gallery = 2.6f, Edge = 2.6f, Far = 7.4f;
        bay.Block("Floor", new(-Width / 2, -0.4f, 0), new(0.2f, 0, Edge), Palette.Floor, 0);
        bay.Block("Far floor", new(-Width / 2, -0.4f, Far), new(0.2f, 0, Depth), Palette.Floor, 0);
        bay.Block("Side floor", new(0.2f, -0.4f, 0), new(Width / 2, 0, Depth), Palette.Floor, 0);
        bay.Block("Gallery", new(0.2f, Gallery - 0.3f, 7.2f), new(Width / 2, Gallery, Depth), Palette.PaleFloor, 0.03f);

        var shuttle = Platforms.Shuttle(bay, new(2, 1.6f), 1.5f, 1, new Vector3(-1.8f, 0, Edge + 0.85f), new Vector3(-1.8f, 0, Far - 0.85f));
        var brake = Switches.Pedestal(bay, new(-3.4f, 0, 1.4f), 180, shuttle.Object);
        brake.activated = true;
        Try(brake, () => shuttle.activated);
        for (var i = 0; i < 2; i++)
            Crate(bay, new(-1.05f, 0.25f + i * 0.45f, Edge + 1.4f));
        Platforms.Lift(bay, new(2, 2), 1.5f, new(2.2f, 0.3f, 6.15f), new(2.2f, Gallery, 6.15f),
            (new(3.9f, 1.2f, 4.6f), -90), (new(3.9f, Gallery + 1.2f, 8), -90));
    }

    /// <summary>Knows which platform it rides, also on top of another one.</summary>
    private static void Crate(SceneObject bay, Vector3 at)
    {
        var crate = bay.Moving("Crate", Shapes.BevelledBox(new Vector3(0.4f)), Palette.Cloth, at);
        crate.Tag = "Destructible";
        crate.Add<BoxCollider>(box => box.Size = new(0.4f));
        crate.Add<RigidBody>(body => body.Mass = 6);
        crate.Add<MovingPlatformProxy>().dynamicProxy = true;
        crate.Add<ReactToMovingPlatforms>();
    }
}

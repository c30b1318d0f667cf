namespace Velorn.Scenes.Yard;

/// <summary>A floor that grows as one walks, and a moon that glides round above it.</summary>
internal sealed class VoidBay : Bay
{
    public override float Length => 20.4f;

    public override void Build(SceneObject bay)
    {
        bay.Block("Near side", new(-Width / 2, -0.4f, 0), new(Width / 2, 0, 2), Palette.Floor, 0);
        GrowingFloor.Build(bay, new(0, 0, 5.1f));
        var moon = bay.Group("Moon", new(-2, 3.6f, 6));
        moon.Moving("Ball", Shapes.Sphere(0.4f, 32), Palette.CoolLamp);
        Roamers.Glides(moon, 0.5f, new(2, 3.6f, 6), new(2, 3.6f, 16), new(-2, 3.6f, 16), new(-2, 3.6f, 6));
    }
}

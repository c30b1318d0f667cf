namespace Velorn.Scenes.Yard;

/// <summary>A belt to ride in, another one out, and a cube to send along.</summary>
internal sealed class BeltsBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Belts.Build(bay, new(-2, 0.3f, 1.5f), new(-2, 0.3f, 8.5f), 2, 2);
        Belts.Build(bay, new(2, 0.3f, 8.5f), new(2, 0.3f, 1.5f), 2, 2);
        Cubes.Build(bay, new(0, 0, 2));
    }
}

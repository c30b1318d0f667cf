namespace Velorn.Scenes.Yard;

/// <summary>The box that flees from whoever looks at it.</summary>
internal sealed class PandoraBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Cubes.Pandora(bay, new(0, 0, 5)).Flees();
    }
}

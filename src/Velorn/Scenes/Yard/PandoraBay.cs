namespace Velorn.Scenes.Yard;

/// <summary>The box that flees from the player.</summary>
internal sealed class PandoraBay : Bay
{
    public override void Build(SceneObject bay)
    {
        Floor(bay);
        Cubes.Pandora(bay, new(0, 0, 5)).Flees();
    }
}

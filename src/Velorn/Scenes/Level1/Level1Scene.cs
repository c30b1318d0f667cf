namespace Velorn.Scenes.Level1;

/// <summary>Chapter 1: from the cell to the lodestar.</summary>
public sealed class Level1Scene : Scene
{
    public override void Build(World world)
    {
        var air = world.Stage.Surroundings;
        (air.Ambient, air.FogColour, air.FogDensity) = (Palette.Hex("17272C"), Palette.Hex("10242A"), 0.009f);

        var level = new SceneObject(world, "LevelDesign");
        Cell.Build(level);
        Passage.Build(level);
        Garden.Build(level);
        Leap.Build(level);
        Well.Build(level);
        Crossing.Build(level);
        Works.Build(level);
        Bridge.Build(level);
    }
}

namespace Velorn.Scenes.Level4;

/// <summary>
/// Chapter 4: through rooms out of a childhood, as large as a child saw them. Each begins where the one before it ends;
/// the aviary, where the second half begins, stands at a place of its own.
/// </summary>
public sealed class Level4Scene : Scene
{
    /// <summary>How high the attic lies over the fair.</summary>
    private const float Above = 8;

    public override void Build(World world)
    {
        var air = world.Stage.Surroundings;
        (air.Ambient, air.FogColour, air.FogDensity) = (Palette.Hex("4A4458"), Palette.Hex("1C1626"), 0.008f);
        air.Exposure = 0.72f;

        var level = new SceneObject(world, "LevelDesign");
        var way = WaitingRoom.Build(level);
        var arrival = level.Group("Arrival", new(60, PlayerTemplate.Height / 2 + 0.05f, 0));
        Train.Build(level, way, arrival);
        Fair.Build(level, arrival, Above);
        // Checkpoints stand in the order of play, so the hall is built after the attic that one falls from.
        var below = level.Group("Below the hatch");
        Attic.Build(level, arrival.Position with { Y = Above } + new Vector3(0, 0, Fair.Middle), below);
        HallOfMirrors.Build(level, new Exit(new(200, 0, 0), 0), below);

        LevelParts.Build(world, player =>
        {
            player.m_levelNormalMusicClip = AudioClip.Load("Music/Memories.ogg");
            player.m_levelDynamicClip = AudioClip.Load("Music/MemoriesDynamic.ogg");
            player.envCamera.FarPlane = 320;
        });
    }
}

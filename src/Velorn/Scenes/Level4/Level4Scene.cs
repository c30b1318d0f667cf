namespace Velorn.Scenes.Level4;

/// <summary>
/// Chapter 4: oversized rooms from a childhood. By train to the fair, up
/// to the attic, down to the mirrors, and through the aviary to the second half.
/// </summary>
public sealed class Level4Scene : Scene
{
    public override void Build(World world)
    {
        var air = world.Stage.Surroundings;
        (air.Ambient, air.FogColour, air.FogDensity) = (Palette.Hex("4A4458"), Palette.Hex("1C1626"), 0.008f);
        air.Exposure = 0.72f;

        var level = new SceneObject(world, "LevelDesign");
        FirstHalf.Build(level, aviary);
        var second = new SecondHalf(level, aviary);

        LevelParts.Build(world, player =>
        {
            player.m_levelNormalMusicClip = AudioClip.Load("Music/Memories.ogg");
            player.levelStillness = AudioClip.Load("Sounds/Stillness/House.ogg");
            player.m_levelDynamicClip = AudioClip.Load("Music/MemoriesDynamic.ogg");
            // As far as the corners of the city's sky.
            player.view.Camera.FarPlane = 380;
            second.Meet(player);
        });
    }

    private static readonly Exit aviary = new(new(200, 0, 0), 0);
}

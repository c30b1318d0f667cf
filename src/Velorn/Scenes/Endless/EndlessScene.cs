namespace Velorn.Scenes.Endless;

/// <summary>The endless corridor.</summary>
public sealed class EndlessScene : Scene
{
    public static readonly Level Level = new(GameScene.Endless, LevelKind.Endless);

    public override void Build(World world)
    {
        var air = world.Stage.Surroundings;
        // Dense enough to hide what is two corners away.
        (air.Ambient, air.FogColour, air.FogDensity, air.Exposure) = (Palette.Hex("2A2C30"), Palette.Hex("2A160C"), 0.02f, 0.95f);
        var level = new SceneObject(world, "LevelDesign");
        var (library, corridor) = (level.Group("Library", new(0, 0, -600)), level.Group("Corridor"));
        var start = Corridor.Start(corridor);
        corridor.Start(default);
        var manager = corridor.Add<EndlessManager>(made =>
            (made.partsLibraryHolder, made.dynamicPartsHolder, made.startPart) = (library, corridor, start));
        Corridor.FillLibrary(library, manager);
        level.Hum("Devices/GeneratorRun", default, 4000, 0.25f, 4000);
        LevelParts.Build(world, player =>
        {
            player.m_levelNormalMusicClip = AudioClip.Load("Music/Workshop.ogg");
            player.m_levelDynamicClip = AudioClip.Load("Music/WorkshopDynamic.ogg");
            player.envCamera.FarPlane = 120;
        });
    }
}

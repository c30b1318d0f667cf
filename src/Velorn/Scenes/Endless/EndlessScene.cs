/*
 * Builds the endless level from a start room, a distant library of rooms and a manager that is
 * given both. The manager must exist before Corridor.FillLibrary runs, since that takes it as an
 * argument. The mark of the best run and the wind are made earlier still, because the manager's
 * setup stores references to them.
 */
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
        // The library lies 600 behind the corridor, five times the far plane of 120 set below, so
        // it is not drawn for a player near the start.
        var (library, corridor) = (level.Group("Library", new(0, 0, -600)), level.Group("Corridor"));
        var start = Corridor.Start(corridor);
        corridor.Start(default);
        var mark = MarkOfBest(level);
        // It plays in a loop from the outset but at volume 0, so it stays silent until something
        // raises the volume.
        var wind = level.Group("Wind").Add<AudioSource>(source => (source.Clip, source.Loop, source.PlaysOnEnable, source.Volume) = (AudioClip.Load("Sounds/JetPack/Rush.ogg"), true, true, 0));
        var manager = corridor.Add<EndlessManager>(made =>
        {
            (made.partsLibraryHolder, made.dynamicPartsHolder, made.startPart) = (library, corridor, start);
            (made.stretches, made.markOfBest, made.wind, made.voice) = (Hazards.Stretches, mark, wind, level.Add<AudioSource>());
            made.notes = [.. "DFAGE".Select(note => AudioClip.Load($"Sounds/Tune/{note}.ogg"))];
            made.farthestSound = AudioClip.Load("Sounds/Tune/Finale.ogg");
        });
        Corridor.FillLibrary(library, manager);
        level.Hum("Devices/GeneratorRun", default, 4000, 0.25f, 4000);
        LevelParts.Build(world, player =>
        {
            player.m_levelNormalMusicClip = AudioClip.Load("Music/Workshop.ogg");
            player.m_levelDynamicClip = AudioClip.Load("Music/WorkshopDynamic.ogg");
            player.view.Camera.FarPlane = 120;
        });
    }

    /// <summary>An arch of light with a star, seen from afar.</summary>
    private static SceneObject MarkOfBest(SceneObject level)
    {
        // Slightly less than the corridor, so that the arch stands clear of walls and ceiling. The
        // star's middle is 0.6 below the beam and its bars reach 0.45 from there, so it hangs just
        // under it.
        const float Half = Corridor.Half - 0.2f, Height = Corridor.Height - 0.5f;
        var mark = level.Group("Best run");
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            mark.Fine("Post", Shapes.Box(0.07f, Height, 0.07f), [Palette.Amber], new(side * Half, Height / 2, 0));
        mark.Fine("Beam", Shapes.Box(2 * Half, 0.07f, 0.07f), [Palette.Amber], new(0, Height, 0));
        for (var i = 0; i < 5; i++)
            mark.Fine("Star", Shapes.Box(0.08f, 0.9f, 0.06f), [Palette.Amber], new(0, Height - 0.6f, 0), new(0, 0, i * 36));
        mark.Shine(new(0, 2.5f, -0.5f), Palette.AmberLight, 3, 9, 0.5f).IsFixed = false;
        mark.SetActive(false);
        return mark;
    }
}

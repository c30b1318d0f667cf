namespace Velorn.Scenes.Christmas;

/// <summary>The Christmas level: a small snowy town on three levels, in which ten bells of one colour must be rung.</summary>
public sealed class ChristmasScene : Scene
{
    public static readonly Level Level = new(GameScene.Christmas, LevelKind.Christmas)
    {
        Start = Loadout.Taser,
        Help = [new("velornxmas-hints")],
    };

    public override void Build(World world)
    {
        Dusk.Build(world);
        var level = new SceneObject(world, "LevelDesign");
        var town = level.Group("Town");
        SnowedTown.Build(town);
        Bells.Build(town);
        town.Start(new(0, 0, -17));
        AddManager(town);
        LevelParts.Build(world, player =>
        {
            player.m_levelNormalMusicClip = player.m_levelDynamicClip = AudioClip.Load("Music/Morning.ogg");
            player.view.Camera.FarPlane = Sky.FarPlane;
            AddFrost(player);
        });
    }

    private static void AddManager(SceneObject town)
    {
        var (voice, music) = (town.Add<AudioSource>(), town.Group("Music").Add<AudioSource>());
        music.Group = SoundGroup.Music;
        town.Add<XmasManager>(made =>
        {
            (made.lane, made.fireBeacon) = (SnowedTown.Way, Winter.FireBeacon(town));
            made.glitter = Winter.Glitter(town);
            (made.m_audio1, made.musicAudioSource) = (voice, music);
            (made.m_looseSound, made.m_winSound) = (Sound("Lost"), Sound("BellsWon"));
            (made.m_correctBellSound, made.m_wrongBellSound) = (Sound("BellRight"), Sound("BellOther"));
        });
    }

    private static void AddFrost(Controls player)
    {
        var mouth = new SceneObject("Breath", player.view.Camera.Object) { LocalPosition = new(0, -0.16f, 0.35f), LocalAngles = new(12, 0, 0) };
        var breath = mouth.Add<ParticleSystem>(clouds =>
        {
            Steam.Dress(clouds);
            (clouds.Rate, clouds.Capacity, clouds.Lifetime, clouds.Speed, clouds.Spread) = (0, 30, new(0.9f, 1.8f), new(0.35f, 0.8f), 14);
            (clouds.Drag, clouds.Pull, clouds.StartSize, clouds.EndSize) = (1.5f, new(0, 0.15f, 0), 0.05f, 0.42f);
            clouds.StartColour = Colour.White.WithAlpha(0.22f);
        });
        var breathing = mouth.Add<AudioSource>(source => (source.Clip, source.Loop, source.PlaysOnEnable, source.Volume) = (AudioClip.Load("Sounds/Ambience/Breath.ogg"), true, true, 0.3f));
        mouth.Add<Frost>(made => (made.breath, made.breathing) = (breath, breathing));
    }

    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/Events/{name}.ogg");
}

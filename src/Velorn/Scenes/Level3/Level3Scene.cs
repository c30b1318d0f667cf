namespace Velorn.Scenes.Level3;

/// <summary>
/// Chapter 3: from roof to roof over a sea of cloud, towards the lighthouse. All of it lies along one line, north (z)
/// upwards, but for a bend to the east, so that the lighthouse stays in sight:
/// <code>
///   lighthouse
///   harbour
///   last roof
///       chimneys
///           sundial
///           vanes
///       roofs
///   first roof
/// </code>
/// </summary>
public sealed class Level3Scene : Scene
{
    public override void Build(World world)
    {
        Skyline.SetAir(world);
        var level = new SceneObject(world, "LevelDesign");
        Skyline.BuildSea(level);
        Roofs.Build(level, default);
        var gallery = new Vector3(44, 0, 127);
        Vanes.Build(level, gallery);
        var exit = Sundial.Build(level, gallery + new Vector3(0, 0, Vanes.Length + Wall.Thickness));
        Chimneys.Build(level, exit, new(24, 0, 222), Skyline.Harbour - new Vector3(0, 0, 22));
        Telescopes.Build(level);
        var way = Signals.Build(level, Skyline.Harbour);
        way = Lightways.Build(level, way);
        var road = Organ.Build(level, way, Lightways.Exit, Dynamos.Entrance - new Vector3(0, 0, Dynamos.Porch));
        Blackout.Build(level, new Dynamos(level), Lighthouse.Build(level, Skyline.Lighthouse), road);

        LevelParts.Build(world, player =>
        {
            player.m_levelNormalMusicClip = AudioClip.Load("Music/Flying.ogg");
            player.levelStillness = AudioClip.Load("Sounds/Stillness/Roofs.ogg");
            player.m_levelDynamicClip = AudioClip.Load("Music/FlyingDynamic.ogg");
            player.view.Camera.FarPlane = Sky.FarPlane;
        });
        world.First<LevelManager>(includeInactive: true)!.blackSybox = Skyline.NightSky;
    }
}

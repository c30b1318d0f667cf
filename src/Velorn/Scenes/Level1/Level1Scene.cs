namespace Velorn.Scenes.Level1;

/// <summary>
/// Chapter 1: from the cell to the lodestar. The plan, north (z) upwards:
/// <code>
///            lodestar
///   gallery--terrace
///   works      |
///     |      the well    leap--.
///     '--plates--balcony--'    |
///                            garden
///              cell--passage---'
/// </code>
/// </summary>
public sealed class Level1Scene : Scene
{
    public override void Build(World world)
    {
        SetAir(world);
        var level = new SceneObject(world, "LevelDesign");
        Cell.Build(level);
        Passage.Build(level);
        Garden.Build(level);
        Leap.Build(level);
        Well.Build(level);
        Crossing.Build(level);
        Works.Build(level);
        Bridge.Build(level);
        Arrival.Build(level);
        // East of the well, on the terrace's height.
        var east = new Vector3(14.9f, 5.2f, 73);
        FirstWeight.Build(level, east, 90);
        ThreeBoxes.Build(level, east + new Vector3(FirstWeight.Length + 2 * Wall.Thickness, FirstWeight.Ledge, 0), 90);

        // The cabinet's exit leads north, and so does what follows.
        var fence = new Vector3(55.1f, 9.6f, 80.6f);
        LightFence.Build(level, fence, 0);
        var sweep = fence + new Vector3(0, 0, LightFence.Length + 2 * Wall.Thickness);
        Sweep.Build(level, sweep, 0);
        WayLeft.Build(level, sweep + new Vector3(Sweep.Exit, 0, Sweep.Length + Wall.Thickness), 0);

        LevelParts.Build(world, player =>
        {
            player.m_levelNormalMusicClip = AudioClip.Load("Music/Discovery.ogg");
            player.m_levelDynamicClip = AudioClip.Load("Music/DiscoveryDynamic.ogg");
            player.envCamera.FarPlane = 160;
            player.gameCamera.Get<ClipPlayer>()!.Add(Awakening.Clip);
        });
    }

    public static void SetAir(World world)
    {
        var air = world.Stage.Surroundings;
        (air.Ambient, air.FogColour, air.FogDensity) = (Palette.Hex("2C434B"), Palette.Hex("10242A"), 0.009f);
        air.Exposure = 0.62f;
    }
}

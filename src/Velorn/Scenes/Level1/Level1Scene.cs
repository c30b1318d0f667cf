namespace Velorn.Scenes.Level1;

/// <summary>
/// Chapter 1: from the cell to the lodestar, and on to the lift. The plan, north (z) upwards:
/// <code>
///                                              lift--the way left
///                                                      sweep
///            lodestar                               light fence
///   gallery--terrace--first weight--three boxes--cabinet of hours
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
        var (firstDoor, firstKeypad) = Cell.Build(level);
        Passage.Build(level);
        Garden.Build(level);
        Leap.Build(level);
        Well.Build(level);
        Crossing.Build(level);
        Works.Build(level);
        var bridge = Bridge.Build(level);
        Arrival.Build(level, bridge);
        // East of the well, on the terrace's height.
        var east = new Vector3(14.9f, 5.2f, 73);
        FirstWeight.Build(level, east, 90);
        var boxes = east + new Vector3(FirstWeight.Length + 2 * Wall.Thickness, FirstWeight.Ledge, 0);
        ThreeBoxes.Build(level, boxes, 90);
        var cabinet = boxes + new Vector3(ThreeBoxes.Length + 2 * Wall.Thickness, ThreeBoxes.Ledge, 0);
        var firstClip = Cabinet.Build(level, cabinet, 90);

        // The cabinet's exit leads north, and so does what follows.
        var fence = cabinet + new Vector3(Cabinet.Exit, 0, Cabinet.Width / 2 + 2 * Wall.Thickness);
        LightFence.Build(level, fence, 0);
        var sweep = fence + new Vector3(0, 0, LightFence.Length + 2 * Wall.Thickness);
        var through = LowArch.Build(level, sweep, 0);
        Sweep.Build(level, sweep, 0, through);
        WayLeft.Build(level, sweep + new Vector3(Sweep.Exit, 0, Sweep.Length + Wall.Thickness), 0);

        var player = LevelParts.Build(world, player =>
        {
            player.m_levelNormalMusicClip = AudioClip.Load("Music/Discovery.ogg");
            player.levelStillness = AudioClip.Load("Sounds/Stillness/Works.ogg");
            player.m_levelDynamicClip = AudioClip.Load("Music/DiscoveryDynamic.ogg");
            (player.firstDoor, player.firstDoorKeypad) = (firstDoor, firstKeypad);
            player.view.Camera.FarPlane = 160;
            player.view.Head.Get<ClipPlayer>()!.Add(Awakening.Clip);
        });
        AddPhotoTool(level, player.view.Camera);
        player.view.Head.FindChild("Gun")!.Get<GunController>()!.findAmmoObjective = firstClip;
    }

    /// <summary>The menu's background: a view from the balcony, with the player's camera settings.</summary>
    private static void AddPhotoTool(SceneObject level, Camera view)
    {
        var spare = level.Group("Spare camera", new(12, 1.66f, 44), -25);
        spare.Add<Camera>(camera => camera.Enabled = false);
        spare.Add<Photo3DShooter>(tool => (tool.ReferenceCamera, tool.ProgramTag) = (view, "Velorn"));
    }

    public static void SetAir(World world)
    {
        var air = world.Stage.Surroundings;
        (air.Ambient, air.FogColour, air.FogDensity) = (Palette.Hex("2C434B"), Palette.Hex("10242A"), 0.009f);
        air.Exposure = 0.62f;
    }
}

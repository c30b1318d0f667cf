namespace Velorn.Scenes.TreeEnding;

/// <summary>
/// The left way's end: a hill at dawn. Nothing can hurt here. Whoever plays the tune on its top sees the tree grow, and
/// then the last minute of the story.
/// </summary>
public sealed class TreeEndingScene : Scene
{
    /// <summary>On a plan: where, in another room, the log was left.</summary>
    private static readonly Vector2 treeAt = new(-3.2f, 21.6f);

    public override void Build(World world)
    {
        SetAir(world);
        // The film takes these away by their names.
        var level = new SceneObject(world, "LevelDesign");
        Hill.Build(level, new SceneObject(world, "WaterNew"));
        Plants.Build(new SceneObject(world, "StaticPlants"));
        Tune.BuildBook(new SceneObject(world, "Notebook"));
        var terminal = Tune.Build(new SceneObject(world, "Buttons"));
        var place = Hill.On(treeAt.X, treeAt.Y);
        var tree = Tree.Build(new SceneObject(world, "TreeScene"), place);
        Tasers.Colour(new SceneObject(world, "ColorPacks"), Hill.On(Hill.Pond.X + 4.3f, Hill.Pond.Y + 1), ColorPack.ColorPackType.PURPLE);
        Recordings.Build(level, 15, Hill.On(-12, 15) + new Vector3(0, 1, 0)).Object.SetParent(null);
        var lastShot = LastShot(new SceneObject(world, "CameraAnimations"), place, Film.Build(world));
        level.Start(Hill.On(0, 4.5f));

        LevelParts.Build(world, player =>
        {
            player.m_levelNormalMusicClip = AudioClip.Load("Music/Morning.ogg");
            player.envCamera.FarPlane = 260;
            (player.finalTree, player.m_showTreeKine) = (tree, lastShot.Object);
            terminal.onHacked.Add(player, nameof(Controls.LeaveMinigameAndShowTree));
        });
    }

    private static void SetAir(World world)
    {
        var air = world.Stage.Surroundings;
        (air.Ambient, air.FogColour, air.FogDensity) = (Palette.Hex("5F6C78"), Palette.Hex("CDBFA8"), 0.008f);
        air.Sky = new Material("Dawn") { Shading = Shading.Sky, Colour = Palette.Hex("5E8CAF"), Emission = Palette.Hex("F0CFA4") };
        air.Exposure = 0.6f;
        new SceneObject(world, "Sun") { LocalRotation = Angles.FromEuler(24, -38, 0) }.Add<Light>(sun =>
        {
            (sun.Kind, sun.IsFixed) = (LightKind.Directional, true);
            (sun.Colour, sun.Intensity) = (Palette.Hex("FFD9A6"), 2.2f);
        });
    }

    /// <summary>From the stones to the tree, up along it as it grows, and away.</summary>
    private static KineScript LastShot(SceneObject shots, Vector3 tree, DeviceCameraController film)
    {
        Vector3 Near(float x, float y, float z) => tree + new Vector3(x, y, z);
        var clip = Shots.Path("TreeGrows", (0, Near(-1.4f, 1.5f, -4.2f), Near(0, 0.3f, 0)), (3, Near(-1.4f, 1.4f, -4.2f), Near(0, 0.6f, 0)),
            (10, Near(-4.5f, 1.8f, -7.5f), Near(0, 4, 0)), (17, Near(-7, 3.2f, -12), Near(0, 4.2f, 0)), (22, Near(-8, 4, -14), Near(0, 4.2f, 0)));
        return shots.Shot(clip.Call(17, nameof(FinalTreeKineController.SlowFadeOut)), shot =>
        {
            (shot.finalKine, shot.skippable, shot.fadeAtEnd) = (true, false, false);
            shot.Object.Add<FinalTreeKineController>(ending => ending.deviceCamController = film);
        });
    }
}

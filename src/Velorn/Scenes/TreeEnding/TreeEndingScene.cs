namespace Velorn.Scenes.TreeEnding;

/// <summary>
/// The tree ending: a hill at dawn. Playing a tune on its top makes the tree grow, and
/// starts the final film.
/// </summary>
public sealed class TreeEndingScene : Scene
{
    /// <summary>Where the log was left in the previous scene.</summary>
    private static readonly Vector2 treeAt = new(-3.2f, 21.6f);

    public override void Build(World world)
    {
        SetAir(world);
        // The film removes these by name.
        var level = new SceneObject(world, "LevelDesign");
        Hill.Build(level, new SceneObject(world, "WaterNew"));
        FarIslands.Build(level);
        Plants.Build(new SceneObject(world, "StaticPlants"));
        Tune.BuildBook(new SceneObject(world, "Notebook"));
        var song = Tune.Build(new SceneObject(world, "Buttons"));
        var place = Hill.On(treeAt.X, treeAt.Y);
        var tree = Tree.Build(new SceneObject(world, "TreeScene"), place);
        // On the near bank: the ending begins with the last note, and leaves no time to search.
        // Under the low sun its shadow would be a dark spot far away from it.
        Tasers.Colour(new SceneObject(world, "ColorPacks"), Hill.On(Hill.Pond.X - 3.9f, Hill.Pond.Y + 1.4f), ColorPack.ColorPackType.PURPLE).Object.CastNoShadows();
        // On the way up, and so low that it hides no stone: nobody misses it by being quick.
        Recordings.Build(level, 15, Hill.On(-0.3f, 9) + new Vector3(0, 0.7f, 0)).Object.SetParent(null);
        var lastShot = LastShot(new SceneObject(world, "CameraAnimations"), place, Film.Build(world));
        level.Start(Hill.On(0, 4.5f));

        LevelParts.Build(world, player =>
        {
            player.m_levelNormalMusicClip = AudioClip.Load("Music/Morning.ogg");
            player.levelStillness = AudioClip.Load("Sounds/Stillness/Meadow.ogg");
            player.view.Camera.FarPlane = 1000;
            (player.finalTree, player.m_showTreeKine) = (tree, lastShot.Object);
            song.onSequenceComplete.Add(player, nameof(Controls.LeaveMinigameAndShowTree));
        });
        // All stones can be played from any side of the one in the middle.
        world.First<ActivableController>(includeInactive: true)!.interactionDistance = Tune.Reach;
    }

    /// <summary>Thin bands of cloud, all around from the zenith down to the horizon, where they end in the haze.</summary>
    private static readonly Texture clouds = Surfaces.Make("Morning clouds", (u, v) =>
    {
        var band = TileNoise.Spots(u, v, 5, 26, 3) + 0.5f * TileNoise.Spots(u, v, 14, 60, 4) + 0.3f * TileNoise.Spots(u, v, 40, 110, 5);
        var cloud = Smoothing.SmoothStep(0.05f, 0.75f, band) * Smoothing.SmoothStep(0.2f, 0.36f, v);
        // Nothing takes from the light where the haze has to meet it.
        cloud = MathF.Max(cloud, Smoothing.SmoothStep(0.44f, 0.488f, v));
        return new SurfacePoint(new Colour(0.8f + 0.2f * cloud, 0.85f + 0.13f * cloud, 0.93f + 0.03f * cloud), 0, 1);
    }, 1024).Colour;

    private static void SetAir(World world)
    {
        var air = world.Stage.Surroundings;
        // The lake ends where the haze has the sky's colour.
        var horizon = Palette.Hex("767B90");
        (air.Ambient, air.FogColour, air.FogDensity) = (Palette.Hex("55667A"), horizon, 0.0036f);
        air.Sky = new Material("Dawn") { Shading = Shading.Sky, Colour = Palette.Hex("3F7DBE") * 1.25f, Emission = horizon, Texture = clouds };
        air.SunHaze = Palette.Hex("FFA670") * 1.4f;
        // Neither cold in the shade nor in the film's room, into which it falls too.
        air.SkyLight = Palette.Hex("A09B94");
        air.Exposure = 0.6f;
        new SceneObject(world, "Sun") { LocalRotation = Angles.FromEuler(10, -139, 0) }.Add<Light>(sun =>
        {
            (sun.Kind, sun.IsFixed, sun.IsSharp, sun.Range) = (LightKind.Directional, true, true, 60);
            (sun.Colour, sun.Intensity) = (Palette.Hex("FFB874"), 3.4f);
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
            (shot.finalKine, shot.fadeAtEnd) = (true, false);
            // Once he has seen it to its end.
            shot.skippable = GameProgress.HasAchieved("treeEnding").Value;
            shot.Object.Add<FinalTreeKineController>(ending => ending.deviceCamController = film);
        });
    }
}

namespace Velorn.Scenes;

/// <summary>Objects that every level needs.</summary>
internal static class LevelParts
{
    /// <summary>Adds the player at the checkpoint "Start", and the objects that the game finds by name.</summary>
    public static Controls Build(World world, Action<Controls> setup)
    {
        new SceneObject(world, "Utils").Add<Utils>();
        var flashlight = new SceneObject(world, "Flashlight");
        var beam = flashlight.Add<Light>(light => (light.Enabled, light.Kind, light.Range, light.SpotAngle) = (false, LightKind.Spot, 12, 45));
        flashlight.Add<FlashlightController>(made => made.m_dynamicFlashlight = beam);
        new SceneObject(world, "GUI").Add<GUIController>();
        // Enabled by mini-games for their pages; it does not see the level.
        new SceneObject("Camera", new SceneObject(world, "2DGUI")).Add<Camera>(camera =>
            (camera.Enabled, camera.Mask, camera.Clear) = (false, 0, CameraClear.Nothing));
        new SceneObject(world, "Level").Add<LevelManager>();
        JetPacks.MarkLandings(world);
        return AddPlayer(world, world.FindAny(Checkpoints.Root)!.FindChild("Start")!.Position, setup);
    }

    public static Controls AddPlayer(World world, Vector3 place, Action<Controls> setup)
    {
        var player = PlayerTemplate.Build(world, place, setup);
        PlayerSounds.AddTo(player);
        TaserHand.AddTo(player.view.Head.FindChild("Gun")!.Get<GunController>()!);
        return player;
    }
}

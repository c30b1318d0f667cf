namespace Velorn.Tests;

/// <summary>Somebody who loads a saved game.</summary>
internal static class SavedGame
{
    /// <summary>May be called again, to go on from somewhere else.</summary>
    public static Robot GoOn(World world, GameScene level, string checkpoint, bool hasJetPack = false, int framesPerSecond = 60)
    {
        if (world.Scenes.All.Count == 0)
        {
            GameContent.AddTo(world);
            FrontEndTemplate.Build(world);
        }
        VelornSave.SaveKey("Last_Checkpoint", checkpoint, true);
        if (hasJetPack)
            VelornSave.SaveKey("Has_JetPack", "Yes", true);
        world.Scenes.Load(level);
        var robot = new Robot(world, 1f / framesPerSecond);
        robot.Pass(2);
        return robot;
    }
}

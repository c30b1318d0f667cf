/*
 * Brings a player to any checkpoint of the last chapter and holds the checks that its tests share.
 * Enter must run before robot or player is used, as both are null until then.
 */
using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>Somebody who plays the last chapter with keys and a mouse.</summary>
public abstract class Chapter5Test : GameTest
{
    /// <summary>The height of the stage, and of all floors behind it.</summary>
    private protected const float Floor = -1.6f;

    private protected Robot robot = null!;
    private protected Chapter5Player player = null!;

    private protected void Enter(string checkpoint, string level = "Level5", string with = "keys", int framesPerSecond = 60)
    {
        GameContent.AddTo(World);
        FrontEndTemplate.Build(World);
        // Saved before the load, because the level reads from it where he starts.
        VelornSave.SaveKey("Last_Checkpoint", checkpoint, true);
        World.Scenes.Load(level);
        var frame = 1f / framesPerSecond;
        // Only the exact word "gamepad" gives a pad; anything else means keys and mouse.
        robot = new Robot(World, frame) { Grip = with == "gamepad" ? new PadInHands(World) : new KeysAndMouse(World, frame) };
        player = new Chapter5Player(World, robot);
        robot.Pass(2.5f);
    }

    private protected static string Saved(string key) => VelornSave.GetString(key, "", true);

    /// <summary>
    /// Holds only after a first journey, as it expects cycle 2.
    /// </summary>
    private protected static void AssertBeginsAnew()
    {
        Assert.Equal(("Start", 1, 2), (Saved("Last_Checkpoint"), VelornSave.GetInt("Current_Level", 0, true), VelornSave.GetInt("Cycle_Count", 0, true)));
        Assert.True(VelornSave.GetBool("Game_Finished", false, true) && VelornSave.GetBool("LoopEnding_Finished", false, true));
        Assert.True(VelornSave.HasKey("PandoraLoopEndingDroppedPosition"));
    }
}

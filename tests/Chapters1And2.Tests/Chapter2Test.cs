/*
 * Loads a checkpoint of chapter 2 and moves the player about in a room's own coordinates; Enter
 * comes first, as it sets the robot that Stand and Place use.
 */
using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>Somebody who sees a room of chapter 2 for the first time.</summary>
public abstract class Chapter2Test : GameTest
{
    private protected Robot robot = null!;

    private protected SceneObject Enter(string checkpoint, string room)
    {
        robot = SavedGame.GoOn(World, GameScene.Level2, checkpoint);
        return World.Find("LevelDesign/" + room)!;
    }

    private protected void Stand(SceneObject room, float x, float y, float z)
    {
        // The player's position is 1.05 above the given height; Place doesn't take that off again.
        robot.Player.Object.Position = room.ToWorld(new Vector3(x, y + 1.05f, z));
        robot.Pass(0.1f);
    }

    private protected Vector3 Place(SceneObject room) => room.ToLocal(robot.Player.Object.Position);
}

/*
 * Solves two cube rooms at 30 and at 60 frames a second, to show that the solution does not hang
 * on the frame rate. Enter loads the checkpoint and sets the robot and the room, and must run
 * before the helpers. Cube, Walk and Put take places measured from the room and turn them into
 * world places for the robot.
 */
using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>Somebody solves the cube rooms of chapter 1 with keys and a mouse, as they are meant to be solved.</summary>
public sealed class CubeRoomTests : GameTest
{
    private Robot robot = null!;
    private SceneObject room = null!;

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    public void FirstWeight(int framesPerSecond)
    {
        Enter("Room5", "First weight", framesPerSecond);
        // Cubes are known only by where they stand at the start, so both are looked up before
        // anything is moved.
        var (weight, stair) = (Cube(2.8f, 4), Cube(2.6f, 8.6f));
        var door = room.GetInChildren<PorteScript>()!;
        Walk(2.8f, 2);
        robot.Take(weight);
        Put(new(-2.8f, 0, 3.7f), -2.8f, 1);
        robot.Pass(1);
        Assert.True(door.open);

        Walk(0, 5);
        Walk(0, 7.6f);
        robot.Take(stair);
        Put(new(0, 0, 9.7f), 0, 7);
        Walk(0, 9.7f, 1.1f);
        Walk(0, 12.4f, 2.2f);
        AssertStandsAt(1.8f);
        Walk(0, 15.5f);
        Assert.Equal("Room5_1", VelornSave.GetString("Last_Checkpoint", "", true));
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    public void ThreeBoxes(int framesPerSecond)
    {
        Enter("Room5_1", "Three boxes", framesPerSecond);
        // All three are picked out now, because once moved they could no longer be told apart by
        // place.
        var (free, low, high) = (Cube(2.4f, 7.4f), Cube(-7, 6), Cube(-7, 10.4f));
        // The first cube frees the second one.
        Walk(2.4f, 5.6f);
        robot.Take(free);
        Put(new(-2.6f, 0, 6), -2.6f, 4);
        Walk(-4.2f, 4.8f);
        robot.Take(low);
        Put(new(1, 0, 4), -1, 4);

        // Now it is a step for itself: onto the balcony, where the other plate is.
        robot.Take(free);
        // The first cube is taken off its plate only after the second has been brought out.
        Put(new(2.1f, 0, 2), 0, 2);
        robot.Take(low);
        Walk(2.1f, 2, 1.1f);
        Walk(4.2f, 2, 1.6f);
        AssertStandsAt(1.8f);
        Put(new(5.2f, 1.8f, 2), 5.2f, 4);

        // The last one is free. Then all three together make a stair.
        Walk(3.8f, 4);
        Walk(3, 6.5f);
        Walk(-4.4f, 9);
        robot.Take(high);
        Put(new(0, 0, 13.9f), 0, 11);
        Walk(3, 5.4f);
        robot.LookAt(free.Object.Position);
        robot.Take(free);
        // Set at 0.8, on top of the cube already there. With the last cube in front, the steps are
        // 0.8 and 1.6 high, which brings the ledge at 2.6 within a jump.
        Put(new(0, 0.8f, 13.9f), 0, 11);
        // From a little farther off one sees it over the edge.
        Walk(5.2f, 6.4f);
        robot.Take(low);
        Put(new(0, 0, 12.95f), 0, 10);
        Walk(0, 12.95f, 1.1f);
        Walk(0, 13.9f, 0.9f);
        Walk(0, 16.4f, 2);
        AssertStandsAt(2.6f);
    }

    private void Enter(string checkpoint, string name, int framesPerSecond)
    {
        GameContent.AddTo(World);
        FrontEndTemplate.Build(World);
        VelornSave.SaveKey("Last_Checkpoint", checkpoint, true);
        World.Scenes.Load("Level1");
        // The robot takes the length of a frame, so 30 frames a second become steps of 1/30
        // second.
        robot = new Robot(World, 1f / framesPerSecond);
        robot.Pass(2);
        room = World.Find("LevelDesign/" + name)!;
    }

    /// <summary>
    /// Takes the nearest cube, so a rough place will do. The 0.4 is half the 0.8 by which cubes
    /// stack.
    /// </summary>
    private BlocScript Cube(float x, float z) =>
        World.All<BlocScript>().MinBy(cube => Vector3.Distance(cube.Object.Position, room.ToWorld(new Vector3(x, 0.4f, z))))!;

    private void Walk(float x, float z, float jumpsAt = 0)
    {
        var place = room.ToWorld(new Vector3(x, 0, z));
        robot.WalkTo(place.X, place.Z, jumpsAt);
    }

    private void Put(Vector3 place, float fromX, float fromZ)
    {
        var from = room.ToWorld(new Vector3(fromX, 0, fromZ));
        robot.PutAt(room.ToWorld(place), new Vector2(from.X, from.Z));
    }

    /// <summary>
    /// Compares the body's middle, so half its height is added. The feet may be off by 0.05.
    /// </summary>
    private void AssertStandsAt(float height) =>
        Assert.Equal(height + PlayerTemplate.Height / 2, robot.Player.Object.Position.Y - room.Position.Y, 0.05f);
}

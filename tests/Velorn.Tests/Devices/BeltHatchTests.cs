/*
 * Drops one cube at 21 places and turns before the hatch, seven across by three along, and lets
 * the belt carry it each time. Places that fail are collected, so one run shows them all.
 */
using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>The belt in chapter 2 that takes cubes through a low hatch, wherever one lets them go before it.</summary>
public sealed class BeltHatchTests : GameTest
{
    [Fact]
    public void NoCubeIsCaughtByTheHatch()
    {
        GameContent.AddTo(World);
        World.Scenes.Load(GameScene.Level2);
        var robot = new Robot(World);
        robot.Pass(1);
        var room = World.Find("LevelDesign/Moving floors")!;
        var cube = World.All<BlocScript>().First(one => one.Object.Parent == room);
        var plate = World.All<BlocSwitchScript>().First(one => one.Object.Parent == room);
        var caught = new List<string>();
        foreach (var x in (float[])[-3.8f, -3.5f, -3, -2.6f, -2.2f, -1.7f, -1.4f])
        {
            foreach (var (z, turn) in ((float, float)[])[(16.2f, 0), (17.2f, 0), (17.4f, 20)])
            {
                cube.Object.SetPose(room.ToWorld(new Vector3(x, 0.42f, z)), room.Rotation * Angles.FromEuler(0, turn, 0));
                robot.Pass(5);
                // Arriving takes both: the cube lies on the plate, and it is at Z 20 or beyond,
                // measured from the room.
                if (plate.currentDroppedBloc != cube || room.ToLocal(cube.Object.Position).Z < 20)
                    caught.Add($"{x}, {z}, {turn}: {room.ToLocal(cube.Object.Position)}");
                // Lets go of the cube, so that the next drop starts with a free plate.
                plate.ForceDeactivate();
            }
        }
        Assert.Empty(caught);
    }
}

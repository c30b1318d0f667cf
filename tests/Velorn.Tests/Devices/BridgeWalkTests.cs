/*
 * Tests two bridges of the yard: one of light that carries a cube, and a folding one that the
 * player calls from a pedestal on either side. Each test checks the way with the bridge out and
 * with it gone or folded.
 */
namespace Velorn.Tests;

/// <summary>The yard's bridges, called, crossed and called back.</summary>
public sealed class BridgeWalkTests : YardTest
{
    [Fact]
    public void LightCarriesACubeAcrossAndLetsItFall()
    {
        var bay = World.Find("Yard/LightBridgeBay")!;
        var bridge = bay.FindChild("Light bridge")!.Get<BridgeController>()!;
        var cube = bay.FindChild("Cube")!;
        bridge.Deploy();
        Pass(1.5f);
        // Dropped 0.02 above the 0.4 at which it rests, and not pushed: the bridge alone must
        // bring it to Z 8 to 12.
        cube.Position = bay.ToWorld(new Vector3(0.3f, 0.42f, 4));
        Pass(3);
        Assert.InRange(cube.Position.Z, 8, 12);
        Assert.Equal(0.4f, cube.Position.Y, 0.05f);
        bridge.Retract();
        Pass(1);
        Assert.True(cube.Position.Y < -1);
    }

    [Fact]
    public void OneIsCalledAndCrossedBothWays()
    {
        var robot = new Robot(World);
        var bay = World.Find("Yard/BridgeBay")!;
        var bridge = bay.FindChild("Bridge")!.Get<BridgeController>()!;
        var calls = bay.Children.Where(child => child.Name == "Pedestal").ToArray();
        var x = bay.Position.X;

        // Folded, it bars the way.
        Player.Object.Position = new Vector3(x, 1.02f, 2);
        robot.Face(new Vector2(x, 10));
        Input.Press(Key.W);
        Pass(1);
        Input.Release(Key.W);
        // He has walked for a second from Z 2, so stopping short of 3.2 shows that something holds
        // him.
        Assert.InRange(Player.Object.Position.Z, 2.2f, 3.2f);

        Use(calls[0], 1.8f, 1.6f);
        Assert.True(bridge.deployed);
        robot.WalkTo(x, 2.6f);
        robot.WalkTo(x, 14);
        Use(calls[1], 1.8f, 14.6f);
        Assert.False(bridge.deployed);
        // The first use from the far side folded the bridge; this one calls it back for the
        // return.
        Use(calls[1], 1.8f, 14.6f);
        robot.WalkTo(x, 13.8f);
        robot.WalkTo(x, 2);
        Assert.Equal(1, Player.Object.Position.Y, 0.1f);

        void Use(SceneObject call, float side, float z)
        {
            robot.WalkTo(x + side, z);
            robot.LookAt(call.Position);
            robot.Press(Key.E);
            robot.Pass(3.2f);
        }
    }
}

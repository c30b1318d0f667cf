using Velorn.Game.Tests;
using Velorn.Scenes.Yard;

namespace Velorn.Tests;

/// <summary>The yard's folding bridge, called, crossed and called back.</summary>
public sealed class BridgeWalkTests : GameTest
{
    [Fact]
    public void ItIsCalledAndCrossedBothWays()
    {
        GameContent.AddTo(World);
        World.Scenes.Add(GameScene.DeviceYard, () => new DeviceYard());
        World.Scenes.Load(GameScene.DeviceYard);
        Pass(1.5f);
        var robot = new Robot(World);
        var bay = World.Find("Yard/BridgeBay")!;
        var bridge = bay.FindChild("Bridge")!.Get<BridgeController>()!;
        var calls = bay.Children.Where(child => child.Name == "Pedestal").ToArray();
        var x = bay.Position.X;

        // Folded, it bars the way.
        robot.Player.Object.Position = new Vector3(x, 1.02f, 2);
        robot.Face(new Vector2(x, 10));
        Input.Press(Key.W);
        Pass(1);
        Input.Release(Key.W);
        Assert.InRange(robot.Player.Object.Position.Z, 2.2f, 3.2f);

        Use(calls[0], 1.8f, 1.6f);
        Assert.True(bridge.deployed);
        robot.WalkTo(x, 2.6f);
        robot.WalkTo(x, 14);
        Use(calls[1], 1.8f, 14.6f);
        Assert.False(bridge.deployed);
        Use(calls[1], 1.8f, 14.6f);
        robot.WalkTo(x, 13.8f);
        robot.WalkTo(x, 2);
        Assert.Equal(1, robot.Player.Object.Position.Y, 0.1f);

        void Use(SceneObject call, float side, float z)
        {
            robot.WalkTo(x + side, z);
            robot.LookAt(call.Position);
            robot.Press(Key.E);
            robot.Pass(3.2f);
        }
    }
}

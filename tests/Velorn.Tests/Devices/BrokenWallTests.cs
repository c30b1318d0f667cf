using Velorn.Game.Tests;
using Velorn.Scenes.Yard;

namespace Velorn.Tests;

public sealed class BrokenWallTests : GameTest
{
    /// <summary>Through the rubble while it still lies there, and back when it is gone.</summary>
    [Fact]
    public void OneWalksThroughWhereAWallFell()
    {
        GameContent.AddTo(World);
        World.Scenes.Add(GameScene.DeviceYard, () => new DeviceYard());
        World.Scenes.Load(GameScene.DeviceYard);
        var robot = new Robot(World);
        robot.Pass(1.5f);
        var wall = World.Find("Yard/BreakingBay/Brick wall")!;
        robot.Player.Object.Position = wall.Position + new Vector3(0, PlayerTemplate.Height / 2 + 0.02f, -3);
        robot.Pass(0.3f);
        // Where four bricks meet.
        Assert.True(World.Physics.RayCast(wall.Position + new Vector3(0, 1.2f, -3), Vector3.UnitZ, 50, out var hit, GameLayers.Shot, hitTriggers: false));
        Assert.Same(wall, hit.Object.Parent);
        wall.Get<DestructibleWall>()!.OnShot(wall.Position + new Vector3(1.5f, 1.2f, -0.15f), Vector3.UnitZ);
        robot.Pass(0.6f);
        robot.WalkTo(wall.Position.X, wall.Position.Z + 2);
        Assert.Equal(PlayerTemplate.Height / 2, robot.Player.Object.Position.Y, 0.05f);
        robot.Pass(9);
        robot.WalkTo(wall.Position.X, wall.Position.Z - 2);
    }
}

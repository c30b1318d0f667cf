using Velorn.Game.Tests;
using Velorn.Scenes.Yard;

namespace Velorn.Tests;

public sealed class BrokenWallTests : GameTest
{
    /// <summary>What stands around the opening would only cost him a shot.</summary>
    [Fact]
    public void OnlyAWholeWallIsATarget()
    {
        var (robot, wall) = EnterYard();
        robot.Player.ActivateWeapon();
        robot.Grip.Hold(Robot.Actions.Aim, true);
        robot.Follow(() => wall.ToWorld(new(1.5f, 1.6f, -0.15f)), 1.5f);
        Assert.True(GunController.Instance!.showScreen);
        wall.Get<DestructibleWall>()!.OnShot(wall.ToWorld(new(0, 1.2f, -0.15f)), Vector3.UnitZ);
        robot.Follow(() => wall.ToWorld(new(1.5f, 1.6f, -0.15f)), 1.5f);
        Assert.Equal("Standing Brickwork", GunController.Instance.currentlyAimedTarget?.Name);
        Assert.False(GunController.Instance.showScreen);
    }

    /// <summary>Through the rubble while it still lies there, and back when it is gone.</summary>
    [Fact]
    public void OneWalksThroughWhereAWallFell()
    {
        var (robot, wall) = EnterYard();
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

    /// <summary>The bricks that stand beside the opening reach into it by half their length, in every other row.</summary>
    [Fact]
    public void OneWalksThroughAllOfTheOpening()
    {
        var (robot, wall) = EnterYard();
        wall.Get<DestructibleWall>()!.OnShot(wall.Position + new Vector3(0, 1.2f, -0.15f), Vector3.UnitZ);
        robot.Pass(9);
        foreach (var x in (ReadOnlySpan<float>)[-1.1f, -0.95f, 0, 0.95f, 1.1f])
        {
            robot.Player.Object.Position = wall.Position + new Vector3(x, PlayerTemplate.Height / 2 + 0.02f, -1.2f);
            robot.Face(new(wall.Position.X + x, wall.Position.Z + 5));
            robot.Press(Robot.Actions.MoveForwards, 1);
            Assert.True(robot.Player.Object.Position.Z > wall.Position.Z + 1, $"Stopped {x} m beside its middle");
        }
    }

    /// <summary>He stands before the wall.</summary>
    private (Robot Robot, SceneObject Wall) EnterYard()
    {
        GameContent.AddTo(World);
        World.Scenes.Add(GameScene.DeviceYard, () => new DeviceYard());
        World.Scenes.Load(GameScene.DeviceYard);
        var robot = new Robot(World);
        robot.Pass(1.5f);
        var wall = World.Find("Yard/BreakingBay/Brick wall")!;
        robot.Player.Object.Position = wall.Position + new Vector3(0, PlayerTemplate.Height / 2 + 0.02f, -3);
        robot.Pass(0.3f);
        return (robot, wall);
    }
}

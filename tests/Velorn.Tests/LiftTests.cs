using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>Nobody dies of standing badly on a lift.</summary>
public sealed class LiftTests : GameTest
{
    /// <summary>How far beyond the edge his middle is, as far out as the ground still holds him.</summary>
    private const float Beyond = 0.05f;

    private const float SlowFrame = 1 / 20f;

    [Theory]
    [InlineData(GameScene.Level1)]
    [InlineData(GameScene.Level2)]
    [InlineData(GameScene.Level4)]
    public void WhoeverStandsAtTheEdgeArrives(GameScene chapter)
    {
        SavedGame.GoOn(World, chapter, "Start");
        // On a slow machine, whose steps are long.
        var robot = new Robot(World, SlowFrame);
        // Lets the last lift of chapter 2 out of its hall.
        foreach (var cores in World.All<PowerCoreSlotsGroup>())
            cores.onAllInserted.Fire();
        robot.Pass(3);
        var lifts = World.All<MovingPlatformController>().Where(one => one.Object.Tag == "Lift").ToArray();
        Assert.NotEmpty(lifts);
        foreach (var lift in lifts)
        {
            var (from, to) = (lift.Object.Position, lift.currentWaypoint!.Position);
            var half = ((BoxCollider)lift.platformCollider!).Size / 2 + new Vector3(Beyond);
            foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(1, 0), (1, 1), (0, 1), (-1, 1), (-1, 0), (-1, -1), (0, -1), (1, -1)])
            {
                var feet = from + Vector3.Transform(new Vector3(x * half.X, 0, z * half.Z), lift.Object.Rotation);
                if (to.Y > from.Y && IsUnderAnEdge(lift, feet, to.Y - from.Y))
                    Ride(robot, lift, feet, to);
            }
        }
    }

    /// <summary>There is room to stand, but not all the way up.</summary>
    private bool IsUnderAnEdge(MovingPlatformController lift, Vector3 feet, float rise)
    {
        const float Radius = PlayerTemplate.Radius, Step = 0.1f;
        var (low, high) = (feet + new Vector3(0, Radius + Step, 0), feet + new Vector3(0, PlayerTemplate.Height - Radius, 0));
        return !World.Physics.CapsuleCast(low, high, Radius, Vector3.UnitY, 0.1f, out _, GameLayers.Ground, hitTriggers: false)
            && World.Physics.CapsuleCast(low, high, Radius, Vector3.UnitY, rise, out var edge, GameLayers.Ground, hitTriggers: false)
            && edge.Object.GetInParents<MovingPlatformController>() != lift;
    }

    private static void Ride(Robot robot, MovingPlatformController lift, Vector3 feet, Vector3 to)
    {
        var start = lift.Object.Position;
        robot.Player.Object.Position = feet + new Vector3(0, PlayerTemplate.Height / 2 + 0.03f, 0);
        robot.Pass(0.3f);
        if (!lift.playerOnThisPlatform)
            return;
        lift.Activate();
        for (var waited = 0f; lift.activated; waited += SlowFrame)
        {
            Assert.True(robot.Player.health.IsAlive, $"{lift.Object.Path} crushes who stands at {feet - start} when it is {lift.Object.Position.Y - start.Y:0.0} m up");
            Assert.True(waited < 60);
            robot.Step();
        }
        // Back again without him.
        robot.Player.Object.Position = to + new Vector3(0, 20, 0);
        lift.Activate();
        lift.Object.Position = lift.currentWaypoint!.Position;
        robot.Pass(0.1f);
    }
}

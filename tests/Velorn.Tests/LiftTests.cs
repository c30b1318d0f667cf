using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>Nobody dies of standing badly on a lift, and nobody fears to fall off.</summary>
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

    /// <summary>Else its edge looks open, although a pane keeps him in, and he takes the bars of the shaft, which pass him, for its railing.</summary>
    [Fact]
    public void ARailingTravelsWithWhoeverLooksOutOfALift()
    {
        const float Waist = 1, Knee = 0.3f, Head = 2.2f;
        SavedGame.GoOn(World, GameScene.Level4, "Start");
        List<MovingPlatformController> open = [];
        foreach (var lift in World.All<MovingPlatformController>().Where(one => one.Object.Tag == "Lift").ToArray())
        {
            var (from, to) = (lift.Object.Position, lift.currentWaypoint!.Position);
            foreach (var way in (ReadOnlySpan<float>)[0, 0.25f, 0.5f, 0.75f, 1])
                foreach (var side in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ])
                {
                    lift.Object.Position = Vector3.Lerp(from, to, way);
                    var (feet, outwards) = (lift.Object.Position, Vector3.Transform(side, lift.Object.Rotation));
                    // Where a door is, one leaves it.
                    if (!World.Physics.RayCast(feet + new Vector3(0, Waist, 0), outwards, 2.5f, out var pane, 1 << GameLayers.Glass))
                        continue;
                    open.Add(lift);
                    var where = $"{lift.Object.Path}, {feet.Y - from.Y:0.0} m up";
                    Assert.True(World.Physics.RayCast(feet + new Vector3(0, Waist, 0), outwards, pane.Distance, out var railing, 1 << GameLayers.PlayerCollisionOnly)
                        && railing.Object.GetInParents<MovingPlatformController>() == lift, $"No railing before the pane: {where}");
                    // On the way bars may pass, but none stays before his eyes.
                    var outside = pane.Point + outwards * 0.05f - new Vector3(0, Waist, 0);
                    var bar = World.All<MeshRenderer>().FirstOrDefault(part => way is 0 or 1 && part.Bounds.Size.Y < Knee
                        && part.Bounds.Crosses(outside + new Vector3(0, Knee, 0), outside + new Vector3(0, Head, 0)));
                    Assert.True(bar == null, $"{bar?.Object.Path} lies across the view: {where}");
                }
            lift.Object.Position = from;
        }
        Assert.Equal(3, open.Distinct().Count());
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

namespace Velorn.Game.Tests.Player;

public sealed class PlatformTests : PlayerTest
{
    private static readonly Vector3 Speed = new(0, 0, 3);

    private MovingPlatformController BuildPlatform(Vector3 speed)
    {
        var platform = Block("Platform", new Vector3(0, 2.5f, 0), new Vector3(4, 1, 4));
        platform.Tag = "MovingPlatform";
        var target = new SceneObject("Waypoint") { Position = platform.Position + speed * 100 };
        target.Add<Waypoint>();
        var controller = platform.Add<MovingPlatformController>(made =>
        {
            (made.movingSpeed, made.activated) = (speed.Length(), speed != Vector3.Zero);
            (made.currentWaypoint, made.platformCollider) = (target, platform.Get<BoxCollider>());
        });
        Player.Object.Position = new Vector3(0, 4.05f, 0);
        Pass(0.5f);
        return controller;
    }

    [Theory]
    [InlineData(0, 3)]
    [InlineData(2, 1)]
    [InlineData(-2, 1)]
    public void ThePlayerRidesAlong(float up, float forward)
    {
        var platform = BuildPlatform(new Vector3(0, up, forward)).Object;
        var place = Player.Object.Position - platform.Position;
        for (var i = 0; i < 45; i++)
        {
            PassFrames(1);
            Assert.True(Vector3.Distance(place, Player.Object.Position - platform.Position) < 0.06f);
            Assert.True(Player.ride.IsOn);
        }
    }

    [Fact]
    public void LeavingAPlatformKeepsMostOfItsSpeed()
    {
        var platform = BuildPlatform(Speed);
        Assert.Same(platform, Player.ride.Platform);
        Assert.True(platform.playerOnThisPlatform);

        Player.Object.Position += new Vector3(0, 2, 0);
        Pass(0.3f);
        Assert.Equal(0.8f * 3, Player.ride.Momentum.Z, 0.01f);
        Assert.False(platform.playerOnThisPlatform);
    }

    [Theory]
    [InlineData(0, 3)]
    [InlineData(1, 1.5f)]
    [InlineData(-1, 0)]
    public void AJumpTakesThePlatformsSpeedAlong(int walk, float taken)
    {
        BuildPlatform(Speed);
        if (walk != 0)
            Input.Press(walk > 0 ? Key.W : Key.S);
        Pass(0.2f);
        Player.jump.Start();
        Assert.Equal(taken, Player.ride.Momentum.Z, 0.01f);
    }

    [Fact]
    public void ARisingPlatformLiftsTheJump()
    {
        BuildPlatform(new Vector3(0, 2, 0)).maxVerticalJumpPositiveBoost = 1.5f;
        Player.jump.Start();
        Assert.Equal(1.2f * 1.5f, Player.ride.Momentum.Y, 0.01f);
    }

    [Fact]
    public void APlatformComingAtThePlayerPushesHim()
    {
        var platform = BuildPlatform(Vector3.Zero);
        Player.Object.Position = new Vector3(0, 1.01f, 5);
        Pass(0.5f);
        platform.Object.Position = new Vector3(0, 1, 2.6f);
        platform.currentVelocity = new Vector3(0, 0, 0.05f);
        Player.push.Enter(platform);
        Player.push.PushAside();
        Assert.Equal(5.05f, Player.Object.Position.Z, 0.001f);

        // One that goes away pushes a moment longer and then lets go.
        platform.currentVelocity = new Vector3(0, 0, -0.05f);
        Player.push.PushAside();
        Assert.Equal(5, Player.Object.Position.Z, 0.001f);
        Player.push.PushAside();
        Player.push.PushAside();
        Assert.Equal(5, Player.Object.Position.Z, 0.001f);
    }

    [Fact]
    public void AConveyorMovesWhoStandsOnIt()
    {
        Floor.Tag = "MovePlayer";
        Floor.Add<MovePlayer>(conveyor => conveyor.moveSpeed = new Vector3(2, 0, 0));
        var from = Player.Object.Position.X;
        Pass(1);
        Assert.Equal(2, Player.Object.Position.X - from, 0.05f);
    }
}

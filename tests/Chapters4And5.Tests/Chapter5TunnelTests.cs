namespace Velorn.Tests;

/// <summary>With the box in his hands he runs home through the dark, while the floor falls behind him.</summary>
public sealed class Chapter5TunnelTests : Chapter5Test
{
    [Fact]
    public void WhoFallsWithTheBoxGoesOnInTheDarkCorridor()
    {
        Enter("LoopEnding_CorridorStart");
        Assert.Equal("Task_Level5_LoopEnding_CorridorStart", InGameUIManager.Instance.CurrentTask);
        player.CatchTheBox();
        // He hears it break behind him, where it is soon gone, and not under him.
        robot.Pass(3);
        var at = robot.Player.Object.Position;
        Assert.Equal((false, true), (HasFloor(at.X - 11), HasFloor(at.X - 3)));
        // He stays where the floor falls, and that is soon.
        PassUntil(() => !robot.Player.health.IsAlive, 9);
        PassUntil(() => robot.Player.respawn.HasWoken, 10);
        robot.Pass(3);
        Assert.True(World.Find("LevelDesign/Loop/Machine")?.ActiveInHierarchy);
        InGameUIManager.Instance.achievementCard.Announce("firstDeath");
        // He has the box, and can look around as long as he does not run.
        robot.Pass(15);
        Assert.True(robot.Player.belongings.HasPandoraBox);
        Assert.False(robot.Player.control.IsHeldBy(HeldBy.Darkness));
        // That is told when he has time to read.
        Assert.Contains("firstDeath", InGameUIManager.Instance.achievementCard.Waiting);
        player.RunHome();
        AssertBeginsAnew();

        bool HasFloor(float x) => World.Physics.RayCast(new(x, Floor + 1, 35.9f), -Vector3.UnitY, 2, GameLayers.Ground, hitTriggers: false);
    }

    [Fact]
    public void WhoDiesInTheTunnelBeginsWhereHisRunBegan()
    {
        Enter("LoopEnding_CorridorStart");
        player.CatchTheBox();
        var began = robot.Player.Object.Position.X;
        for (var time = 0; time < 2; time++)
        {
            robot.Player.KillCharacter();
            PassUntil(() => robot.Player.respawn.HasWoken, 10);
            robot.Pass(2);
            Assert.Equal(began, robot.Player.Object.Position.X, 0.3f);
        }
    }

    /// <summary>Whoever runs without jumping stumbles through the first gap, and the second one is as deep as it looks.</summary>
    [Theory]
    [InlineData(12)]
    [InlineData(60)]
    [InlineData(144)]
    public void TheFirstGapLetsOneOutAgain(int framesPerSecond)
    {
        FallIntoTheFirstGap(framesPerSecond);
        var player = robot.Player;
        PassUntil(() => player.character.Grounded && player.Object.Position.X > 54.6f, 1.5f);
        Assert.Equal(Floor + 1, player.Object.Position.Y, 0.06f);
        Assert.True(player.belongings.HasPandoraBox);
        PassUntil(() => InGameUIManager.Instance.IsTutorialActive(InGameUIManager.Tutorials.JUMP), 1.5f);
        PassUntil(() => !player.health.IsAlive, 3.5f);
    }

    [Fact]
    public void OneWalksBackOutOfTheFirstGap()
    {
        FallIntoTheFirstGap(60);
        World.Input.Feed.Release(Key.W);
        robot.WalkTo(50, 35.9f);
        Assert.Equal(Floor + 1, robot.Player.Object.Position.Y, 0.06f);
    }

    private void FallIntoTheFirstGap(int framesPerSecond)
    {
        Enter("LoopEnding_Run");
        robot = new Robot(World, 1f / framesPerSecond);
        robot.Pass(4);
        robot.Face(new(100, 35.9f));
        World.Input.Feed.Press(Key.W);
        PassUntil(() => robot.Player.Object.Position.Y < Floor + 0.7f, 5);
    }

    /// <summary>However long the frames are, and wherever the last one on the floor ends.</summary>
    [Theory]
    [InlineData(0.016f, 0.04f)]
    [InlineData(0.033f, 0.033f)]
    [InlineData(0.05f, 0.05f)]
    [InlineData(0.08f, 0.08f)]
    [InlineData(0.02f, 0.1f)]
    [InlineData(0.1f, 0.1f)]
    public void NobodyRunsOverTheSecondGap(float shortest, float longest)
    {
        Enter("LoopEnding_Run");
        robot.Pass(1);
        var (player, random) = (robot.Player, new Random(3));
        for (var i = 0; i < 40; i++)
        {
            player.Object.Position = new(56 + i * 0.015f, Floor + 1.05f, 35.9f);
            robot.Face(new(100, 35.9f));
            World.Input.Feed.Press(Key.W);
            while (player.Object.Position.Y > Floor - 0.5f)
            {
                World.Advance(float.Lerp(shortest, longest, random.NextSingle()));
                Assert.InRange(player.Object.Position.X, 55, 64.2f);
            }
            World.Input.Feed.Release(Key.W);
        }
    }

    /// <summary>
    /// The card comes only where one has to jump, and there a jump leads across that follows as soon as one can read it, or as late
    /// as possible.
    /// </summary>
    [Theory]
    [InlineData(0.35f)]
    [InlineData(0.6f)]
    public void WhoJumpsWhenToldComesAcross(float thinks)
    {
        Enter("LoopEnding_Run");
        robot.Pass(1.5f);
        robot.Face(new(100, 35.9f));
        World.Input.Feed.Press(Key.W);
        PassUntil(() => InGameUIManager.Instance.IsTutorialActive(InGameUIManager.Tutorials.JUMP), 12);
        Assert.InRange(robot.Player.Object.Position.X, 54.6f, 62);
        robot.Pass(thinks);
        robot.Press(Key.Space);
        PassUntil(() => robot.Player.character.Grounded && robot.Player.Object.Position.X > 65, 2);
    }

    /// <summary>However late one jumps, one comes down on the next tile or falls: nobody hangs on its edge.</summary>
    [Theory]
    [InlineData(59.2f)]
    [InlineData(60)]
    [InlineData(61)]
    [InlineData(62)]
    [InlineData(62.7f)]
    public void NobodyHangsOnTheEdgeOfAGap(float jumpsAt)
    {
        Enter("LoopEnding_Run");
        robot.Pass(1.5f);
        var player = robot.Player;
        player.Object.Position = new(56, Floor + 1.05f, 35.9f);
        robot.Face(new(100, 35.9f));
        World.Input.Feed.Press(Key.W);
        PassUntil(() => player.Object.Position.X > jumpsAt, 3);
        World.Input.Feed.Press(Key.Space);
        PassUntil(() => !player.health.IsAlive || player.character.Grounded && player.Object.Position.X > 65, 3);
    }

    /// <summary>
    /// Nobody who sees the gap and jumps at once falls short of its far side. From further back he comes down long before it, and can jump
    /// again.
    /// </summary>
    [Theory]
    [InlineData(60)]
    [InlineData(20)]
    public void AJumpFromAnywhereOnTheLastTileLeadsAcross(int framesPerSecond)
    {
        Enter("LoopEnding_Run");
        robot.Pass(1.5f);
        robot = new Robot(World, 1f / framesPerSecond);
        var player = robot.Player;
        var fallen = new List<string>();
        for (var jumpsAt = 54.8f; jumpsAt < 62.2f; jumpsAt += 0.2f)
        {
            player.Object.Position = new(54.4f, Floor + 1.05f, 35.9f);
            robot.Face(new(100, 35.9f));
            World.Input.Feed.Press(Key.W);
            while (player.Object.Position.X < jumpsAt)
                robot.Step();
            robot.Press(Key.Space, 0.3f);
            while (!player.character.Grounded && player.Object.Position.Y > Floor)
                robot.Step();
            if (player.Object.Position.Y < Floor + 0.9f || player.Object.Position.X is > 61 and < 63.9f)
                fallen.Add($"{jumpsAt:0.0}");
            World.Input.Feed.Release(Key.W);
            robot.Pass(0.2f);
        }
        Assert.Empty(fallen);
    }
}

namespace Velorn.Tests;

/// <summary>In the museum the box flees from whoever runs after it, and comes to whoever turns his back.</summary>
public sealed class Chapter5BoxTests : Chapter5Test
{
    /// <summary>In one slow frame a runner comes into reach of it.</summary>
    [Fact]
    public void TheBoxFleesFromWhoIsSuddenlyThere()
    {
        Enter("LoopEnding_CorridorStart");
        var box = World.Find("PandorasBox2")!.Get<BlocScript>()!;
        robot.WalkTo(12, 35.9f);
        robot.Face(new(60, 35.9f));
        robot.Pass(0.5f);
        robot.Player.Object.Position = robot.Player.Object.Position with { X = box.Object.Position.X - 3.6f };
        robot.LookAt(box.Object.Position);
        robot.Pass(1);
        Assert.False(box.activationIcon);
        Assert.Equal(5, box.Object.Position.X - robot.Player.Object.Position.X, 0.2f);
    }

    /// <summary>What counts is the way along the hall. It is so each time.</summary>
    [Theory]
    [InlineData(-1.9f, 28)]
    [InlineData(-1.3f, 28)]
    [InlineData(1.3f, 23.2f)]
    [InlineData(1.9f, 32.4f)]
    public void TheBoxComesToWhoTurnsHisBackBesideTheHallsMiddle(float aside, float along)
    {
        Enter("LoopEnding_CorridorStart");
        for (var visit = 0; visit < 2; visit++)
        {
            var box = World.Find("PandorasBox2")!.Get<BlocScript>()!;
            robot.WalkTo(14, 35.9f);
            robot.WalkTo(along, 35.9f);
            robot.Face(new(60, 35.9f));
            HoldUntil(aside < 0 ? Robot.Actions.MoveRight : Robot.Actions.MoveLeft, () => MathF.Abs(robot.Player.Object.Position.Z - 35.9f) > MathF.Abs(aside) - 0.1f);
            // The first time he looks round too soon, and it runs again.
            foreach (var patience in (ReadOnlySpan<float>)[0.2f, 3])
            {
                Assert.Equal(5, Distance(), 0.3f);
                robot.Face(new(0, robot.Player.Object.Position.Z));
                robot.Pass(patience);
                robot.Face(new(60, robot.Player.Object.Position.Z));
                robot.Pass(0.6f);
            }
            Assert.InRange(Distance(), 1.5f, 2.5f);
            robot.Take(box);
            World.Scenes.Load("Level5");
            robot = new Robot(World);
            robot.Pass(4);

            float Distance() => box.Object.Position.X - robot.Player.Object.Position.X;
        }

        void HoldUntil(InputAction action, Func<bool> isThere)
        {
            robot.Grip.Hold(action, true);
            PassUntil(isThere, 3);
            robot.Grip.Hold(action, false);
            robot.Pass(0.3f);
        }
    }

    /// <summary>Who runs along the cases and looks at them does not catch it, but who turns his back at the rope does.</summary>
    [Fact]
    public void TheBoxFleesFromARunnerAndIsCaughtAtTheRope()
    {
        Enter("LoopEnding_CorridorStart");
        var box = World.Find("PandorasBox2")!.Get<BlocScript>()!;
        robot.WalkTo(16, 35.9f);
        robot.Face(new(16, 60));
        robot.Grip.Hold(Robot.Actions.MoveRight, true);
        for (var waited = 0f; robot.Player.Object.Position.X < 43; waited += 0.1f)
        {
            Assert.True(waited < 10 && box.Object.Position.X > robot.Player.Object.Position.X + 4, $"The box is at {box.Object.Position}, he at {robot.Player.Object.Position}");
            robot.Pass(0.1f);
        }
        robot.Grip.Hold(Robot.Actions.MoveRight, false);
        robot.Face(new(0, 35.9f));
        robot.Pass(3);
        robot.Take(box);
    }
}

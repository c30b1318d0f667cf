namespace Velorn.Tests;

/// <summary>The wet floor, and the door that lives on the same current.</summary>
public sealed class Chapter2RegulatorTests : Chapter2Test
{
    private SceneObject room = null!;

    private bool IsDeadly => room.GetInChildren<ElectrifiedGroundController>(includeInactive: true)!.GetState();

    private bool IsOpen => room.GetInChildren<PorteScript>()!.open;

    private InterrupteurController Ring => room.GetAllInChildren<InterrupteurController>().Single(one => one.Object.Name == "Target");

    /// <summary>The current is on for whoever comes, and as the player leaves it for whoever starts later.</summary>
    [Theory]
    [InlineData("NewRoom2", true, false)]
    [InlineData("NewRoom2_1", false, false)]
    [InlineData("Room2", true, true)]
    public void FloorAndDoorAreAsTheyWereLeft(string checkpoint, bool isOn, bool isRingAwake)
    {
        room = Enter(checkpoint, "Regulator");
        robot.Pass(1.5f);
        Assert.Equal((isOn, isOn, isRingAwake), (IsDeadly, IsOpen, Ring.canBeUsed));
    }

    [Fact]
    public void TheRingAnswersNobodyWhoHasNotAsked()
    {
        room = Enter("NewRoom2_1", "Regulator");
        robot.Pass(3);
        robot.Grip.Hold(Robot.Actions.Aim, true);
        robot.Follow(() => Ring.Object.Position, 1);
        robot.Press(Robot.Actions.Shoot, 0.1f);
        // But it blinks.
        PassUntil(() => Ring.Object.FindChild("Blink/Eye")!.Active, 1);
        PassUntil(() => !Ring.Object.FindChild("Blink/Eye")!.Active, 2);
        robot.Grip.Hold(Robot.Actions.Aim, false);
        robot.Pass(2);
        Assert.False(IsOpen);
        Stand(room, 4, 0, 12.5f);
        robot.Pass(2);
        Shoot();
        Assert.True(IsOpen && IsDeadly);
    }

    /// <summary>He switches it on from the wrong side, and off again.</summary>
    [Fact]
    public void TheWrongSideIsNoTrap()
    {
        room = Enter("NewRoom2_1", "Regulator");
        for (var time = 0; time < 2; time++)
        {
            Stand(room, 0, 0, 12);
            robot.Pass(2);
            Stand(room, 0, 0, 2);
            Shoot();
            Assert.True(IsOpen && IsDeadly);
            Shoot();
            Assert.False(IsOpen || IsDeadly);
        }
        Stand(room, -3.6f, 0, 12);
        Shoot();
        Assert.True(IsOpen);
    }

    /// <summary>The current waits until he is out of the water, to its very edge.</summary>
    [Theory]
    [InlineData(7.5f)]
    [InlineData(4.5f)]
    [InlineData(10.4f)]
    public void NobodyKillsHimselfWithHisOwnShot(float at)
    {
        room = Enter("NewRoom2_1", "Regulator");
        Stand(room, 0, 0, 12);
        robot.Pass(2);
        Stand(room, 0, 0, at);
        Shoot();
        robot.Pass(2);
        Assert.False(IsOpen || IsDeadly);
        Stand(room, 0, 0, 10.9f);
        robot.Pass(1);
        Assert.True(IsOpen && IsDeadly);
        Assert.False(robot.Player.health.IsLow());
        Assert.Equal(100, robot.Player.health.Points, 1f);
    }

    /// <summary>Its door is open: somebody will try.</summary>
    [Fact]
    public void NobodyLeapsOverTheWetFloor()
    {
        room = Enter("NewRoom2", "Regulator");
        Stand(room, -3.6f, 0, 0.6f);
        var ahead = room.ToWorld(new Vector3(-3.6f, 0, 20));
        robot.Face(new Vector2(ahead.X, ahead.Z));
        robot.Grip.Hold(Robot.Actions.MoveForwards, true);
        // As late as he can, before the edge throws him back.
        PassUntil(() => Place(room).Z > 4.15f, 3);
        robot.Press(Robot.Actions.Jump, 0.4f);
        robot.Pass(1);
        Assert.False(robot.Player.health.Lives);
    }

    [Fact]
    public void SheSpeaksOfTheDeskWhileItIsOpen()
    {
        Enter("NewRoom2", "Regulator");
        World.All<ActivateButtonQTController>(includeInactive: true).Single().attachedSwitch!.Get<InterrupteurController>()!.ActivateSwitch();
        robot.Pass(0.5f);
        Assert.True(robot.Player.control.IsInMiniGame && InGameUIManager.Instance.subtitlesObj!.Active);
        Assert.Equal(World.Texts.Get("Regulator1"), InGameUIManager.Instance.subtitles.words.Text);
    }

    /// <summary>He may not have seen it yet. But nobody crosses it, and whoever leaps into its middle dies.</summary>
    [Fact]
    public void TheWetFloorThrowsBackWhoeverRunsIn()
    {
        room = Enter("NewRoom2", "Regulator");
        for (var time = 0; time < 2; time++)
        {
            var ahead = room.ToWorld(new Vector3(0, 0, 20));
            robot.Face(new Vector2(ahead.X, ahead.Z));
            robot.Press(Robot.Actions.MoveForwards, 10);
            Assert.True(robot.Player.health is { Lives: true } health && !health.IsLow());
            Assert.InRange(Place(room).Z, 1.5f, 5);
            Stand(room, 0, 0.2f, 7);
            Assert.False(robot.Player.health.Lives);
            PassUntil(() => robot.Player.respawn.HasWoken && robot.Player.health.Lives, 20);
            robot.Pass(3);
            room = World.Find("LevelDesign/Regulator")!;
        }
    }

    /// <summary>Until the door has moved.</summary>
    private void Shoot()
    {
        Ring.LaserHit();
        robot.Pass(1.5f);
    }
}

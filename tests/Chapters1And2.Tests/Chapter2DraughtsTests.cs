/*
 * Plays moves over the floating islands of the room "Draughts" and checks from height, distance or
 * state how each of them ends. The tests enter at checkpoint Room3, and the room they get is the
 * frame for what Stand takes and Place gives, while LookAt wants world positions made with
 * ToWorld. A held action lasts until it is released, so the tests hold it, let time pass and
 * release it again. After a death the room has to be looked up anew.
 */
namespace Velorn.Tests;

/// <summary>The islands over the abyss, and the draughts that carry him up.</summary>
public sealed class Chapter2DraughtsTests : Chapter2Test
{
    /// <summary>Under the island he sees no way up, and steps back to find it.</summary>
    [Fact]
    public void WhoLandsBelowAnIslandDoesNotBackOffItsCollar()
    {
        var room = Enter("Room3", "Draughts");
        Stand(room, 0, -3.2f, 14.6f);
        var island = room.ToWorld(new Vector3(0, -1.5f, 18));
        robot.LookAt(island);
        robot.Press(Robot.Actions.MoveBackwards, 2);
        // Place reads about 1 above the ground that was given to Stand. The collar at -3.2 gives
        // -2.3 to -2, so a lower value would mean that he has stepped off it. The island's top at
        // 0 gives 0.9 to 1.2 below.
        Assert.InRange(Place(room).Y, -2.3f, -2);
        robot.Grip.Hold(Robot.Actions.Jump, true);
        PassUntil(() => Place(room).Y > 2, 4);
        robot.Press(Robot.Actions.MoveForwards, 0.9f);
        robot.Grip.Hold(Robot.Actions.Jump, false);
        robot.Pass(2);
        Assert.InRange(Place(room).Y, 0.9f, 1.2f);
    }

    /// <summary>Close beside it, and pressed against it all the way, also if he does not look at its middle.</summary>
    [Theory]
    [InlineData(1.9f, 0)]
    [InlineData(0, -1.9f)]
    [InlineData(1.4f, -1.4f)]
    [InlineData(1.4f, -1.4f, 0.3f)]
    [InlineData(1.4f, -1.4f, -0.3f)]
    public void WhoRisesBesideTheTubeComesOntoIt(float aside, float ahead, float past = 0)
    {
        var room = Enter("Room3", "Draughts");
        var tube = room.FindChild("Tube")!.LocalPosition;
        Stand(room, tube.X + aside, 0, tube.Z + ahead);
        // The shift goes to both axes and turns his way off the middle. From 1.4, -1.4 with 0.3 he
        // heads along -1.1, 1.7 instead of -1.4, 1.4.
        robot.LookAt(room.ToWorld(new Vector3(tube.X + past, 1.7f, tube.Z + past)));
        robot.Grip.Hold(Robot.Actions.MoveForwards, true);
        robot.Pass(0.5f);
        // He has walked for half a second by now, so that he is pressed against the tube before he
        // rises.
        robot.Grip.Hold(Robot.Actions.Jump, true);
        PassUntil(() => Place(room).Y > 6, 6);
        robot.Pass(0.4f);
        robot.Grip.Hold(Robot.Actions.Jump, false);
        robot.Grip.Hold(Robot.Actions.MoveForwards, false);
        robot.Pass(2);
        Assert.InRange(Place(room).Y, 5.5f, 5.9f);
    }

    /// <summary>Its bars carry him, and let his shots through.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1.1f, 0)]
    [InlineData(0, -1.1f)]
    [InlineData(-0.5f, 0.4f)]
    [InlineData(1.5f, 0)]
    [InlineData(-1.1f, 1.1f)]
    public void TheSwitchInTheTubeIsHitFromWhereverOneStandsOnIt(float aside, float ahead)
    {
        var room = Enter("Room3", "Draughts");
        var target = room.GetAllInChildren<InterrupteurController>().Single(one => one.Object.Name == "Target");
        var tube = room.FindChild("Tube")!.LocalPosition;
        Stand(room, tube.X + aside, 4.7f, tube.Z + ahead);
        robot.Pass(1.5f);
        // Makes sure that he stands on the bars, about 1 above 4.7. Had he dropped through them,
        // the shot would prove nothing.
        Assert.InRange(Place(room).Y, 5.5f, 5.9f);
        robot.Press(Robot.Actions.Aim, 1);
        robot.Grip.Hold(Robot.Actions.Aim, true);
        robot.Follow(() => target.Object.Position, 1);
        robot.Press(Robot.Actions.Shoot);
        robot.Pass(0.6f);
        Assert.True(target.activated);
    }

    /// <summary>Nobody can look further down than to his feet, whichever way he has turned.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.9f, -0.5f)]
    // Against both walls.
    [InlineData(-0.8f, 0.8f)]
    public void WhoStandsOnTheTubesBarsHasTheSwitchBelowHim(float aside, float ahead)
    {
        var room = Enter("Room3", "Draughts");
        var tube = room.FindChild("Tube")!.LocalPosition;
        Stand(room, tube.X + aside, 4.7f, tube.Z + ahead);
        robot.Player.view.Face(robot.Player.view.Yaw, -90);
        robot.Grip.Hold(Robot.Actions.Aim, true);
        robot.Pass(2);
        robot.Press(Robot.Actions.Shoot);
        robot.Pass(0.6f);
        Assert.True(room.GetAllInChildren<InterrupteurController>().Single(one => one.Object.Name == "Target").activated);
    }

    /// <summary>Long before that, but far below the islands, the jetpack still saves him.</summary>
    [Fact]
    public void WhoFallsBetweenTheIslandsDiesInTheMist()
    {
        const float Collars = -3.2f;
        var room = Enter("Room3", "Draughts");
        var mist = room.FindChild("Mist")!.LocalPosition.Y;
        Stand(room, 0, -3, 10);
        // The key goes down only 5 above the mist, so that the jetpack has to stop a long fall and
        // still bring him above the collars.
        PassUntil(() => Place(room).Y < mist + 5, 6);
        World.Input.Feed.Press(Key.Space);
        PassUntil(() => Place(room).Y > Collars + 1, 6);
        World.Input.Feed.Release(Key.Space);
        PassUntil(() => !robot.Player.health.Lives, 6);
        // Read as soon as he is dead, so the head's height over the mist tells where he died: in
        // it, and not somewhere above.
        Assert.InRange(robot.Player.view.Head.Position.Y - room.ToWorld(new(0, mist, 0)).Y, 0.15f, 0.5f);
    }

    /// <summary>
    /// Falls twice, once before the switch is hit and once after. Each time he must come back near
    /// the place where he stood last, and the door must stay open.
    /// </summary>
    [Fact]
    public void WhoFallsBetweenTheIslandsKeepsWhatHeHasDone()
    {
        var room = Enter("Room3", "Draughts");
        Stand(room, 2, 0, 36);
        Fall();
        Assert.InRange(Place(room).Z, 32, 38);
        room.GetAllInChildren<InterrupteurController>().Single(one => one.Object.Name == "Target").ActivateSwitch();
        Stand(room, 3, 0, 55);
        Fall();
        Assert.InRange(Place(room).Z, 51, 59);
        Assert.True(room.GetInChildren<PorteScript>()!.open);
        // She speaks of the switch only while it is needed.
        Stand(room, 0, 0, 53);
        robot.Pass(2);
        // Silence counts as well: without a clip the name is empty, and the check passes.
        Assert.DoesNotContain("Draughts", InGameUIManager.Instance.dialogController?.Clip?.Name ?? "");

        void Fall()
        {
            var fallen = robot.Player;
            Stand(room, 6, -6, 45);
            // Waits for another player object that has woken, since the old one is still there for
            // a while after the fall. The room is then looked up again for the lines that follow
            // the call.
            PassUntil(() => robot.Player != fallen && robot.Player.respawn.HasWoken, 20);
            robot.Pass(3);
            room = World.Find("LevelDesign/Draughts")!;
        }
    }
}

/*
 * Checks what the game tells the player in chapter 2: the key of his task, whether a checkpoint is
 * announced, and which advice follows a death. A test enters at a checkpoint, puts the player at a
 * place in a room's own coordinates with Stand, which lets a tenth of a second pass so that the
 * game can react, and then reads the interface or the saved progress. The order of the places
 * matters, because a task can depend on where he has been before.
 */
namespace Velorn.Tests;

/// <summary>What he is told on his way: his task, checkpoints, advice after a death.</summary>
public sealed class Chapter2TaskTests : Chapter2Test
{
    /// <summary>The next one follows after a few steps, and is told.</summary>
    [Fact]
    public void TheCheckpointInTheFirstRoomSavesInSilence()
    {
        var room = Enter("Start", "Lift house");
        Stand(room, 0, 0, 6.5f);
        AssertTold("Room1A", false);
        Stand(World.Find("LevelDesign/Moving floors")!, 0, 0, 1.2f);
        AssertTold("Room1_1", true);
    }

    /// <summary>Many a puzzle saves when it is solved, and again behind its door.</summary>
    [Fact]
    public void OfTwoCheckpointsInARowOnlyTheFirstIsTold()
    {
        Enter("Start", "Lift house");
        foreach (var (place, checkpoint, isTold) in (ReadOnlySpan<(string, string, bool)>)[("Moving floors", "Room1_1", true), ("Stamping", "Room1_2", false), ("Hanging cells", "NewRoom1", true)])
        {
            Stand(World.Find("LevelDesign/" + place)!, 0, 0, 0.9f);
            AssertTold(checkpoint, isTold);
            // A told checkpoint silences the next for a while. Stamping is reached about three
            // seconds after the first (two in AssertTold, one here) and stays silent; after 20
            // more seconds Hanging cells is told again.
            robot.Pass(isTold ? 1 : 20);
        }
    }

    /// <summary>
    /// Looks at the notification every tenth of a second for two seconds, since a single look at
    /// the end could miss one that has gone by then.
    /// </summary>
    private void AssertTold(string checkpoint, bool isTold)
    {
        var wasTold = false;
        for (var i = 0; i < 20; i++)
        {
            robot.Pass(0.1f);
            wasTold |= InGameUIManager.Instance.m_currentNotification == InGameUIManager.NotificationType.Checkpoint;
        }
        // The place he comes back to is a child of its checkpoint, so the name is the parent's.
        Assert.Equal(checkpoint, robot.Player.lastCheckPoint!.Parent!.Name);
        Assert.Equal(isTold, wasTold);
    }

    /// <summary>"Listen": that helps under the presses, and not whoever jumped too short.</summary>
    [Theory]
    [InlineData("Room1_2", 2, 3)]
    [InlineData("Room3", 2, 4)]
    public void AdviceAfterADeathFitsThePlace(string checkpoint, int last, int words)
    {
        // Only the checkpoint counts here; the room that Enter returns is not used.
        Enter(checkpoint, "Stamping");
        // The number of the last advice is set by hand, so that the next one is known: after 2
        // comes 3 under the presses, but in Room3 the 3 is passed over and 4 follows.
        GameProgress.WordsAfterDeathIn(2).Value = last;
        robot.Player.KillCharacter();
        PassUntil(() => robot.Player.respawn.HasWoken, 20);
        robot.Pass(1);
        Assert.Equal(words, GameProgress.WordsAfterDeathIn(2).Value);
    }

    /// <summary>Nobody who asks is sent over the bridge that he has crossed.</summary>
    [Fact]
    public void TheTaskGoesOnWithThePlayer()
    {
        Enter("Room2_1", "Music box");
        string Shown()
        {
            // Reads the line that is shown to whoever asks, not CurrentTask, so the display has to
            // be brought up each time.
            InGameUIManager.Instance.ShowCurrentObjective(true);
            return InGameUIManager.Instance.Object.GetAllInChildren<ObjectiveEntryController>().Single(line => line.Object.Name == "Task of the place").assignedKey;
        }
        Assert.Equal("Task_Level2_Room2_1", Shown());
        Stand(World.Find("LevelDesign/Music box")!, 0, 0, 25);
        Assert.Equal("Task_Open", Shown());
        var shaft = World.Find("LevelDesign/First flight")!;
        Stand(shaft, 0, 0, 1);
        Assert.Equal("Task_Level2_Room2_1_Done", Shown());
        // Stands for picking the jetpack up. From here on the foot of the shaft gives the task of
        // Room2_2 instead of Room2_1_Done.
        shaft.GetInChildren<JetPack>()!.onPickup.Fire();
        // This task follows him both ways: back at the foot he is told to fly again, and 21 up it
        // is the door once more.
        for (var flight = 0; flight < 2; flight++)
        {
            Stand(shaft, 0, 0, 1);
            Assert.Equal("Task_Level2_Room2_2", Shown());
            Stand(shaft, 0, 21, 14.3f);
            Assert.Equal("Task_Open", Shown());
        }
    }

    /// <summary>Whoever stands in the open door is not told to go through it, and comes back behind it.</summary>
    [Fact]
    public void TheNextTaskComesInTheDoor()
    {
        var room = Enter("NewRoom2", "Regulator");
        Stand(room, -3.6f, 0, 12.5f);
        var hall = World.Find("LevelDesign/Music box")!;
        // Just short of the hall's own zero, still in the doorway. The new task must already be
        // there, while the checkpoint lies a little further in.
        Stand(hall, 0, 0, -0.4f);
        Assert.Equal("Task_Level2_Room2", InGameUIManager.Instance.CurrentTask);
        Assert.InRange(hall.ToLocal(robot.Player.lastCheckPoint!.Position).Z, 0.5f, 1.5f);
    }

    [Theory]
    [InlineData("Room1_2", "Stamping", 0, 15, "Task_Level2_Room1_2_Done")]
    [InlineData("NewRoom2", "Regulator", -3.6f, 12.5f, "Task_Open")]
    public void WhoIsAcrossIsNotToldToGetThere(string checkpoint, string name, float aside, float far, string task)
    {
        var room = Enter(checkpoint, name);
        // Shows that the task does change on the far side, and wasn't the expected one from the
        // start.
        Assert.Equal("Task_Level2_" + checkpoint, InGameUIManager.Instance.CurrentTask);
        Stand(room, aside, 0, far);
        Assert.Equal(task, InGameUIManager.Instance.CurrentTask);
    }

    [Fact]
    public void AsSoonAsTheCubeLiesOnThePlateTheTaskIsToGoOn()
    {
        var room = Enter("Room1_1", "Moving floors");
        // Fires the event of the plate directly, without carrying a cube. No time passes before
        // the check, so the task has to change within the event itself.
        World.All<BlocSwitchScript>().First(one => one.Object.Parent == room).onDropEvent.Fire();
        Assert.Equal("Task_Open", InGameUIManager.Instance.CurrentTask);
    }

    /// <summary>Whoever stands before the closed door isn't told to reach it.</summary>
    [Theory]
    [InlineData("NewRoom1", "Hanging cells", 29)]
    [InlineData("Room3_1", "Draughts", 58)]
    public void TheTaskTellsThatTheFarDoorLacksSomething(string checkpoint, string name, float far)
    {
        var room = Enter(checkpoint, name);
        Assert.NotEqual($"Task_Level2_{checkpoint}_Done", InGameUIManager.Instance.CurrentTask);
        // Twice, because going back to the entrance must not spoil what he is told at the door.
        for (var visit = 0; visit < 2; visit++)
        {
            Stand(room, 0, 0, far);
            Assert.Equal($"Task_Level2_{checkpoint}_Done", InGameUIManager.Instance.CurrentTask);
            Stand(room, 0, 0, 2.5f);
        }
        // Once the target is hit, nothing is lacking any more, and the same place must not give a
        // "_Done" task again.
        room.GetAllInChildren<InterrupteurController>().First(one => one.Object.Name == "Target").ActivateSwitch();
        robot.Pass(0.5f);
        Stand(room, 0, 0, far);
        Assert.DoesNotContain("_Done", InGameUIManager.Instance.CurrentTask);
    }

    /// <summary>High above the island before it he would read of the widest gap when he has almost crossed it.</summary>
    [Fact]
    public void OnlyWhoStandsBeforeTheWidestGapIsToldOfIt()
    {
        var room = Enter("Room3", "Draughts");
        // Whatever tells of the gap must not reach up to here, four above the ground.
        Stand(room, 0, 4, 34);
        Assert.Equal("Task_Level2_Room3_1", InGameUIManager.Instance.CurrentTask);
        Stand(room, 0, 0, 35);
        Assert.Equal("Task_Level2_Room3_1_Gap", InGameUIManager.Instance.CurrentTask);
    }

    [Fact]
    public void WhoFliesToAShutDoorIsToOpenIt()
    {
        var room = Enter("Room3_1", "Draughts");
        var target = room.GetAllInChildren<InterrupteurController>().Single(one => one.Object.Name == "Target");
        Assert.Equal("Task_Level2_Room3_1_Gap", InGameUIManager.Instance.CurrentTask);
        // Too low, on the ledge below the door's island.
        Stand(room, 0, -3.2f, 49);
        Assert.Equal("Task_Level2_Room3_1_Gap", InGameUIManager.Instance.CurrentTask);
        Stand(room, 0, 0, 53);
        // Only now has he seen the shut door. From here the task no longer falls back to the gap,
        // although 35 is where a newcomer is told of it.
        Assert.Equal("Task_Level2_Room3_1_Done", InGameUIManager.Instance.CurrentTask);
        // Back once more, he still knows what is missing.
        Stand(room, 0, 0, 35);
        Assert.Equal("Task_Level2_Room3_1_Done", InGameUIManager.Instance.CurrentTask);
        // Beside the target, at its own depth in the room, and not at the door: the task of
        // Room3_2 has to come from the switch, wherever he stands.
        Stand(room, 3, 0, room.ToLocal(target.Object.Position).Z);
        target.ActivateSwitch();
        robot.Pass(0.5f);
        Assert.Equal("Task_Level2_Room3_2", InGameUIManager.Instance.CurrentTask);
    }

    [Fact]
    public void WhoComesBackKeepsTheTaskOfTheLaterRoom()
    {
        var room = Enter("Room4", "Draughts");
        // Room4 lies behind this room, and 55 is past the place where the door's task comes up for
        // whoever arrives from Room3_1. Here it must not replace the later one.
        Stand(room, 3, 0, 55);
        Assert.Equal("Task_Level2_Room4", InGameUIManager.Instance.CurrentTask);
    }
}

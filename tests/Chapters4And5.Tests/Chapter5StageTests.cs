/*
 * Plays the stage of Level5, where a log and a box are carried to their marks and turn into desks,
 * each of which opens one door under LevelDesign/Choice. Some tests walk the whole way with the
 * robot, others place the player or an object by hand to reach one moment quickly. To test what is
 * kept, a test loads the scene again, makes a new Robot for it and lets some seconds pass before
 * it looks. Objects found before a load belong to the old scene and have to be looked up anew.
 */
namespace Velorn.Tests;

/// <summary>The log and the box on the stage, the desks that they become, and the two doors that those open.</summary>
public sealed class Chapter5StageTests : Chapter5Test
{
    /// <summary>Whoever goes on later finds the stage as he left it, each time, and the other desk still opens its door.</summary>
    [Fact]
    public void TheStageIsAsOneLeftIt()
    {
        Enter("Room1");
        player.PlayStage();
        // WalkTo takes world x and z. The desk has to be within reach before UseDesk, which does
        // not walk.
        robot.WalkTo(-1, 18.6f);
        UseDesk("PupitreLog");
        robot.WalkTo(0, 20);
        robot.WalkTo(0, 27.5f);
        Assert.Equal("Room2", Saved("Last_Checkpoint"));
        // Taken only after the last step on the stage, as walking there changes the lawn.
        var lawn = LawnNow();
        for (var visit = 0; visit < 2; visit++)
        {
            World.Scenes.Load("Level5");
            robot = new Robot(World);
            robot.Pass(4);
            Assert.Equal([true, false], Doors());
            Assert.Equal(lawn, LawnNow());
            Assert.NotNull(World.Find("Flower"));
            // He turns some more.
            robot.WalkTo(0, 22);
            // x is 1.5 on the first visit and 3 on the second, so he treads another line each
            // time. The lawn taken next is what the second load must bring back, not the one from
            // before the loop.
            robot.WalkTo(1.5f * (visit + 1), 15);
            lawn = LawnNow();
        }
        robot.WalkTo(1.8f, 19);
        UseDesk("PupitrePandora");
        Assert.Equal([true, true], Doors());

        string LawnNow() => Velorn.Scenes.Level5.GrassTiles.LawnOf(World.Find("LevelDesign/Stage")!);
    }

    /// <summary>What was done with the log and the box stays done, however often one leaves.</summary>
    [Fact]
    public void TheStageGoesOnWhereItWasLeft()
    {
        const string Log = "LevelDesign/Stage/Log";
        Enter("Room1");
        robot.WalkTo(0, 3);
        ComeBack();
        robot.WalkTo(0, 14);
        PassUntil(() => World.Find(Log) != null, 8);
        ComeBack();
        // The second load in a row follows a visit in which he did nothing. It would lose the log
        // if a visit kept only what happened during itself.
        ComeBack();
        var log = World.Find(Log)!;
        robot.WalkTo(0, 18.6f);
        robot.Take(log.Get<BlocScript>()!);
        robot.PutAt(new(-3.2f, Floor, 21.6f), new Vector2(-3.2f, 17));
        PassUntil(() => World.Find("PupitreLog") != null, 4);
        for (var time = 0; time < 2; time++)
        {
            ComeBack();
            // The desk stands in for the log, so finding both would mean that the log was brought
            // a second time.
            Assert.True(World.Find("PupitreLog") != null && World.Find(Log) == null);
        }
        robot.WalkTo(0, 18.6f);
        robot.Take(World.Find("PandorasBox")!.Get<BlocScript>()!);
        robot.PutAt(new(3.2f, Floor, 21.6f), new Vector2(3.2f, 17));
        PassUntil(() => World.Find("PupitrePandora") != null, 4);
        // It does not work yet, and answers all the same.
        robot.WalkTo(3.2f, 20);
        robot.LookAt(World.Find("PupitrePandora")!.Position);
        robot.Press(Key.E);
        PassUntil(() => World.Find("PupitrePandora/Refusal") is { Active: true }, 0.3f);
        ComeBack();
        ComeBack();
        robot.Pass(2);
        // From above, too.
        robot.LookAt(robot.Player.Object.Position + robot.Player.Object.Forward * 0.1f - new Vector3(0, 1, 0));
        PassUntil(() => World.Find("Flower") != null, 2);
        // Waits until the flower is what the key would act on; pressed earlier, E could miss it.
        PassUntil(() => ActivableController.Instance!.activeSwitchScript?.Object.Name == "Flower", 1.5f);
        robot.Press(Key.E);
        robot.Pass(14);
        for (var time = 0; time < 2; time++)
        {
            ComeBack();
            Assert.False(robot.Player.soulEffects.IsActive);
            Assert.Equal("Room2", Saved("Last_Checkpoint"));
        }
        robot.LookAt(World.Find("PupitreLog")!.Position);
        robot.Press(Key.E);
        robot.Pass(6);
        // Exactly one door may be open: the desk of the box was never used here.
        Assert.Single(World.Find("LevelDesign/Choice")!.GetAllInChildren<PorteScript>(), door => door.open);

        // Replaces robot but not player, which still holds the old one. This test therefore uses
        // robot alone.
        void ComeBack()
        {
            World.Scenes.Load("Level5");
            robot = new Robot(World);
            robot.Pass(4);
        }
    }

    /// <summary>It has the light of its place from the start, which it would lose if it were moved.</summary>
    [Fact]
    public void GrassGrowsOnTheBoardsWithoutMoving()
    {
        Enter("Room1");
        var tile = World.Find("LevelDesign/Stage/Grass floor/GrassTileWithCarpet")!;
        robot.WalkTo(tile.Position.X, tile.Position.Z);
        var moss = tile.FindChild("Turf/Moss")!.Get<MeshRenderer>()!;
        // The moss is already active while Grown is below 1: it grows in place instead of being
        // switched on when it is done.
        Assert.True(moss.IsActiveAndEnabled);
        var (place, before) = (moss.Object.WorldMatrix, moss.Grown);
        Assert.True(before < 1);
        robot.Pass(0.3f);
        // After 0.3 s it must have gained at least 0.1 and still be short of 1, so a jump to full
        // size fails as well as no growth. One second later it is exactly 1, and its matrix equals
        // the one taken before.
        Assert.InRange(moss.Grown, before + 0.1f, 0.99f);
        robot.Pass(1);
        Assert.Equal((1, place), (moss.Grown, moss.Object.WorldMatrix));
    }

    [Fact]
    public void TheLogOnTheWrongMarkIsSentToItsOwn()
    {
        Enter("Room1");
        var log = World.FindAny("Log")!;
        var (wrong, right) = (World.Find("LevelDesign/Stage/Box mark/Mark")!, World.Find("LevelDesign/Stage/Log mark/Mark")!);
        log.SetActive(true);
        log.Position = wrong.Position + new Vector3(0, 0.3f, -1.4f);
        // The second round shows that a log sent back can be taken and refused again.
        for (var time = 0; time < 2; time++)
        {
            // Not on foot over the tiles, which would bring the log once more.
            robot.Player.Object.Position = wrong.Position + new Vector3(0, 1, -3.6f);
            robot.Pass(1);
            robot.Take(log.Get<BlocScript>()!);
            robot.Pass(0.5f);
            // Both signs must be off while he carries the log, or the waits below would be met at
            // once by those of the round before.
            Assert.False(wrong.FindChild("Refusal")!.Active || right.FindChild("Call")!.Active);
            robot.PutAt(wrong.Position, new Vector2(wrong.Position.X, wrong.Position.Z - 3));
            PassUntil(() => wrong.FindChild("Refusal")!.Active, 1.5f);
            PassUntil(() => right.FindChild("Call")!.Active, 2);
            robot.Pass(3);
        }
        Assert.True(log.Exists());
    }

    /// <summary>Everybody tries the desks, from where a hand reaches later.</summary>
    [Fact]
    public void ADeskAnswersBeforeItWorks()
    {
        Enter("Room1");
        var place = World.Find("LevelDesign/Stage/Log mark")!.Position;
        // Makes the desk straight from the log's controller, without the log being carried, so it
        // stands there before it works.
        var desk = World.FindAny("Log")!.Get<LogController>()!.PlaceDesk(place)!;
        foreach (var away in (ReadOnlySpan<float>)[1.4f, 4])
        {
            robot.Player.Object.Position = place + new Vector3(0, 1, -away);
            robot.Pass(1.5f);
            robot.LookAt(desk.Position);
            robot.Pass(0.3f);
            Assert.Equal(desk, InGameUIManager.Instance.m_interactionObjectToFollow);
            for (var time = 0; time < 2; time++)
            {
                robot.Press(Key.E);
                // Nothing passes between the press and this check, so the answer has to come with
                // the press itself. It must be gone 1.7 s later, for the next press to show it
                // anew.
                Assert.True(desk.FindChild("Refusal")!.Active, $"No answer from {away} m");
                robot.Pass(1.7f);
                Assert.False(desk.FindChild("Refusal")!.Active);
            }
        }
    }

    /// <summary>Whoever tries it by hand, as often as he does, until it is open. What she says is not begun anew with each press.</summary>
    [Theory]
    [InlineData(-3.6f)]
    [InlineData(3.6f)]
    public void AShutDoorSaysWhatOpensIt(float x)
    {
        Enter("Room1");
        var room = World.Find("LevelDesign/Choice")!;
        // Picks the door by its x in the room's own space, so the test holds wherever the room
        // stands in the world.
        var door = room.GetAllInChildren<PorteScript>().MinBy(one => MathF.Abs(room.ToLocal(one.Object.Position).X - x))!;
        robot.Player.Object.Position = room.ToWorld(new(x, 1, 6.5f));
        robot.Pass(0.5f);
        robot.LookAt(door.Object.Position + new Vector3(0.2f, 1.5f, 0));
        for (var time = 0; time < 2; time++)
        {
            robot.Press(Key.E);
            robot.Pass(0.5f);
            var said = InGameUIManager.Instance.dialogController!;
            Assert.Equal("DoorShut1", said.Clip?.Name);
            var reached = said.PlaybackTime;
            robot.Press(Key.E);
            robot.Pass(0.2f);
            // Had the second press begun the clip anew, its time would have dropped: with about
            // 0.5 s reached, it would stand near 0.2 s now instead of near 0.7 s.
            Assert.True(said.PlaybackTime >= reached);
            robot.Pass(8);
            Assert.False(Speech.Instance.IsSpeaking);
        }
        door.Open();
        robot.Pass(2);
        // He still looks at the door, but once open it no longer offers itself to the hand.
        Assert.Null(ActivableController.Instance!.GetActiveSwitchScript());
    }

    /// <summary>He stands at the desk with his back to it: a shut door, then a dark picture, would tell him nothing.</summary>
    [Theory]
    [InlineData("SmallDoorOpens", 30)]
    [InlineData("TallDoorOpens", 144)]
    public void OneSeesADoorOpenAndForAWhileWhatLiesBehind(string name, int framesPerSecond)
    {
        Enter("Room1", framesPerSecond: framesPerSecond);
        var shot = World.FindAny(name)!.Get<KineScript>()!;
        // Single throws unless the shot drives exactly one object, which is the door measured
        // below.
        var door = shot.kineEvents.Single();
        shot.Play();
        PassUntil(() => shot.cam!.Enabled, 1);
        // The picture must begin before the door gives way. A line goes to each side, at 0.42 of
        // the collider's width from the middle; for a door 2 wide that is 0.84 left and right.
        // Both must be free to count as seen through, so one blocked line is enough here.
        Assert.False(IsSeenThrough());
        PassUntil(IsSeenThrough, 2.5f);
        robot.Pass(1.5f);
        Assert.True(shot.cam!.Enabled && !ScreenFade.IsComplete);

        // From one side to the other.
        bool IsSeenThrough() => Array.TrueForAll([-0.42f, 0.42f], side =>
            !World.Physics.LineCast(shot.Object.Position, door.ToWorld(new(side * door.Get<BoxCollider>()!.Size.X, 1, 0.1f)), hitTriggers: false));
    }

    [Fact]
    public void NobodyLooksThroughTheGroundUnderADoor()
    {
        Enter("Room2");
        var holes = new List<float>();
        // Goes along the middle of the tall door's way in steps of 2 cm, so that a narrow gap
        // between two floors is not stepped over.
        for (var z = 24f; z < 38; z += 0.02f)
        {
            // The ray starts 1 above the floor and is 1.1 long, so ground more than 0.1 too low
            // counts as a hole.
            if (!World.Physics.RayCast(new(3.6f, Floor + 1, z), -Vector3.UnitY, 1.1f, out _, hitTriggers: false))
                holes.Add(z);
        }
        Assert.Empty(holes);
    }

    /// <summary>The tall door is open behind him, also when he goes on later. Whoever leaves by the small one after all has not caught the box.</summary>
    [Fact]
    public void FromTheMuseumOneMayStillChooseTheOtherWay()
    {
        Enter("Room1");
        player.PlayStage();
        player.GoToTheMuseum();
        for (var visit = 0; visit < 2; visit++)
        {
            World.Scenes.Load("Level5");
            robot = new Robot(World);
            robot.Pass(4);
            Assert.Equal([false, true], Doors());
            Assert.Equal("LoopEnding_CorridorStart", Saved("Last_Checkpoint"));
        }
        robot.WalkTo(14, 35.9f);
        robot.Face(new(60, 35.9f));
        robot.WalkTo(22, 35.9f);
        Assert.Equal("Task_Level5_LoopEnding_CorridorStart_Flight", InGameUIManager.Instance.CurrentTask);
        robot.WalkTo(3.6f, 35.9f);
        robot.WalkTo(3.6f, 28);
        robot.WalkTo(0, 25);
        robot.WalkTo(0, 20);
        UseDesk("PupitreLog");
        Assert.Equal([true, true], Doors());
        robot.WalkTo(0, 25);
        robot.WalkTo(-3.6f, 31);
        robot.WalkTo(-3.6f, 36);
        Assert.Equal("Task", InGameUIManager.Instance.CurrentTask);
        // Inactive entries are included, since a task ticked off may already be hidden.
        Assert.DoesNotContain(World.All<ObjectiveEntryController>(includeInactive: true), task => task.accomplished);
    }

    /// <summary>The second time, too.</summary>
    [Theory]
    [InlineData("TreeEnding_Finished", "Task_Level5_Room2_Tall")]
    [InlineData("LoopEnding_Finished", "Task_Level5_Room2_Small")]
    public void TheOtherWayIsNamed(string known, string task)
    {
        // The task names the door to the ending not yet seen: whoever has finished the tree is
        // shown the tall door, whoever has finished the loop the small one.
        VelornSave.SaveKey(known, true, true);
        GameProgress.IsShortWay.Value = true;
        for (var time = 0; time < 2; time++)
        {
            if (time == 0)
                Enter("Room2");
            else
                ComeBack();
            robot.Pass(3);
            Assert.Equal(task, InGameUIManager.Instance.CurrentTask);
            // As whoever has taken the small door.
            PlaceTask.Instance.Tick();
        }

        void ComeBack()
        {
            World.Scenes.Load("TreeEnding");
            robot.Pass(1);
            // Written after TreeEnding has run and before Level5 loads, so that he starts in Room2
            // whatever the scene in between has saved.
            VelornSave.SaveKey("Last_Checkpoint", "Room2", true);
            World.Scenes.Load("Level5");
            robot = new Robot(World);
            robot.Pass(2.5f);
        }
    }

    /// <summary>
    /// Turns and presses, then lets 6 s pass, within which the door must be open for the tests that
    /// read Doors right after.
    /// </summary>
    private void UseDesk(string name)
    {
        robot.LookAt(World.Find(name)!.Position);
        robot.Press(Key.E);
        robot.Pass(6);
    }

    /// <summary>
    /// The order is that of the doors in the scene: first the one the log's desk opens, then the
    /// one of the box. Tests compare by place, so swapping the doors there breaks them.
    /// </summary>
    private bool[] Doors() => [.. World.Find("LevelDesign/Choice")!.GetAllInChildren<PorteScript>().Select(door => door.open)];
}

using Velorn.Game.Tests;
using Velorn.Scenes.TreeEnding;
using Velorn.Templates;

namespace Velorn.Tests;

/// <summary>Somebody plays the last chapter with keys and a mouse, to each of its ends.</summary>
public sealed class Chapter5RunTests : GameTest
{
    private const float Floor = -1.6f;

    private Robot robot = null!;
    private Chapter5Player player = null!;


    /// <param name="seesCinematics">Some want none: what they bring must come all the same.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheStageOpensToWhoStandsStillAndLooksDown(bool seesCinematics)
    {
        OptionsController.disableCutscenes = !seesCinematics;
        Enter("Start");
        Assert.True(robot.Player.soulEffects.IsActive);
        player.PlayStage();
        Assert.False(robot.Player.soulEffects.IsActive);
        InGameUIManager.Instance.ShowPlaceTaskNow();
        Assert.Contains(World.All<ObjectiveEntryController>(), task => task.currentlyDisplayed && task.Object.GetAllInChildren<Label>().Any(label => label.Text.Contains("Choose a way", StringComparison.OrdinalIgnoreCase)));
    }

    [Fact]
    public void TheFlowerGrowsBesideADeskThatStandsInItsPlace()
    {
        Enter("Room1");
        var desk = Keepsakes.Desk(World.Find("LevelDesign/Stage")!, Natural.Wood);
        desk.Position = robot.Player.Object.ToWorld(new Vector3(0, 0, 1.2f)) with { Y = Floor + 0.82f };
        desk.SetActive(true);
        robot.Pass(0.1f);
        Assert.True(robot.Player.flower.Grow());
        robot.Pass(1);
        var flower = World.Find("Flower")!;
        Assert.True(Vector3.Distance(flower.Position with { Y = 0 }, desk.Position with { Y = 0 }) > 0.5f);
        robot.LookAt(flower.ToWorld(new Vector3(0, 0.5f, 0)));
        robot.Pass(0.4f);
        // The sign leaves it to be seen.
        var hud = InGameUIManager.Instance;
        var sign = hud.m_inGameUICamera.PageToScreen(hud.interactionPanel.Position);
        var head = robot.Player.view.Camera.WorldToScreen(flower.ToWorld(new Vector3(0, 0.5f, 0)));
        Assert.True(hud.m_interactionObjectToFollow == flower && MathF.Abs(sign.Y - head.Y) > 0.08f * World.Display.Height, $"The sign is at {sign}, the flower at {head}");
        robot.Press(Key.E);
        robot.Pass(14);
        Assert.Null(World.Find("LevelDesign/Stage/Curtain/Barrier"));
    }

    /// <summary>Whoever goes on later finds the stage as he left it, each time, and the other desk still opens its door.</summary>
    [Fact]
    public void TheStageIsAsOneLeftIt()
    {
        Enter("Room1");
        player.PlayStage();
        robot.WalkTo(-1, 18.6f);
        UseDesk("PupitreLog");
        robot.WalkTo(0, 20);
        robot.WalkTo(0, 27.5f);
        Assert.Equal("Room2", Saved("Last_Checkpoint"));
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
            robot.WalkTo(1.5f * (visit + 1), 15);
            lawn = LawnNow();
        }
        robot.WalkTo(1.8f, 19);
        UseDesk("PupitrePandora");
        Assert.Equal([true, true], Doors());

        string LawnNow() => Velorn.Scenes.Level5.GrassTiles.LawnOf(World.Find("LevelDesign/Stage")!);
    }

    private void UseDesk(string name)
    {
        robot.LookAt(World.Find(name)!.Position);
        robot.Press(Key.E);
        robot.Pass(6);
    }

    private bool[] Doors() => [.. World.Find("LevelDesign/Choice")!.GetAllInChildren<PorteScript>().Select(door => door.open)];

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
        Assert.DoesNotContain(World.All<ObjectiveEntryController>(includeInactive: true), task => task.accomplished);
    }

    /// <summary>Everybody tries the desks, from where a hand reaches later.</summary>
    [Fact]
    public void ADeskAnswersBeforeItWorks()
    {
        Enter("Room1");
        var place = World.Find("LevelDesign/Stage/Log mark")!.Position;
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
            Assert.True(said.PlaybackTime >= reached);
            robot.Pass(8);
            Assert.False(InGameUIManager.Instance.IsSpeaking);
        }
        door.Open();
        robot.Pass(2);
        Assert.Null(ActivableController.Instance!.GetActiveSwitchScript());
    }

    [Fact]
    public void OneWalksOverTheFlower()
    {
        Enter("Room1");
        Assert.True(robot.Player.flower.Grow());
        robot.Pass(1);
        var flower = World.Find("Flower")!.Position;
        robot.WalkTo(flower.X, flower.Z);
        robot.WalkTo(flower.X, flower.Z + 2);
        // From behind it can be used, too.
        robot.LookAt(flower + new Vector3(0, 0.5f, 0));
        robot.Press(Key.E);
        robot.Pass(14);
        Assert.Null(World.Find("LevelDesign/Stage/Curtain/Barrier"));
    }

    [Fact]
    public void TheLogOnTheWrongMarkIsSentToItsOwn()
    {
        Enter("Room1");
        var log = World.FindAny("Log")!;
        var (wrong, right) = (World.Find("LevelDesign/Stage/Box mark/Mark")!, World.Find("LevelDesign/Stage/Log mark/Mark")!);
        log.SetActive(true);
        log.Position = wrong.Position + new Vector3(0, 0.3f, -1.4f);
        for (var time = 0; time < 2; time++)
        {
            // Not on foot over the tiles, which would bring the log once more.
            robot.Player.Object.Position = wrong.Position + new Vector3(0, 1, -3.6f);
            robot.Pass(1);
            robot.Take(log.Get<BlocScript>()!);
            robot.Pass(0.5f);
            Assert.False(wrong.FindChild("Refusal")!.Active || right.FindChild("Call")!.Active);
            robot.PutAt(wrong.Position, new Vector2(wrong.Position.X, wrong.Position.Z - 3));
            PassUntil(() => wrong.FindChild("Refusal")!.Active, 1.5f);
            PassUntil(() => right.FindChild("Call")!.Active, 2);
            robot.Pass(3);
        }
        Assert.True(log.Exists());
    }

    /// <summary>On a fast display.</summary>
    [Fact]
    public void TheRightWayLeadsBackToTheBeginning()
    {
        Enter("Room1", framesPerSecond: 144);
        player.PlayStage();
        player.GoToTheMuseum();
        Assert.Equal("LoopEnding_CorridorStart", Saved("Last_Checkpoint"));
        player.PlayLoop();
        AssertBeginsAnew();
    }

    [Fact]
    public void NobodyLooksThroughTheGroundUnderADoor()
    {
        Enter("Room2");
        var holes = new List<float>();
        for (var z = 24f; z < 38; z += 0.02f)
        {
            if (!World.Physics.RayCast(new(3.6f, Floor + 1, z), -Vector3.UnitY, 1.1f, out _, hitTriggers: false))
                holes.Add(z);
        }
        Assert.Empty(holes);
    }

    [Fact]
    public void WhoComesBackToTheMuseumCanFinishToo()
    {
        Enter("LoopEnding_CorridorStart");
        player.PlayLoop();
        AssertBeginsAnew();
    }

    /// <summary>He has run home once: the box is in his hands, and its place before him.</summary>
    [Fact]
    public void WhoLeavesTheLastCellFindsHimselfThereAgain()
    {
        Enter("LoopEnding_Run");
        player.RunToTheCell();
        for (var visit = 0; visit < 2; visit++)
        {
            Assert.Equal("LoopEnding_Cell", Saved("Last_Checkpoint"));
            World.Scenes.Load("Level5");
            robot = new Robot(World);
            player = new Chapter5Player(World, robot);
            robot.Pass(4);
            Assert.True(robot.Player.belongings is { HasPandoraBox: true, HasBlowTorch: true } && !robot.Player.soulEffects.IsActive);
            Assert.InRange(robot.Player.Object.Position.X, 74, 77);
            Assert.Equal("Task_Level5_LoopEnding_Cell", InGameUIManager.Instance.CurrentTask);
        }
        player.PutTheBoxInItsPlace();
        AssertBeginsAnew();
    }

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

    [Theory]
    [InlineData("keys", 144)]
    [InlineData("gamepad", 60)]
    public void TheLeftWayLeadsToTheTreeAndOut(string with, int framesPerSecond)
    {
        Enter("Room2", with: with, framesPerSecond: framesPerSecond);
        player.GoToTheTree();
        Assert.False(VelornSave.HasKey("Current_Level") || VelornSave.HasKey("Last_Checkpoint"));
        Assert.True(VelornSave.GetBool("Game_Finished", false, true) && VelornSave.GetBool("TreeEnding_Finished", false, true));
        Assert.Equal(2, VelornSave.GetInt("Cycle_Count", 0, true));
    }

    /// <summary>The hill belongs to the chapter that began on the stage.</summary>
    [Fact]
    public void TheChapterRestartsFromTheHillAtItsBeginning()
    {
        Enter("Start", "TreeEnding");
        GameProgress.DeathsIn(5).Value = 3;
        var menu = MenuController.GetInstance()!;
        robot.Press(Key.Escape);
        PassUntil(menu.IsInPauseMenu, 5);
        robot.Pass(1);
        menu.RestartCurrentLevelRequest();
        robot.Pass(1);
        menu.SelectAppropriateYesAction();
        PassUntil(() => World.Scenes.Active.Name == "Level5" && Controls.Instance is not null, 20);
        robot.Pass(3);
        Assert.Equal(("Start", 5, 0), (Saved("Last_Checkpoint"), GameProgress.Level.Value, GameProgress.DeathsIn(5).Value));
        Assert.True(Controls.Instance!.soulEffects.IsActive);
    }

    /// <summary>Whoever only walks on gets up to the stones, from wherever he looks at them.</summary>
    [Theory]
    [InlineData(-12)]
    [InlineData(0)]
    [InlineData(8)]
    [InlineData(15)]
    public void TheHillStopsNobody(float turn)
    {
        Enter("Start", "TreeEnding");
        var from = robot.Player.Object.Position;
        var ahead = Vector3.Transform(robot.Player.Object.Forward, Angles.FromEuler(0, turn, 0));
        robot.Face(new(from.X + ahead.X * 50, from.Z + ahead.Z * 50));
        World.Input.Feed.Press(Key.W);
        robot.Pass(2.6f);
        var way = robot.Player.Object.Position - from;
        Assert.True((way with { Y = 0 }).Length() > 13, $"Stuck at {robot.Player.Object.Position}");
    }

    [Fact]
    public void TheGrassLiesWhereOneHasWalkedAndRisesAgain()
    {
        Enter("Start", "TreeEnding");
        var trodden = World.Stage.Surroundings.Trodden;
        int Prints() => trodden.Count(print => print.W > 0.1f);
        robot.WalkTo(-1, 9);
        Assert.True(Prints() > 2, $"{Prints()} prints");
        var at = robot.Player.Object.Position;
        robot.Pass(3);
        Assert.Equal((1, at.X, at.Z), (Prints(), trodden[0].X, trodden[0].Y));
    }

    /// <summary>Nobody has to walk about between two notes.</summary>
    [Theory]
    [InlineData(-1.2f, -0.9f)]
    [InlineData(1.2f, -0.9f)]
    [InlineData(-1.2f, 0.4f)]
    [InlineData(1.2f, 0.4f)]
    [InlineData(0, -1.2f)]
    [InlineData(-4, -1)]
    [InlineData(4, -1)]
    [InlineData(0, -2.8f)]
    [InlineData(0, -3.6f)]
    public void TheTuneCanBePlayedFromOnePlace(float x, float z)
    {
        Enter("Start", "TreeEnding");
        var song = World.First<SequenceSwitchController>()!;
        var middle = song.Object.Position;
        robot.WalkTo(middle.X + x, middle.Z + MathF.Min(z, -2.5f));
        robot.WalkTo(middle.X + x, middle.Z + z);
        foreach (var (i, note) in "DFAGE".Index())
        {
            robot.LookAt(World.Find($"Buttons/Stone {note}/Hollow")!.Position);
            robot.Press(Key.E);
            robot.Pass(0.5f);
            Assert.True(song.IsCompleted || song.GetCurrentSequenceIndex == i + 1, $"{note} is not heard");
        }
        Assert.True(song.IsCompleted);
    }

    /// <summary>Whoever stands before the low stone and looks at it does not mean the one behind.</summary>
    [Theory]
    [InlineData(-1.2f, 0.4f)]
    [InlineData(-2, 0.3f)]
    [InlineData(-2, 0.9f)]
    [InlineData(-2.8f, 0.5f)]
    public void TheLowStoneGivesTheTune(float z, float height)
    {
        Enter("Start", "TreeEnding");
        Assert.Equal("Task_TreeEnding_Start", InGameUIManager.Instance.CurrentTask);
        var middle = World.First<SequenceSwitchController>()!.Object.Position;
        robot.WalkTo(middle.X, middle.Z + z);
        robot.LookAt(middle + new Vector3(0, height, 0));
        robot.Pass(0.3f);
        Assert.Equal("Song stone", ActivableController.Instance!.GetActiveSwitchScript()?.Object.Parent?.Name);
        // He has found what stands here.
        Assert.Equal("Task_TreeEnding_Start_Done", InGameUIManager.Instance.CurrentTask);
    }

    /// <summary>Each sings its own note, long enough to turn to it, and is silent as soon as somebody plays himself.</summary>
    [Fact]
    public void TheStonesSingOneAfterTheOther()
    {
        Enter("Start", "TreeEnding");
        var middle = World.First<SequenceSwitchController>()!.Object.Position;
        robot.WalkTo(middle.X, middle.Z - 2.5f);
        robot.LookAt(World.Find("Buttons/Stone D")!.Position + new Vector3(0, 1.5f, 0));
        var (order, begun) = ("", new List<float>());
        robot.Watch = () =>
        {
            if ("DFAGE".Where(note => World.Find($"Buttons/Stone {note}/Song")?.Active == true).Except(order).ToArray() is not [var next])
                return;
            order += next;
            begun.Add(World.Time.Now);
            Assert.True(World.Find($"Buttons/Stone {next}/Glow")!.Active);
        };
        robot.Pass(7);
        Assert.Equal("DFAGE", order);
        Assert.All(begun.Zip(begun.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, 0.7f, 1));
        robot.Watch = null;
        robot.LookAt(World.Find("Buttons/Stone D/Hollow")!.Position);
        robot.Press(Key.E);
        Assert.DoesNotContain("DFAGE", note => World.Find($"Buttons/Stone {note}/Song")?.Active == true);
    }

    [Fact]
    public void TheTuneWaitsForWhoLooksElsewhere()
    {
        Enter("Start", "TreeEnding");
        var middle = World.First<SequenceSwitchController>()!.Object.Position;
        var shows = World.Find("Buttons")!.Get<ClipPlayer>()!;
        robot.WalkTo(middle.X - 2, middle.Z - 2.5f);
        robot.WalkTo(middle.X - 2, middle.Z);
        robot.LookAt(middle + new Vector3(0, 0.5f, 0));
        PassUntil(() => !shows.IsPlayingClip("Hum"), 8);
        robot.Press(Key.E);
        robot.Pass(1);
        Assert.Equal((false, true), (shows.IsPlayingClip("Hum"), World.Find("Buttons/Song stone/Glow")!.Active));
        robot.LookAt(middle + new Vector3(-0.7f, 1.5f, 3.5f));
        robot.Pass(0.6f);
        Assert.True(shows.IsPlayingClip("Hum"));
    }

    /// <summary>Also at its edge, where its neighbour's ring is as near as its own.</summary>
    [Theory]
    [InlineData(0.3f)]
    [InlineData(-0.3f)]
    public void TheStoneInTheCrosshairIsMeant(float aside)
    {
        Enter("Start", "TreeEnding");
        var middle = World.First<SequenceSwitchController>()!.Object.Position;
        robot.WalkTo(middle.X + 2, middle.Z - 2.5f);
        robot.WalkTo(middle.X + 2, middle.Z - 0.5f);
        foreach (var note in "DFAGE")
        {
            foreach (var high in (ReadOnlySpan<float>)[0.3f, 0.8f, 1.9f])
            {
                robot.LookAt(World.Find($"Buttons/Stone {note}")!.ToWorld(new Vector3(aside, high, 0.2f)));
                robot.Pass(0.3f);
                Assert.Equal("Stone " + note, ActivableController.Instance!.GetActiveSwitchScript()?.Object.Parent?.Name);
            }
        }
    }

    [Fact]
    public void TheStoneInTheCrosshairIsMeantFromEverywhere()
    {
        Enter("Start", "TreeEnding");
        var sights = new Sights(World, [.. "DFAGE".Select(note => World.Find($"Buttons/Stone {note}/Slab")!)]);
        var middle = World.First<SequenceSwitchController>()!.Object.Position;
        foreach (var z in (ReadOnlySpan<float>)[-1.4f, 0.2f, 1.4f, 2.4f])
        {
            for (var x = -3f; x < 4; x++)
            {
                if (x == 0 && z == 0.2f)
                    continue;
                sights.From(Hill.On(middle.X + x, middle.Z + z));
            }
        }
        Assert.True(sights.Views > 500 && sights.OfAnother + sights.OfNone == 0, sights.ToString());
    }

    [Fact]
    public void APressOnAStoneOutOfReachPlaysNoOther()
    {
        Enter("Start", "TreeEnding");
        var song = World.First<SequenceSwitchController>()!;
        robot.WalkTo(song.Object.Position.X - 1.2f, song.Object.Position.Z - 2.5f);
        robot.WalkTo(song.Object.Position.X - 1.2f, song.Object.Position.Z - 0.9f);
        ActivableController.Instance!.interactionDistance = 5;
        Touch('D');
        // His eyes rest on another one first.
        robot.LookAt(World.Find("Buttons/Stone G/Hollow")!.Position);
        robot.Pass(0.4f);
        Touch('F');
        Assert.Equal(1, song.GetCurrentSequenceIndex);
        Assert.False(song.IsBusy);
        ActivableController.Instance.interactionDistance = 7;
        Touch('F');
        Assert.Equal(2, song.GetCurrentSequenceIndex);

        void Touch(char note)
        {
            robot.LookAt(World.Find($"Buttons/Stone {note}/Hollow")!.Position);
            robot.Press(Key.E);
            robot.Pass(0.5f);
        }
    }

    /// <summary>And laid down where one presses for nothing else, it can still be read.</summary>
    [Fact]
    public void OnePlaysTheStonesWithTheDrawingInHand()
    {
        Enter("Start", "TreeEnding");
        var song = World.First<SequenceSwitchController>()!;
        var book = World.All<BlocScript>().Find(thing => thing.isBook)!;
        var (middle, place) = (song.Object.Position, book.Object.Position);
        robot.WalkTo(place.X, place.Z - 1.4f);
        robot.Take(book);
        // Round its rock.
        robot.WalkTo(place.X + 2, place.Z - 1.4f);
        robot.WalkTo(middle.X - 1.5f, middle.Z - 2.5f);
        robot.WalkTo(middle.X - 1.5f, middle.Z);
        foreach (var note in "DF")
        {
            robot.LookAt(World.Find($"Buttons/Stone {note}/Hollow")!.Position);
            robot.Pass(0.4f);
            robot.Press(Key.E);
            robot.Pass(0.5f);
        }
        Assert.Equal((2, true), (song.GetCurrentSequenceIndex, book.activated));

        // Close to a stone it is held closer, and drawn smaller with all that is on its pages.
        var look = book.m_defaultObject!;
        Assert.Equal(1, look.LocalScale.X);
        var stone = World.Find("Buttons/Stone F")!.Position;
        robot.WalkTo(stone.X + 0.4f, stone.Z - 0.9f);
        robot.LookAt(robot.Player.Object.Position + new Vector3(0, 0.7f, 5));
        robot.Pass(0.5f);
        Assert.InRange(look.LocalScale.X, 0.2f, 0.95f);
        Assert.Equal(look.GetAllInChildren<MeshRenderer>(), book.Object.GetAllInChildren<MeshRenderer>());
        robot.WalkTo(middle.X - 1.5f, middle.Z);

        var ahead = robot.Player.Object.Forward;
        robot.LookAt(robot.Player.Object.Position + ahead * 1.8f - new Vector3(0, 1, 0));
        robot.Pass(0.4f);
        robot.Press(Key.E);
        robot.Pass(2);
        Assert.False(book.activated);
        Assert.True(book.Object.Up.Y > 0.9f && Vector3.Dot(book.Object.Forward, ahead) > 0.9f, $"It lies turned by {book.Object.WorldAngles}");
    }

    [Fact]
    public void WhoPacesAndDoesNotLookDownIsToldTo()
    {
        Enter("Room1");
        robot.Player.SetPlayerMustLookDown(true);
        robot.Pass(10);
        Assert.Equal("DynHint_Stage", Controls.GetDynamicHintID());
        Pace(IsTold, 80);
        InGameUIManager.Instance.StopPlayingCurrentDialog();
        // What to do stands in his task only now.
        Assert.EndsWith("_Wait", InGameUIManager.Instance.CurrentTask);
        Pace(IsTold, 40);
        Assert.EndsWith("_LookDown", InGameUIManager.Instance.CurrentTask);
        // Nor is the line said to its end once he has done what it says.
        Assert.True(robot.Player.flower.Grow());
        Assert.False(IsTold());
        Assert.False(Controls.HasDynamicHint());
    }

    /// <summary>The line says it all: it waits until he has long found nothing new.</summary>
    [Fact]
    public void WhoLooksAroundOnTheStageFindsOutByHimself()
    {
        Enter("Room1");
        robot.Player.SetPlayerMustLookDown(true);
        robot.Pass(5);
        for (var place = 0; place < 9; place++)
        {
            robot.WalkTo(place % 3 * 3 - 3, 4 + place / 3 * 4);
            for (var passed = 0; passed < 10; passed++)
            {
                robot.Pass(1);
                Assert.False(IsTold());
            }
        }
        Pace(IsTold, 80);
    }

    private static bool IsTold() => InGameUIManager.Instance.dialogController?.Clip?.Name == "PlayerPacing2";

    private void Pace(Func<bool> isOver, int most)
    {
        for (var way = 0; way < most && !isOver(); way++)
        {
            robot.WalkTo(way % 2 == 0 ? 3 : -3, 4);
            robot.Pass(0.5f);
        }
        Assert.True(isOver());
    }

    /// <summary>Where he stands still, something rises from the ground. It leads his eyes to where the flower grows.</summary>
    [Fact]
    public void LightRisesBeforeWhoeverStandsAndIsGoneOnceTheFlowerGrows()
    {
        Enter("Room1");
        robot.Player.SetPlayerMustLookDown(true);
        for (var time = 0; time < 2; time++)
        {
            PassUntil(() => Call() is { IsEmitting: true }, 25);
            var place = Call()!.Object.Position;
            Assert.InRange(Vector3.Distance(place, robot.Player.Feet), 1, 2);
            robot.WalkTo(time, 8 + 3 * time);
            Assert.False(Call()!.IsEmitting);
        }
        PassUntil(() => Call()!.IsEmitting, 10);
        robot.LookAt(Call()!.Object.Position);
        robot.Pass(0.5f);
        Assert.NotNull(World.Find(Keepsakes.FlowerName));
        Assert.Null(Call());

        ParticleSystem? Call() => World.All<FlowerCall>().FirstOrDefault()?.Get<ParticleSystem>();
    }

    /// <summary>Where he sees it without looking down, also if he stands near the curtain.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(21.4f)]
    public void TheFlowerComesToWhoeverOnlyStandsBeforeTheCurtain(float ahead)
    {
        Enter("Room1");
        robot.Player.Object.Position = robot.Player.Object.Position with { Z = ahead };
        robot.Face(new(0, 40));
        robot.Player.SetPlayerMustLookDown(true);
        PassUntil(() => World.Find(Keepsakes.FlowerName) != null, 25);
        Assert.True(robot.Player.view.Camera.Frames(World.Find(Keepsakes.FlowerName)!.Position + new Vector3(0, 0.5f, 0)));
        robot.Pass(1);
        Assert.EndsWith("_Flower", InGameUIManager.Instance.CurrentTask);
        Assert.False(Controls.HasDynamicHint());
    }

    [Fact]
    public void WhoStandsStillNeedNotWaitForALine()
    {
        Enter("Room1");
        robot.Player.SetPlayerMustLookDown(true);
        robot.LookAt(robot.Player.Object.Position + robot.Player.Object.Forward * 0.1f - new Vector3(0, 1, 0));
        PassUntil(() => World.Find("Flower") != null, 5.5f);
        Assert.NotEqual("PlayerPacing1", InGameUIManager.Instance.dialogController?.Clip?.Name);
    }

    /// <summary>The second time, too.</summary>
    [Theory]
    [InlineData("TreeEnding_Finished", "Task_Level5_Room2_Tall")]
    [InlineData("LoopEnding_Finished", "Task_Level5_Room2_Small")]
    public void TheOtherWayIsNamed(string known, string task)
    {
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
            InGameUIManager.Instance.TickPlaceTask();
        }

        void ComeBack()
        {
            World.Scenes.Load("TreeEnding");
            robot.Pass(1);
            VelornSave.SaveKey("Last_Checkpoint", "Room2", true);
            World.Scenes.Load("Level5");
            robot = new Robot(World);
            robot.Pass(2.5f);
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
        Assert.True(moss.IsActiveAndEnabled);
        var (place, before) = (moss.Object.WorldMatrix, moss.Grown);
        Assert.True(before < 1);
        robot.Pass(0.3f);
        Assert.InRange(moss.Grown, before + 0.1f, 0.99f);
        robot.Pass(1);
        Assert.Equal((1, place), (moss.Grown, moss.Object.WorldMatrix));
    }

    /// <summary>The first time one sees an ending whole. What it brings comes each time.</summary>
    [Theory]
    [InlineData("loopEnding", false, 8)]
    [InlineData("loopEnding", true, 1)]
    [InlineData("loopEnding", true, 8)]
    [InlineData("treeEnding", false, 2)]
    [InlineData("treeEnding", true, 2)]
    [InlineData("treeEnding", true, 19)]
    [InlineData("treeEnding", true, 40)]
    public void AnEndingThatOneKnowsCanBeSkipped(string ending, bool isKnown, float after)
    {
        var isLoop = ending == "loopEnding";
        GameProgress.HasAchieved(ending).Value = isKnown;
        Enter(isLoop ? "LoopEnding_Run" : "Start", isLoop ? "Level5" : "TreeEnding");
        if (isLoop)
            World.First<FinalLoopEndingKineController>(includeInactive: true)!.Activate();
        else
            robot.Player.m_showTreeKine!.Get<KineScript>()!.Play();
        robot.Pass(after);
        robot.Grip.Hold(Robot.Actions.SkipCutscene, true);
        robot.Pass(1);
        robot.Grip.Hold(Robot.Actions.SkipCutscene, false);
        robot.Pass(3);
        var place = !isKnown ? isLoop ? "Level5" : "TreeEnding" : isLoop ? "Level1" : "Menu";
        Assert.Equal((place, isKnown ? 2 : 1), (World.Scenes.Active.Name, GameProgress.Round.Value));
    }

    /// <summary>As the first time, however slowly the pictures come.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(15)]
    [InlineData(8)]
    public void TheNextJourneysFirstWordsStandOnBlack(int framesPerSecond)
    {
        Enter("LoopEnding_Run");
        robot = new Robot(World, 1f / framesPerSecond);
        World.First<FinalLoopEndingKineController>(includeInactive: true)!.Activate();
        PassUntil(() => World.Scenes.Active.Name == "Level1", 60);
        for (var waited = 0f; waited < 6; waited += World.Time.Delta)
        {
            Assert.True(ScreenFade.IsComplete, $"One sees the room after {waited} s");
            robot.Step();
        }
        Assert.True(InGameUIManager.Instance.IntroTextDisplayed);
    }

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
        InGameUIManager.Instance.AnnounceAchievement("firstDeath");
        // He has the box, and can look around as long as he does not run.
        robot.Pass(15);
        Assert.True(robot.Player.belongings.HasPandoraBox);
        Assert.False(robot.Player.control.IsHeldBy(HeldBy.Darkness));
        // That is told when he has time to read.
        Assert.Contains("firstDeath", InGameUIManager.Instance.WaitingAchievements);
        player.RunHome();
        AssertBeginsAnew();

        bool HasFloor(float x) => World.Physics.RayCast(new(x, Floor + 1, 35.9f), -Vector3.UnitY, 2, GameLayers.Ground, hitTriggers: false);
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

    /// <summary>The water stops him, and no wall: he stands in it to his chest, and it carries him back when he gives up.</summary>
    [Theory]
    [InlineData(-1, -20)]
    [InlineData(-30, 20)]
    [InlineData(30, 34)]
    [InlineData(18, -3)]
    public void TheLakeGetsDeep(float x, float z)
    {
        Enter("Start", "TreeEnding");
        var player = robot.Player;
        var top = new Vector3(-1, 0, 20);
        var way = Vector3.Normalize(new Vector3(x, 0, z) - top);
        player.Object.Position = top + way * 15 + new Vector3(0, 3, 0);
        robot.Pass(1);
        robot.Face(new(x, z));
        World.Input.Feed.Press(Key.W);
        robot.Pass(8);
        var wet = player.Object.Position;
        Assert.InRange(wet.Y, -0.5f, 0.3f);
        Assert.InRange(player.view.Head.Position.Y, 0.25f, 1);
        World.Input.Feed.Release(Key.W);
        robot.Pass(3);
        Assert.True(player.Object.Position.Y > wet.Y + 0.2f, $"From {wet} to {player.Object.Position}");
        // From as far out as he gets, he also walks back.
        World.Input.Feed.Press(Key.W);
        robot.Pass(5);
        robot.Face(new(top.X, top.Z));
        robot.Pass(1.5f);
        World.Input.Feed.Release(Key.W);
        Assert.True(player.Object.Position.Y > 1, $"He is at {player.Object.Position}");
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
        ComeBack();
        var log = World.Find(Log)!;
        robot.WalkTo(0, 18.6f);
        robot.Take(log.Get<BlocScript>()!);
        robot.PutAt(new(-3.2f, Floor, 21.6f), new Vector2(-3.2f, 17));
        PassUntil(() => World.Find("PupitreLog") != null, 4);
        for (var time = 0; time < 2; time++)
        {
            ComeBack();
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
        Assert.Single(World.Find("LevelDesign/Choice")!.GetAllInChildren<PorteScript>(), door => door.open);

        void ComeBack()
        {
            World.Scenes.Load("Level5");
            robot = new Robot(World);
            robot.Pass(4);
        }
    }

    [Theory]
    [InlineData("Level5", "Start")]
    [InlineData("Level5", "Room1")]
    [InlineData("Level5", "Room2")]
    [InlineData("Level5", "LoopEnding_CorridorStart")]
    [InlineData("TreeEnding", "Start")]
    public void KeepsWhoeverPlaysAtRandom(string level, string checkpoint)
    {
        Enter(checkpoint, level);
        new RestlessPlayer(World, checkpoint.Length)
            .Play(place => World.Physics.RayCast(place, -Vector3.UnitY, 60, out _, ~0, hitTriggers: true));
    }

    private static void AssertBeginsAnew()
    {
        Assert.Equal(("Start", 1, 2), (Saved("Last_Checkpoint"), VelornSave.GetInt("Current_Level", 0, true), VelornSave.GetInt("Cycle_Count", 0, true)));
        Assert.True(VelornSave.GetBool("Game_Finished", false, true) && VelornSave.GetBool("LoopEnding_Finished", false, true));
        Assert.True(VelornSave.HasKey("PandoraLoopEndingDroppedPosition"));
    }

    private void Enter(string checkpoint, string level = "Level5", string with = "keys", int framesPerSecond = 60)
    {
        GameContent.AddTo(World);
        FrontEndTemplate.Build(World);
        VelornSave.SaveKey("Last_Checkpoint", checkpoint, true);
        World.Scenes.Load(level);
        var frame = 1f / framesPerSecond;
        robot = new Robot(World, frame) { Grip = with == "gamepad" ? new PadInHands(World) : new KeysAndMouse(World, frame) };
        player = new Chapter5Player(World, robot);
        robot.Pass(2.5f);
    }

    private static string Saved(string key) => VelornSave.GetString(key, "", true);
}

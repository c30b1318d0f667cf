namespace Velorn.Tests;

/// <summary>Somebody who knows the last chapter: the stage, and what lies behind its two doors.</summary>
internal sealed class Chapter5Player(World world, Robot robot) : ChapterPlayer(world, robot)
{
    private const float Floor = -1.6f;

    public void PlayStage()
    {
        Enter("Stage");
        Robot.WalkTo(0, -7);
        Robot.WalkTo(0, 3);
        Robot.WalkTo(0, 14);
        var log = Appeared("Log");
        Robot.WalkTo(0, 18.6f);
        Robot.Take(log);
        // Beside the middle of the mark; the desk stands on it all the same.
        Robot.PutAt(new(-3.6f, Floor, 21.3f), new Vector2(-3.6f, 17));
        Robot.Pass(1.5f);
        var (mark, desk) = (World.Find("Log mark")!, World.Find("PupitreLog")!);
        Assert.Equal(0, Vector3.Distance(mark.Position with { Y = 0 }, desk.Position with { Y = 0 }), 0.02f);
        Assert.False(mark.FindChild("Mark")!.Active);
        TryTooEarly(desk);

        var box = Appeared("PandorasBox");
        Robot.WalkTo(0, 18.6f);
        Robot.Take(box);
        Robot.PutAt(new(3.2f, Floor, 21.6f), new Vector2(3.2f, 17));
        Robot.Pass(1.5f);
        TryTooEarly(World.Find("PupitrePandora")!);
        Robot.Pass(10);
        Robot.LookAt(Player.Object.Position + Player.Object.Forward * 1.1f - new Vector3(0, 1, 0));
        Robot.Pass(1);
        var flower = World.Find("Flower");
        Assert.NotNull(flower);
        Robot.LookAt(flower.ToWorld(new Vector3(0, 0.5f, 0)));
        Robot.Press(Robot.Actions.Interact);
        Robot.Pass(14);
        Assert.Null(World.Find("LevelDesign/Stage/Curtain/Barrier"));
    }

    /// <summary>As everybody does who sees a new button before him.</summary>
    private void TryTooEarly(SceneObject desk)
    {
        Use(desk);
        WaitFor(() => desk.FindChild("Refusal")!.Active, 0.2f);
    }

    /// <summary>By the right door, which its desk opens.</summary>
    public void GoToTheMuseum()
    {
        Use(World.Find("PupitrePandora")!);
        // He is shown the door that opens behind him.
        WaitForHands();
        Assert.True(World.Find("LevelDesign/Choice") is { } choice && choice.GetAllInChildren<PorteScript>().Count(door => door.open) == 1);
        // Round the desk.
        Robot.WalkTo(1.8f, 20);
        Robot.WalkTo(1.8f, 25);
        Robot.WalkTo(3.6f, 30);
        Assert.StartsWith("TwoDoors", InGameUIManager.Instance.dialogController?.Clip?.Name);
        Robot.WalkTo(3.6f, 35.9f);
        Assert.False(InGameUIManager.Instance.dialogController?.Clip?.Name.StartsWith("TwoDoors", StringComparison.Ordinal) ?? false);
    }

    /// <summary>From the museum's entrance to the bed where everything began.</summary>
    public void PlayLoop()
    {
        CatchTheBox();
        RunHome();
    }

    public void CatchTheBox()
    {
        var box = World.Find("PandorasBox2")!.Get<BlocScript>()!;
        // Stared at, it runs.
        Robot.WalkTo(14, 35.9f);
        Robot.Face(new(60, 35.9f));
        var far = box.Object.Position.X;
        Robot.WalkTo(22, 35.9f);
        Assert.True(box.Object.Position.X > far + 1, $"The box stays at {box.Object.Position}");
        Assert.Equal("Task_Level5_LoopEnding_CorridorStart_Flight", InGameUIManager.Instance.CurrentTask);

        // Backwards it does not notice.
        Robot.Face(new(0, 35.9f));
        Robot.Grip.Hold(Robot.Actions.MoveBackwards, true);
        for (var waited = 0f; Player.Object.Position.X < box.Object.Position.X - 2.3f; waited += 0.02f)
        {
            Assert.True(waited < 10, $"Stuck at {Player.Object.Position}");
            Robot.Pass(0.02f);
        }
        Robot.Grip.Hold(Robot.Actions.MoveBackwards, false);
        // He turns round without looking down, and is offered it.
        Robot.Face(new(60, 35.9f));
        Robot.Pass(0.3f);
        Assert.True(box.activationIcon);
        Robot.Take(box);
        // That is done, before the lights go out.
        Assert.NotEqual("Task_Level5_LoopEnding_CorridorStart_Flight", InGameUIManager.Instance.CurrentTask);
        Robot.Pass(7.5f);
        Assert.True(World.Find("LevelDesign/Loop/Machine")?.ActiveInHierarchy);
    }

    public void RunHome()
    {
        RunToTheCell();
        PutTheBoxInItsPlace();
    }

    public void RunToTheCell()
    {
        Robot.WalkTo(51.5f, 35.9f);
        Robot.WalkTo(57.5f, 35.9f, 5.6f);
        Robot.WalkTo(61.5f, 35.9f);
        Robot.WalkTo(67.5f, 35.9f, 5.6f);
        Robot.WalkTo(75f, 35.9f);
    }

    public void PutTheBoxInItsPlace()
    {
        // The task was to run to the light.
        var welcome = World.Find("Welcome")!.Get<Light>()!;
        var bright = welcome.Intensity;
        Robot.WalkTo(78.3f, 36.6f);
        // With the bed right behind its place.
        var place = World.Find("Dark square")!.Position;
        Robot.PutAt(place with { Y = Floor }, new Vector2(place.X - 2.4f, place.Z));
        Robot.Pass(4);
        Assert.InRange(welcome.Intensity, 0.1f, bright / 2);
        Robot.Pass(26);
        Assert.Equal("Level1", World.Scenes.Active.Name);
    }

    /// <summary>By the left door, to the tree and out of the game.</summary>
    public void GoToTheTree()
    {
        Robot.WalkTo(-3.6f, 31);
        Robot.WalkTo(-3.6f, 36);
        // He has chosen.
        Assert.Equal("Task", InGameUIManager.Instance.CurrentTask);
        Robot.Face(new(-3.6f, 60));
        HoldUntil(Robot.Actions.MoveForwards, () => World.Scenes.Active.Name == "TreeEnding");
        Robot.Pass(2);
        Assert.Equal(4.5f, Player.Object.Position.Z, 0.5f);

        Robot.WalkTo(-1, 12);
        // The last recording lies on the way: the tune ends all search.
        Assert.Null(World.FindAny("Recording15"));
        Robot.WalkTo(-1, 18.8f);
        // The stones sing to who has come up and sees them all, until he plays himself.
        var shows = World.Find("Buttons")!.Get<ClipPlayer>()!;
        Robot.Face(new(-1, 40));
        WaitFor(() => shows.IsPlaying, 2);
        // After a beginning that was none.
        var song = World.First<SequenceSwitchController>()!;
        foreach (var (note, right) in "DFDFAGE".Zip([1, 2, 1, 2, 3, 4, 4]))
        {
            Use(World.Find($"Buttons/Stone {note}/Hollow")!);
            Assert.True(right == song.GetCurrentSequenceIndex, $"{note} is not heard");
            Assert.True(song.IsCompleted || World.Find("Buttons")!.Children.Count(stone => stone.FindChild("Known") is { Active: true }) == right);
        }
        Assert.False(shows.IsPlaying);
        Robot.Pass(12);
        Assert.True(World.Find("Final tree")?.ActiveInHierarchy);
        // The tree has grown, the film has run, and one finds oneself in the menu, from where all chapters can be played.
        Robot.Pass(16);
        Assert.Null(World.Find("LevelDesign"));
        // What he has achieved is told when the film is over.
        var hud = Controls.Hud;
        hud.achievementCard.Announce("gift");
        var wasDark = false;
        WaitFor(() =>
        {
            Assert.False(hud.achievementCard.IsShown);
            // Once it is dark at the end, no picture shows again.
            wasDark |= World.Find("Film") != null && ScreenFade.IsComplete;
            Assert.True(!wasDark || ScreenFade.IsComplete || hud.IsDark);
            return World.Scenes.Active.Name == "Menu";
        }, 65);
        for (var waited = 0f; waited < 7; waited += 0.1f)
        {
            Assert.False(hud.healthObject.Active || hud.achievementCard.IsShown);
            Robot.Pass(0.1f);
        }
        WaitFor(() => hud.achievementCard.IsShown, 6);
        Assert.False(World.HasQuit);
        Assert.True(World.First<MainPage>()!.m_newGameButton.ActiveInHierarchy && World.First<ChaptersPage>(includeInactive: true)!.IsOffered);
        Assert.Equal(VolumeSetting.Of(SoundLevels.Music).Decibels, World.Sound.Levels[SoundLevels.Music]);
    }

    /// <summary>Waits until a cinematic has brought it and given the player his hands back.</summary>
    private BlocScript Appeared(string name)
    {
        WaitFor(() => World.Find(name)?.Get<BlocScript>() != null && Player is { control.IsInCinematic: false, control.IsInCameraFlight: false });
        Robot.Pass(0.5f);
        return World.Find(name)!.Get<BlocScript>()!;
    }
}

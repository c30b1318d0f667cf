/*
 * Plays the last chapter from a saved checkpoint to one of its two endings and checks what is left
 * behind: the active scene, the save keys and the round. Every test calls Enter first, because it
 * makes robot and player. The steps of player follow the way through the level, so PlayStage comes
 * before GoToTheMuseum and that before PlayLoop. A test that loads a scene itself or wants another
 * frame rate makes a new Robot, and a new Chapter5Player only if it goes on using player.
 */
namespace Velorn.Tests;

/// <summary>The last chapter to each of its ends, and into the next journey.</summary>
public sealed class Chapter5RunTests : Chapter5Test
{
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

    /// <summary>
    /// Starts from the checkpoint that the test before sees saved, so PlayLoop must also work for a
    /// player who was loaded there and did not walk in.
    /// </summary>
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
        // The second visit shows that a mere load changes neither the checkpoint nor what he
        // carries.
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

    [Theory]
    [InlineData("keys", 144)]
    [InlineData("gamepad", 60)]
    public void TheLeftWayLeadsToTheTreeAndOut(string with, int framesPerSecond)
    {
        Enter("Room2", with: with, framesPerSecond: framesPerSecond);
        player.GoToTheTree();
        // The loop saves Start and level 1 to go on from. This ending leaves neither key, only the
        // finished flags and the cycle count.
        Assert.False(VelornSave.HasKey("Current_Level") || VelornSave.HasKey("Last_Checkpoint"));
        Assert.True(VelornSave.GetBool("Game_Finished", false, true) && VelornSave.GetBool("TreeEnding_Finished", false, true));
        Assert.Equal(2, VelornSave.GetInt("Cycle_Count", 0, true));
    }

    /// <summary>The hill belongs to the chapter that began on the stage.</summary>
    [Fact]
    public void TheChapterRestartsFromTheHillAtItsBeginning()
    {
        Enter("Start", "TreeEnding");
        // Any number but 0 would do: it proves that the restart clears the count.
        GameProgress.DeathsIn(5).Value = 3;
        var menu = MenuController.GetInstance()!;
        robot.Press(Key.Escape);
        PassUntil(menu.IsInPauseMenu, 5);
        robot.Pass(1);
        menu.RestartCurrentLevelRequest();
        robot.Pass(1);
        menu.questions.Agree();
        // The name alone is not enough, since Controls.Instance is read further down.
        PassUntil(() => World.Scenes.Active.Name == "Level5" && Controls.Instance is not null, 20);
        robot.Pass(3);
        Assert.Equal(("Start", 5, 0), (Saved("Last_Checkpoint"), GameProgress.Level.Value, GameProgress.DeathsIn(5).Value));
        Assert.True(Controls.Instance!.soulEffects.IsActive);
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
        // An ending not yet known goes on in its own scene and round 1. A known one is cut short
        // into round 2: the loop to Level1, the tree to Menu. So ("loopEnding", false, 8) expects
        // Level5 still after 8 + 1 + 3 = 12 s.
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
        // Enter has settled the level at 60 frames per second; only the ending and what follows
        // run at the tested rate.
        robot = new Robot(World, 1f / framesPerSecond);
        World.First<FinalLoopEndingKineController>(includeInactive: true)!.Activate();
        PassUntil(() => World.Scenes.Active.Name == "Level1", 60);
        // Checked before each step, so the very first frame seen in Level1 must be black too.
        for (var waited = 0f; waited < 6; waited += World.Time.Delta)
        {
            Assert.True(ScreenFade.IsComplete, $"One sees the room after {waited} s");
            robot.Step();
        }
        Assert.True(InGameUIManager.Instance.IntroTextDisplayed);
    }

    [Theory]
    [InlineData("Level5", "Start")]
    [InlineData("Level5", "Room1")]
    [InlineData("Level5", "Room2")]
    [InlineData("Level5", "LoopEnding_CorridorStart")]
    [InlineData("TreeEnding", "Start")]
    public void KeepsWhoeverPlaysAtRandom(string level, string checkpoint)
    {
        // The callback tells whether anything lies within 60 units below a place, on whatever
        // layer, triggers included. The length of the checkpoint's name is a number that stays the
        // same from run to run.
        Enter(checkpoint, level);
        new RestlessPlayer(World, checkpoint.Length)
            .Play(place => World.Physics.RayCast(place, -Vector3.UnitY, 60, out _, ~0, hitTriggers: true));
    }
}

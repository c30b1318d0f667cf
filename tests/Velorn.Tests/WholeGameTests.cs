using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>The game from its first picture to each of its two endings, as one player sees it who plays both.</summary>
public sealed class WholeGameTests : GameTest
{
    /// <summary>Achievements, the time and the slot belong to whoever has just played it.</summary>
    private static void AssertFirstChapterIsKept(Robot robot)
    {
        var service = AchievementsController.service;
        string[] achieved = [];
        ScorePage? times = null;
        SavedGameSlot? slot = null;
        service.LoadAchievements(states => achieved = [.. states.Where(state => state.IsComplete).Select(state => state.Id)]);
        service.LoadScores("chapter1", ScoreSpan.AllTime, 5, page => times = page);
        service.ListSlots((_, slots) => slot = slots.Single());
        robot.Pass(0.2f);
        Assert.Contains("taser", achieved);
        Assert.Contains("chapter1Complete", achieved);
        Assert.Equal(1, times?.Own?.Rank);
        Assert.StartsWith("Chapter 2", slot?.Description);
    }

    [Fact]
    public void IsPlayedFromTheTitleToBothEndings()
    {
        GameContent.AddTo(World);
        var robot = new Robot(World);
        using var film = Film.IfWanted(World, robot);
        World.Scenes.Load(nameof(GameScene.Boot));
        robot.Pass(1);
        // Once, everybody reads that nothing leaves this computer.
        Assert.True(OBBManager.permissionsDisplayed);
        robot.Press(Key.Return);
        PassTo("Menu");
        robot.Pass(4);
        robot.Press(Key.Return);
        PassTo("Level1");
        robot.Pass(21);
        var first = new Chapter1Player(World, robot);
        foreach (var (_, play) in Chapter1Player.Way)
            play(first);
        PassTo("Level2");
        robot.Pass(3);
        AssertFirstChapterIsKept(robot);
        var second = new Chapter2Player(World, robot);
        foreach (var (_, play) in Chapter2Player.Way)
            play(second);
        PassTo("Level3");
        robot.Pass(3);
        var third = new Chapter3Player(World, robot);
        foreach (var (_, play) in Chapter3Player.Way)
            play(third);
        var late = new Chapter3LatePlayer(World, robot);
        foreach (var (_, play) in Chapter3LatePlayer.Way)
            play(late);
        PassTo("Level4");
        PassUntilHeMoves();
        var fourth = new Chapter4Player(World, robot);
        foreach (var (_, play) in Chapter4Player.Way)
            play(fourth);
        var giving = new Chapter4LatePlayer(World, robot);
        foreach (var (_, play) in Chapter4LatePlayer.Way)
            play(giving);
        PassTo("Level5");
        PassUntilHeMoves();

        var last = new Chapter5Player(World, robot);
        last.PlayStage();
        last.GoToTheMuseum();
        last.PlayLoop();
        PassUntilHeMoves();
        Assert.False(InGameUIManager.Instance.m_kineBandObj.Active);

        // He knows the way now, and goes to the other door at once.
        VelornSave.SaveKey("Last_Checkpoint", "Room2", true);
        World.Scenes.Load("Level5");
        robot.Pass(3);
        last.GoToTheTree();
        Assert.True(VelornSave.GetBool("LoopEnding_Finished", false, true) && VelornSave.GetBool("TreeEnding_Finished", false, true));

        void PassTo(string scene) => Until(() => World.Scenes.Active.Name == scene, scene);

        void PassUntilHeMoves()
        {
            Until(() => Controls.Instance?.CanControlCharacter() == true, "control");
            robot.Pass(1);
        }

        void Until(Func<bool> hasCome, string what)
        {
            for (var waited = 0f; !hasCome(); waited += Frame)
            {
                Assert.True(waited < 60, $"{what} does not come");
                robot.Step();
            }
        }
    }
}

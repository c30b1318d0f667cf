using Context = Velorn.Game.FrontEnd.MenuController.UIContext;

namespace Velorn.Game.Tests.FrontEnd;

/// <summary>What is asked for while the menus can't answer.</summary>
public sealed class PausingTests : MenuTest
{
    /// <summary>It was for the moment in which he asked, and not for his next pause.</summary>
    [Fact]
    public void HelpThatCouldNotComeDoesNotComeLater()
    {
        Enter(3);
        Player.SetDynamicHint("FirstBox1");
        for (var time = 0; time < 2; time++)
        {
            Tap(Key.Escape);
            Pass(1);
            Assert.Equal(Context.PAUSE, Shown);
            Tap(Key.Escape);
            // The page is closing.
            PassFrames(3);
            FrontEnd.PauseForHelp();
            Pass(1);
            Assert.Equal(Context.NONE, Shown);
        }
        FrontEnd.PauseForHelp();
        Pass(1.5f);
        Assert.Equal(Context.HELP_CONFIRM_POPUP, Shown);
    }

    [Fact]
    public void WhoLooksAtAnotherWindowFindsTheResultsOfHisRoundAgain()
    {
        World.Scenes.Load(GameScene.Halloween);
        Pass(1);
        var player = Player;
        player.roundScores.Show();
        FrontEnd.pages.Open<BestTimesPage>();
        Pass(2);
        for (var time = 0; time < 2; time++)
        {
            World.TellFocus(false);
            Pass(2);
            World.TellFocus(true);
            Pass(1);
            Assert.Equal((Context.LEADERBOARDS, player), (Shown, Player));
        }
        Tap(Key.Escape);
        PassUntil(() => World.Scenes.Active.Name == "Menu");
    }

    /// <summary>In the first second the results hold keys back. Whoever leaves by the mouse before that needs them in the menu.</summary>
    [Fact]
    public void WhoLeavesHisResultsAtOnceCanUseKeysInTheMenu()
    {
        for (var time = 0; time < 2; time++)
        {
            World.Scenes.Load(GameScene.Halloween);
            Pass(1);
            Player.roundScores.Show();
            FrontEnd.pages.Open<BestTimesPage>();
            PassUntil(() => Shown == Context.LEADERBOARDS);
            PassFrames(5);
            Assert.False(MenuGate.IsOpen);
            World.Find("BackToMenu")!.Get<Button>()!.Clicked.Fire();
            PassUntil(() => World.Scenes.Active.Name == "Menu");
            Pass(1);
            Tap(Key.DownArrow);
            Choose("Options", () => Tap(Key.DownArrow), () => Tap(Key.Return));
            Assert.Equal(Context.OPTIONS_PAGE, Shown);
        }
    }
}

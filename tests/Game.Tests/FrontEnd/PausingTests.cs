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
}

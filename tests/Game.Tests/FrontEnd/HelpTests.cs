using Context = Velorn.Game.FrontEnd.MenuController.UIContext;
using Type = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.Tests.FrontEnd;

/// <summary>The way from where one is stuck to the page about it.</summary>
public sealed class HelpTests : MenuTest
{
    protected override string Texts => "Help_bridge_Title = 3 < 4\nHelp_bridge_Solution = Carry it.";

    [Theory]
    [InlineData(1, "Room5", "", "chapter-1-puzzle-hints#box")]
    [InlineData(1, "Room5", "other#there", "chapter-1-puzzle-hints#box")]
    [InlineData(1, "Room5_1", "other#there", "other#there")]
    [InlineData(1, "Room7_2", "", "chapter-1-puzzle-hints#dangeroom")]
    [InlineData(1, "", "", "chapter-1-puzzle-hints")]
    [InlineData(2, "Room4_2", "", "chapter-2-puzzle-hints#bigroom")]
    [InlineData(3, "Organ", "chapter-3-puzzle-hints/#organ", "chapter-3-puzzle-hints#organ")]
    [InlineData(4, "Room5", "other#there", "chapter-4-puzzle-hints#white")]
    [InlineData(5, "LoopEnding_CorridorStart", "other#there", "chapter-5-puzzle-hints#right")]
    [InlineData(6, "Start", "", "chapter-5-puzzle-hints#left")]
    [InlineData(7, "Room5", "", "velorn-tide-bonus")]
    [InlineData(8, "", "", "velornoween-hints")]
    [InlineData(9, "", "", "velornxmas-hints")]
    public void EachPlaceHasItsPage(int level, string checkpoint, string named, string page)
    {
        Enter(level);
        VelornSave.SaveKey("Last_Checkpoint", checkpoint, true);
        if (named != "")
            Player.SetHelpOverrde(named);
        Assert.Equal(page, MenuController.AppropriateHelp());
    }

    [Fact]
    public void TheMenuAsksAndThenOpensThePageThatTheGameWrote()
    {
        SaveProgress(2, "Room2");
        Enter(2);
        FrontEnd.PauseButtonPressed();
        Pass(0.8f);
        FrontEnd.ButtonPressed(Type.HELP_PAGE, null);
        Pass(0.5f);
        Assert.Equal((Context.HELP_CONFIRM_POPUP, null), (Shown, World.Browser.LastOpened));
        FrontEnd.ButtonPressed(Type.YES, null);
        Pass(0.5f);
        Assert.Equal(Context.PAUSE, Shown);
        var door = new Uri(World.Browser.LastOpened!).LocalPath;
        Assert.Contains("url=chapter-2-puzzle-hints.html#bridge", File.ReadAllText(door));
        var page = File.ReadAllText(Path.Combine(Path.GetDirectoryName(door)!, "chapter-2-puzzle-hints.html"));
        Assert.Contains("<section id=\"bridge\"><h2>3 &lt; 4</h2>", page);
        Assert.Contains("<details>", page);
    }

    [Fact]
    public void AnotherHelpSiteTakesTheirPlace()
    {
        Addresses.All["Help"] = "https://help.example/";
        EnterMenu();
        FrontEnd.DisplayAppropriateHelp();
        Assert.Equal("https://help.example/contact-us", World.Browser.LastOpened);
    }

    [Theory]
    [InlineData("Help/Here.html", true)]
    [InlineData("Help/Here.sh", false)]
    [InlineData("Help/Missing.html", false)]
    [InlineData("../Other.html", false)]
    public void OfTheDiskOnlyTheGamesOwnPagesAreOpened(string name, bool isOpened)
    {
        foreach (var page in (string[])["Cache/Help/Here.html", "Cache/Help/Here.sh", "Other.html"])
            AtomicFile.Write(Path.Combine(DataFolder, page), "x"u8);
        Assert.Equal(isOpened, World.Browser.OpenOwnPage(name));
    }
}

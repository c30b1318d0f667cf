using Context = Velorn.Game.FrontEnd.MenuController.UIContext;
using Type = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.Tests.FrontEnd;

/// <summary>The way from where one is stuck to the page about it.</summary>
public sealed class HelpTests : MenuTest
{
    protected override string Texts => "Help_bridge_Title = 3 < 4\nHelp_bridge_Solution = Carry it.";

    protected override Level Describe(GameScene scene) => base.Describe(scene) with
    {
        Help = [new("chapter-2-puzzle-hints#bridge", "Room2"), new("chapter-2-puzzle-hints") { RoomMayDiffer = true }],
    };

    [Fact]
    public void ARoomCanNameItsOwnPageWhereItsLevelLetsIt()
    {
        Enter(2);
        Player.hints.SetHelpPage("elsewhere/#there");
        Assert.Equal("elsewhere#there", HelpPages.Here);
        VelornSave.SaveKey("Last_Checkpoint", "Room2", true);
        Assert.Equal("chapter-2-puzzle-hints#bridge", HelpPages.Here);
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
    public void WhoHasReadWhatTheGalleryIsStandsInItAgain()
    {
        World.Scenes.Load(GameScene.Bonus);
        Pass(0.5f);
        Player.SetDynamicHint("Gallery");
        for (var time = 0; time < 2; time++)
        {
            FrontEnd.PauseForHelp();
            Pass(1.2f);
            Assert.Equal(Context.HELP_CONFIRM_POPUP, Shown);
            FrontEnd.ButtonPressed(Type.BACK, null);
            Pass(1.2f);
            Assert.Equal((Context.NONE, false), (Shown, Player.control.IsPaused));
        }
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

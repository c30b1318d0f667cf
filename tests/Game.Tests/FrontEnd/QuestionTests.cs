namespace Velorn.Game.Tests.FrontEnd;

public sealed class QuestionTests : MenuTest
{
    /// <summary>In the main menu, by keys alone: a field is filled in, and either answer is taken.</summary>
    [Theory, InlineData("Yes"), InlineData("No")]
    public void AQuestionCanHoldAFieldAndBothAnswersCount(string answer)
    {
        var fields = FrontEnd.questions.Popup.m_specificElements.AddWidget<Area>("Name", new Vector2(900, 100)).Object;
        fields.SetActive(false);
        var input = fields.AddTextInput("First", "");
        EnterMenu();
        var heard = "";
        FrontEnd.questions.Ask("Name", () => heard = "Yes " + input.Value, () => heard = "No " + input.Value);
        Pass(0.5f);
        Tap(Key.DownArrow);
        Tap(Key.UpArrow);
        Assert.Equal("First", Hovered);
        Tap(Key.Return);
        Input.Type("Ada");
        PassFrames(2);
        Tap(Key.Return);
        Choose(answer, () => Tap(Hovered == "First" ? Key.DownArrow : Key.LeftArrow), () => Tap(Key.Return));
        Assert.Equal(answer + " Ada", heard);
    }

    /// <summary>That page leads back to where he came from, and the notice is no page.</summary>
    [Fact]
    public void ANoticeOverTheSeasonsLeavesTheWayBack()
    {
        EnterMenu();
        FrontEnd.DisplayOptions(true, false);
        Pass(1);
        FrontEnd.pages.Open<SeasonPage>();
        Pass(1);
        FrontEnd.TellSavingTrouble();
        Pass(1);
        Assert.Equal(MenuController.UIContext.QUESTION, Shown);
        foreach (var next in (string[])["Seasons", "Options", "Main menu"])
        {
            Tap(Key.Escape);
            Pass(1);
            Assert.Equal(next, FrontEnd.pages.InFront?.Title);
        }
    }

    /// <summary>Something may be found out before there is a page to tell it on.</summary>
    [Theory, InlineData(1), InlineData(4), InlineData(30)]
    public void ANoticeWaitsForTheFirstPage(int frames)
    {
        for (var time = 0; time < 2; time++)
        {
            World.Scenes.Load(GameScene.Menu);
            PassFrames(frames);
            FrontEnd.TellSavingTrouble();
            Pass(2);
            Assert.Equal(MenuController.UIContext.QUESTION, Shown);
            Tap(Key.Return);
            Pass(1);
            Assert.Equal(MenuController.UIContext.MAIN_MENU, Shown);
        }
    }
}

namespace Velorn.Game.Tests.FrontEnd;

public sealed class QuestionTests : MenuTest
{
    /// <summary>In the main menu, by keys alone: a field is filled in, and either answer is taken.</summary>
    [Theory, InlineData("Yes"), InlineData("No")]
    public void AQuestionCanHoldAFieldAndBothAnswersCount(string answer)
    {
        var fields = FrontEnd.m_popupController.m_specificElements.AddWidget<Area>("Name", new Vector2(900, 100)).Object;
        fields.SetActive(false);
        var input = fields.AddTextInput("First", "");
        EnterMenu();
        var heard = "";
        FrontEnd.Ask("Name", () => heard = "Yes " + input.Value, () => heard = "No " + input.Value);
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
}

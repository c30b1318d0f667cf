namespace Velorn.Game.Tests;

public sealed class FormatLabelTests : GameTest
{
    private readonly Label label;
    private readonly FormatLabel format;

    protected override string Texts => """
        Score = {0} of {1}
        One = Only {0}
        Bold = <b>Strong</b>
        """;

    public FormatLabelTests()
    {
        var screen = new SceneObject("Screen");
        label = screen.Add<Label>();
        format = screen.Add<FormatLabel>();
    }

    [Fact]
    public void ValuesStandInTheirPlaces()
    {
        format.values = ["3", "5"];
        format.appendAtEnd = " {0}!";
        format.SetLocalizedKey("Score", false);
        Assert.Equal("3 of 5 {0}!", label.Text);
    }

    [Fact]
    public void ATextWithTooFewPlacesStaysAsItIs()
    {
        format.values = ["3", "5"];
        format.SetLocalizedKey("One", true);
        Assert.Equal("Only {0}", label.Text);
        Assert.Contains(Log.Recent, line => line.Level == LogLevel.Warning);
    }

    [Fact]
    public void SeveralTextsFollowEachOther()
    {
        format.localizationKeys = ["One", "One"];
        format.formatValues = [new() { m_values = ["a"] }, new() { m_values = ["b"] }];
        format.SetLocalizedKey("Anything", true);
        Assert.Equal("Only a Only b ", label.Text);
    }

    [Fact]
    public void TagsBecomeMarks()
    {
        format.convertToWidgetColorCodes = true;
        format.appendAtEnd = "<i>!</i>";
        format.SetLocalizedKey("Bold", true);
        Assert.Equal("[b]Strong[/b][i]![/i]", label.Text);
    }

    [Fact]
    public void ADirectTextIsAKeyOnlyLater()
    {
        format.SetDirectText("Bold");
        Assert.Equal("Bold", label.Text);
        format.Refresh();
        Assert.Equal("<b>Strong</b>", label.Text);
    }
}

namespace Velorn.Engine.Tests;

public sealed class LineBreakTests
{
    /// <summary>Every place where a line may end is marked with "|".</summary>
    [Theory]
    [InlineData("Two words, well-known", "Two |words, |well-|known")]
    [InlineData("« Qui est là ? »", "« Qui |est |là ? »")]
    // Korean breaks between words, never inside one, though its letters are as wide as Chinese ones.
    [InlineData("문이 열렸습니다. 계속 (지금)", "문이 |열렸습니다. |계속 |(지금)")]
    // Chinese breaks between any two signs, but leaves no mark alone at the beginning or the end of a line.
    [InlineData("门开了，“来吧。”她说……《井》", "门|开|了，|“来|吧。”|她|说……|《井》")]
    [InlineData("你好——再见", "你|好|——|再|见")]
    [InlineData("共12个cube", "共|12|个|cube")]
    public void LinesEndWhereTheLanguageAllows(string text, string expected)
    {
        var broken = string.Concat(text.Select((letter, at) => (at > 0 && LineBreaks.IsAllowed(text, at) ? "|" : "") + letter));
        Assert.Equal(expected, broken);
    }

    [Theory]
    [InlineData("We tied it up here.", " It was always ready to leave.", true)]
    [InlineData("我把东西都收好了。", "可我老是回来再拿一样。", true)]
    // That would leave a single word in the first line.
    [InlineData("Oh.", " This one plays what can be seen from here all day.", false)]
    public void CentredLinesEndWhereTheVoicePauses(string first, string second, bool expected)
    {
        var longer = WidthOf(second.Trim(), 10000);
        Assert.Equal(expected, MathF.Abs(WidthOf(first + second, longer + 20) - longer) < 1);

        static float WidthOf(string text, float room)
        {
            using var layout = new TextLayout();
            layout.Set(text, new TextSetting(Font.TextFamily, 20, room, 200, 0.5f, 0.5f, 0, 1.3f, BreaksLines: true, Shrinks: false, UsesMarkup: false), int.MaxValue);
            return layout.Size.X;
        }
    }
}

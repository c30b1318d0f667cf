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
}

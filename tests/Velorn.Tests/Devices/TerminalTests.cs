namespace Velorn.Tests;

/// <summary>The yard's second terminal wants the whole tune.</summary>
public sealed class TerminalTests : YardTest
{
    private const string Tune = "=+@?$";

    private readonly SceneObject bay;
    private readonly HackingTerminal terminal;

    public TerminalTests()
    {
        bay = World.Find("Yard/TerminalsBay")!;
        terminal = bay.Children.Last(child => child.Name == "Terminal page").Get<HackingTerminal>()!;
    }

    private string Code => terminal.page.m_codeDisplayLabel.Text;

    [Theory]
    [InlineData("digits")]
    [InlineData("keys")]
    [InlineData("gamepad")]
    [InlineData("mouse")]
    [InlineData("finger")]
    public void TheTuneOpensIt(string with)
    {
        var hands = new Hands(World, with == "digits" ? "keys" : with);
        Use(terminal.attachedSwitch!, 1);
        foreach (var sign in Tune)
        {
            if (with == "digits")
                hands.Tap(Key.Key0 + "-=$+?@".IndexOf(sign), default);
            else
                hands.Click(Note(sign));
        }
        Assert.Equal(Tune, Code);
        Pass(1.4f);
        Assert.True(terminal.page.SuccessDisplayed());
        // It goes by itself, soon after the melody. Some don't wait for that.
        if (with == "keys")
        {
            hands.Cancel();
            Pass(1);
        }
        else
        {
            Pass(2.6f);
        }
        Assert.False(terminal.Exists() || Player.control.IsInMiniGame);
        Assert.True(bay.Children.Last(child => child.Name == "Door").Get<PorteScript>()!.open);
    }

    /// <summary>For whoever cannot hear it.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(240)]
    public void ItsKeysLightUpInTimeWithTheTune(int framesPerSecond)
    {
        Use(terminal.attachedSwitch!, 1);
        terminal.page.ShowMelody();
        new Recording().Play(World, framesPerSecond, 4.2f * terminal.page.m_beat);
        Assert.Equal(Theme.Cyan, Note(Tune[4]).Get<Button>()!.NormalColour);
    }

    [Fact]
    public void AWrongNoteAndALookAwayBeginItAnew()
    {
        var hands = new Hands(World, "mouse");
        Use(terminal.attachedSwitch!, 1);
        hands.Click(Note('='));
        hands.Click(Note('='));
        Assert.Equal("==---", Code);
        hands.Click(Note('+'));
        Assert.Equal("==---", Code);
        Pass(0.6f);
        Assert.Equal("-----", Code);

        hands.Click(Note('='));
        hands.Click(terminal.Object.FindChild("Camera/Panel/Page/Leave")!);
        Pass(1);
        Assert.False(terminal.Object.Active || Player.control.IsInMiniGame);
        Use(terminal.attachedSwitch!, 1);
        Assert.Equal("-----", Code);
        hands.Click(Note('='));
        Assert.Equal("=----", Code);
    }

    [Fact]
    public void TheMelodyCanBeSeenOnItsKeys()
    {
        var hands = new Hands(World, "mouse");
        Use(terminal.attachedSwitch!, 1);
        hands.Click(terminal.Object.FindChild("Camera/Panel/Page/Listen/Background")!);
        var seen = "";
        for (var passed = 0f; passed < 3; passed += 0.05f)
        {
            var lit = string.Concat(Tune.Where(sign => Note(sign).Get<Button>()!.NormalColour == Theme.Cyan));
            Assert.True(lit.Length <= 1);
            if (lit.Length > 0 && !seen.EndsWith(lit, StringComparison.Ordinal))
                seen += lit;
            Pass(0.05f);
        }
        Assert.Equal(Tune, seen);
        Assert.Equal("-----", Code);
    }

    private SceneObject Note(char sign) => terminal.Object.FindChild($"Camera/Panel/Page/Note {sign}/Key")!;
}

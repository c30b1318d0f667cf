/*
 * Tests a keypad's code and its typed digits, partly through the controller in a scene and partly
 * on a bare Keycode. The stored birth year passes through the save into the wanted combination,
 * with a fallback when it cannot serve. Digits reach the entry by direct calls or by simulated key
 * presses, and a label on the attached wall mirrors them. Simulated time has to pass before
 * opening, leaving or key presses show their effect.
 */
namespace Velorn.Game.Tests.Devices;

public sealed class KeypadTests : GameTest
{
    [Theory]
    [InlineData("1984", "1984")]
    [InlineData("", null)]
    [InlineData("YYYY", null)]
    [InlineData("19", null)]
    [InlineData("9999", null)]
    [InlineData("19x4", "1904")]
    public void TheYearOfBirthIsACode(string stored, string? code)
    {
        // The year is saved before the keypad exists, and no frame passes before the first
        // assertion, so the combination must be ready without one.
        VelornSave.SaveKey("Player_Birth_Year", stored, true);
        var keypad = new SceneObject("VentKeycode").Add<KeycodeController>();
        keypad.Object.Add<BirthYearCombination>();
        // A null code stands for the fallback, the current year minus 30. In "19x4" the letter
        // counts as 0, which gives 1904.
        Assert.Equal(code ?? $"{DateTime.Now.Year - 30}", keypad.keycode.GetSuccessCombinationAsString());
        // Who has given none is asked for it. With what he typed instead, he opened a door before.
        Assert.Equal(code == null, keypad.keycode.birthdayInput);
        foreach (var typed in (ReadOnlySpan<string>)["1900", "9999", $"{DateTime.Now.Year}", "1977"])
        {
            keypad.keycode.inputCombination = [.. typed.Select(digit => digit - '0')];
            // The && binds first: 1977 is right only in the fallback rows, and any stored text is
            // right when typed again, as 9999 is in its row.
            Assert.Equal(code == null && typed == "1977" || typed == stored, keypad.keycode.CheckCombination());
        }
    }

    /// <summary>Nobody goes on typing later: what he left there is gone, and the wall says so.</summary>
    [Fact]
    public void TheWallForgetsWhatWasNotFinished()
    {
        var wall = new SceneObject("Wall");
        var shown = new SceneObject("Digits").Add<Label>();
        wall.Add<InterrupteurController>(opener => opener.currentInGameInputWidgetLabel = shown);
        var keypad = new SceneObject("Keycode").Add<KeycodeController>(made => made.attachedSwitch = wall);
        // The second round proves that a keypad left half-typed opens empty again.
        for (var time = 0; time < 2; time++)
        {
            keypad.Object.SetActive(true);
            Pass(1);
            keypad.AddInput(2);
            keypad.AddInput(4);
            Assert.Equal("24--", shown.Text);
            keypad.OnLeaveButton();
            Pass(1);
            Assert.Equal((false, "----"), (keypad.Object.Active, shown.Text));
        }
    }

    /// <summary>Short codes are done early, and of long ones only four digits count.</summary>
    [Theory]
    [InlineData("123", "123", true)]
    [InlineData("123", "124", false)]
    [InlineData("123456", "1234", true)]
    public void ACodeHasUpToFourDigits(string code, string typed, bool isRight)
    {
        // The entry is complete after as many digits as the code has, but at most four: 123 after
        // three, 123456 after 1234. A further digit is refused with false and must not change the
        // verdict.
        var entry = new KeycodeController.Keycode { combination = [.. code.Select(digit => digit - '0')] };
        foreach (var digit in typed)
        {
            Assert.False(entry.IsComplete);
            Assert.True(entry.AddInput(digit - '0'));
        }
        Assert.False(entry.AddInput(5));
        Assert.Equal((true, isRight), (entry.IsComplete, entry.CheckCombination()));
    }

    /// <summary>On a slow picture, a quick hand presses several keys between two frames.</summary>
    [Theory]
    [InlineData("1987", 1)]
    [InlineData("1987", 4)]
    [InlineData("1229", 4)]
    public void EachDigitIsTakenInItsOrder(string typed, int keysPerFrame)
    {
        var keypad = new SceneObject("Keycode").Add<KeycodeController>();
        keypad.keycode.combination = [0, 0, 0, 0, 0];
        // In chunks of four, the whole code is pressed and released before a frame runs. In 1229
        // the same key goes down twice within that frame, and both presses must count.
        foreach (var keys in typed.Chunk(keysPerFrame))
        {
            foreach (var digit in keys)
            {
                Input.Press(Key.Key0 + (digit - '0'));
                Input.Release(Key.Key0 + (digit - '0'));
            }
            PassFrames(4);
        }
        Assert.Equal(typed, keypad.keycode.InputAsString);
    }
}

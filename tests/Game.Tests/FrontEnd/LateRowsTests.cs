using Context = Velorn.Game.FrontEnd.MenuController.UIContext;

namespace Velorn.Game.Tests.FrontEnd;

/// <summary>Rows of the settings that most players pass over.</summary>
public sealed class LateRowsTests : MenuTest
{
    /// <summary>From the last row upwards.</summary>
    private void GoTo(string row)
    {
        EnterMenu();
        Choose("Options", () => Tap(Key.DownArrow), () => Tap(Key.Return));
        Choose(row, () => Tap(Key.UpArrow), () => { });
    }

    [Fact]
    public void TheYearOfBirthIsTypedOrCounted()
    {
        GoTo("BirthYear");
        Tap(Key.Return);
        Input.Type("1984");
        PassFrames(2);
        Tap(Key.Return);
        Assert.Equal("1984", GameProgress.BirthYear.Value);
        Tap(Key.RightArrow);
        Assert.Equal(("1985", "BirthYear"), (GameProgress.BirthYear.Value, Hovered));
        // Too short: the old one stays.
        Tap(Key.Return);
        Tap(Key.Backspace);
        Tap(Key.Return);
        Assert.Equal("1985", GameProgress.BirthYear.Value);
        Assert.Equal("1985", World.Interface.Hovered!.Get<TextInput>()!.Value);
    }

    [Fact]
    public void FourFingersOnTheMenuOfferTheDeveloperMode()
    {
        EnterMenu();
        for (var finger = 0; finger < 4; finger++)
            Input.BeginTouch(finger, new Vector2(5 + finger, 5));
        PassFrames(2);
        for (var finger = 0; finger < 4; finger++)
            Input.EndTouch(finger);
        PassFrames(2);
        GoTo("DeveloperMode");
        Tap(Key.Return);
        Assert.Equal((true, Context.OPTIONS_PAGE), (OptionsController.authorizeDebugModeInGame, Shown));
    }

    /// <summary>Scenes may run them by their numbers, and run them again.</summary>
    [Fact]
    public void CommandsWithoutAButtonChangeTheirSettings()
    {
        EnterMenu();
        (ButtonController.Type Command, Func<object> Setting)[] commands =
        [
            (ButtonController.Type.SUBTITLES, () => GameSettings.Subtitles.Value), (ButtonController.Type.INVERT_X, () => GameSettings.InvertX.Value),
            (ButtonController.Type.VIBRATION, () => Utils.Vibration.Value), (ButtonController.Type.SUBTITLE_SIZE, () => GameSettings.SubtitleSize.Value),
            (ButtonController.Type.QUALITY, () => GameSettings.Quality.Value), (ButtonController.Type.ANTIALIASING, () => GameSettings.EdgeSmoothing.Value),
        ];
        foreach (var (command, setting) in commands)
        {
            for (var time = 0; time < 2; time++)
            {
                var before = setting();
                FrontEnd.ButtonPressed(command, null);
                Assert.NotEqual(before, setting());
            }
        }
    }
}

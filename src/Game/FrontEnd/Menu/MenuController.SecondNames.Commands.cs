using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>Commands that no button of these menus has: levels and other editions may run them by their numbers.</summary>
public sealed partial class MenuController
{
    private static readonly Command[] boards =
        [Command.CHAPTER_1_LB, Command.CHAPTER_2_LB, Command.CHAPTER_3_LB, Command.CHAPTER_4_LB, Command.CHAPTER_5_LB, Command.ENTIRE_GAME_LB, Command.HALLOWEEN_LB, Command.XMAS_LB];

    private void AddSecondCommands()
    {
        AddSwitch(Command.SUBTITLES, GameSettings.Subtitles);
        AddSwitch(Command.CROSSHAIR_STYLE, GameSettings.Crosshair);
        AddSwitch(Command.SCREENSHOT_MODE, GameSettings.ScreenshotMode);
        AddSwitch(Command.VIBRATION, Utils.Vibration);
        AddSwitch(Command.INVERT_X, GameSettings.InvertX);
        AddSwitch(Command.INVERT_Y, GameSettings.InvertY);
        AddSwitch(Command.CAMERA_TYPE, GameSettings.StickyLook);
        AddSetting(Command.LANGUAGE, options => options.SelectNextLanguage());
        AddSetting(Command.QUALITY, options => options.SetQuality((GameSettings.Quality.Value + 1) % PictureSteps.Qualities));
        AddSetting(Command.SCREEN_TYPE, options => options.ToggleFullScreen());
        AddSteps(Command.SUBTITLE_SIZE, GameSettings.SubtitleSize, Enum.GetValues<OptionsController.SubtitleSize>().Length);
        AddSteps(Command.ANTIALIASING, GameSettings.EdgeSmoothing, PictureSteps.Smoothings);
        AddSteps(Command.REFLECTION_PROBES, GameSettings.Reflections, PictureSteps.Reflections);
        AddSteps(Command.RESOLUTION, GameSettings.Resolution, PictureSteps.Resolutions);
        AddSetting(Command.QUALITY_APPLY, options => options.ApplyQualitySettings());

        foreach (var (i, command) in boards.Index())
            AddCommand(command, () => AchievementsController.Instance.ShowLeaderboardFor(Leaderboards.All[i], ScoreSpan.AllTime));
        for (var i = 0; i < 5; i++)
        {
            var chapter = i;
            AddCommand(Command.CHAPTER_1_RECORDINGS + i, () =>
            {
                pages.Open<RecordingsPageController>();
                pages.Of<RecordingsPageController>().SwitchToTab(chapter);
            });
        }
        AddCommand(Command.REFRESH_CURRENT_LB, () =>
        {
            foreach (var clock in World.All<GetLeaderboardBestTime>())
                clock.ForceRefresh();
        });
        AddCommand(Command.RESET_LAYOUT, () => pages.Of<TouchLayoutPage>().ResetControlsCustomizationToDefaults());
        AddCommand(Command.HIDE_LAYOUT, () =>
        {
            if (pages.Of<TouchLayoutPage>().Object.ActiveInHierarchy)
                SelectAppropriateBackAction();
        });
        AddCommand(Command.SIGN_IN_OUT, () => commands[AchievementsController.service.IsSignedIn ? Command.SIGN_OUT : Command.SIGN_IN]());
        AddCommand(Command.TUTORIAL_OK, () => InGameUIManager.Instance.HideTutorial(InGameUIManager.Tutorials.ENDGAME_1, true));
    }

    private void AddSwitch(Command command, Saved<bool> setting) => AddCommand(command, () => setting.Value = !setting.Value);

    /// <summary>After the last, the first is next.</summary>
    private void AddSteps(Command command, Saved<int> setting, int count) => AddCommand(command, () => setting.Value = (setting.Value + 1) % count);

    private void AddSetting(Command command, Action<OptionsController> change) => AddCommand(command, () =>
    {
        if (OptionsController.Instance is { } options)
            change(options);
    });
}

namespace Velorn.Game.Settings;

/// <summary>Subtitles, hints, and how the game is played.</summary>
public sealed partial class OptionsController
{
    public enum SubtitleSize { Tiny, Small, Standard, Large, VeryLarge }

    /// <summary>Speed-run mode: cinematics are skipped, doors are faster and lessons are left out.</summary>
    public static bool speedRunMode
    {
        get => GameSettings.SpeedRun.Value;
        set => GameSettings.SpeedRun.Value = value;
    }

    /// <summary>Always as <see cref="speedRunMode"/>.</summary>
    public static bool disableCutscenes
    {
        get => GameSettings.SkipsCinematics.Value;
        set => GameSettings.SkipsCinematics.Value = value;
    }

    public static bool hintsEnabled => GameSettings.Hints.Value;

    public static SubtitleSize DesiredSubtitleSize => (SubtitleSize)GameSettings.SubtitleSize.Value;

    /// <summary>The crosshair is shown.</summary>
    public static bool desiredCrosshairStyle => GameSettings.Crosshair.Value;

    public bool m_subtitlesEnabled => GameSettings.Subtitles.Value;

    private static InGameUIManager Hud => InGameUIManager.Instance;

    private void ListenToGameOptions()
    {
        On(GameSettings.Subtitles, () =>
        {
            if (!m_subtitlesEnabled)
                Hud.HideSubtitles(instant: true);
        });
        On(GameSettings.SubtitleSize, () => Hud.ApplySubtitleSize());
        On(GameSettings.Crosshair, () => Hud.ApplyCrosshairStyle(desiredCrosshairStyle));
        On(GameSettings.ScreenshotMode, ApplyScreenshotMode);
        On(GameSettings.Hints, () =>
        {
            if (hintsEnabled)
                Hud.ShowHintButtonIfAny();
            else
                Hud.HideHintButton();
        });
        On(GameSettings.SpeedRun, () =>
        {
            disableCutscenes = speedRunMode;
            // A cinematic that may be skipped ends when the mode is switched on.
            if (speedRunMode)
                Cinematics.Instance?.Skip();
        });
        foreach (var volume in VolumeSetting.All)
            On(volume.Slider, TakeVolumes);
    }

    private void RestoreGameOptions()
    {
        disableCutscenes = speedRunMode;
        TakeVolumes();
        Hud.ApplySubtitleSize();
        Hud.ApplyCrosshairStyle(desiredCrosshairStyle);
        ApplyScreenshotMode();
    }

    public bool SubtitlesAreEnabled() => m_subtitlesEnabled;

    /// <summary>Hides the whole interface, for screenshots.</summary>
    private static void ApplyScreenshotMode()
    {
        Session.HidesInterface = GameSettings.ScreenshotMode.Value;
        Hud.UpdateScreenshotMode();
    }
}

namespace Velorn.Game.FrontEnd;

/// <summary>Conversion between sliders and their values, and settings that are applied when the menu starts.</summary>
public sealed partial class MenuController
{
    /// <summary>The music's volume in a paused game, as a slider's position.</summary>
    private const float PausedMusic = 0.05f;

    /// <summary>Played while their volume is set.</summary>
    public AudioSource? effectSample, voiceSample;

    /// <summary>Decibels for a slider from 0 to 1.</summary>
    public static float GetAttenuationFromSlider(float value) => SoundLevels.FromSlider(value);

    /// <summary>Degrees for a slider from 0 to 1.</summary>
    public static float GetFOVFromSlider(float value) =>
        MathF.Ceiling(GameSettings.SmallestView + (GameSettings.LargestView - GameSettings.SmallestView) * value);

    public static float GetSliderFromFOV(float degrees) =>
        (degrees - GameSettings.SmallestView) / (GameSettings.LargestView - GameSettings.SmallestView);

    /// <summary>The saved volume of a mixer level.</summary>
    public static float SavedLevel(string level) => VolumeSetting.Of(level).Decibels;

    public void LoadSoundValueFromSave() => VolumeSetting.ApplyAll(World);

    /// <summary>Plays a sample after a slider was moved.</summary>
    public void TryOutVolume(VolumeSetting volume)
    {
        World.Sound.Levels[volume.Level] = SavedLevel(volume.Level);
        var sample = volume.Level switch
        {
            SoundLevels.Effects => effectSample,
            SoundLevels.Voices => voiceSample,
            SoundLevels.Interface => null,
            _ => null,
        };
        if (sample is { IsPlaying: false })
            sample.Play();
    }

    /// <summary>Makes the paused game bright and loud enough to judge the settings, and undoes that afterwards.</summary>
    public void ShowGameBehindSettings(bool isPicture, bool isLeaving = false)
    {
        if (m_gameState != GameState.PAUSE)
            return;
        if (isPicture)
            pages.Darken(0.25f);
        else
            pages.Darken();
        if (!isLeaving)
            return;
        World.Sound.Levels[SoundLevels.Effects] = SoundLevels.Silence;
        World.Sound.Levels[SoundLevels.Music] = MathF.Min(SavedLevel(SoundLevels.Music), GetAttenuationFromSlider(PausedMusic));
    }

    public void SetTaserAutoAimValue(bool value)
    {
        GameSettings.AutoAim.Value = value;
        var chapter = GameProgress.Level.Value;
        // Remembers that hints were on from chapter 2: there is an achievement for finishing without.
        if (value && chapter >= 2)
            GameProgress.WasAssisted.Value = true;
        else if (!value && chapter <= 1)
            GameProgress.WasAssisted.Forget();
    }
}

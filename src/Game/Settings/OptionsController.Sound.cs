namespace Velorn.Game.Settings;

/// <summary>The volume sliders' positions, for code that lowers a sound for a while and restores it.</summary>
public sealed partial class OptionsController
{
    public static float currentMusicVolumeSliderVal => GameSettings.MusicVolume.Value;

    public static float currentDialogVolumeSliderVal => GameSettings.VoicesVolume.Value;

    private static void TakeVolumes()
    {
        if (Loudness.Instance is { } loudness)
            (loudness.FullMusic, loudness.FullEffects) = (Loudness.SavedMusic, Loudness.SavedEffects);
    }
}

namespace Velorn.Game.Settings;

/// <summary>The volume sliders' positions, for code that lowers a sound for a while and restores it.</summary>
public sealed partial class OptionsController
{
    public static float currentMusicVolumeSliderVal = 1;
    public static float currentDialogVolumeSliderVal = 1;

    internal static void TakeVolumes()
    {
        currentMusicVolumeSliderVal = VolumeSetting.Of(SoundLevels.Music).Slider.Value;
        currentDialogVolumeSliderVal = VolumeSetting.Of(SoundLevels.Voices).Slider.Value;
        if (Controls.Instance is not { } player)
            return;
        player.SetPreviousMusicVolume(player.GetDefaultMusicVolume());
        player.SetPreviousSFXVolume(player.GetDefaultSFXVolume());
    }
}

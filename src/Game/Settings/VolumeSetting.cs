namespace Velorn.Game.Settings;

/// <summary>A volume slider and what it sets.</summary>
/// <param name="Level">The mixer's name for what it sets.</param>
public sealed record VolumeSetting(Saved<float> Slider, string Level)
{
    public static readonly VolumeSetting[] All =
    [
        new(GameSettings.Volume, SoundLevels.Master), new(GameSettings.MusicVolume, SoundLevels.Music),
        new(GameSettings.EffectsVolume, SoundLevels.Effects), new(GameSettings.VoicesVolume, SoundLevels.Voices),
        new(GameSettings.InterfaceVolume, SoundLevels.Interface),
    ];

    /// <summary>The saved volume for the mixer.</summary>
    public float Decibels => SoundLevels.FromSlider(Slider.Value);

    public static VolumeSetting Of(string level) => Array.Find(All, volume => volume.Level == level)!;

    /// <summary>Applies the saved volumes. Missing ones are saved with their defaults.</summary>
    public static void ApplyAll(World world)
    {
        foreach (var volume in All)
        {
            volume.Slider.SaveDefault();
            world.Sound.Levels[volume.Level] = volume.Decibels;
        }
    }
}

namespace Velorn.Game.FrontEnd;

/// <summary>Volumes, and calls that this edition answers with nothing.</summary>
public sealed partial class MenuController
{
    private const float minSoundValue = -36;

    /// <summary>The sliders with the levels they set, and where they stand until they are moved.</summary>
    private static readonly (string Slider, string Level, float Untouched)[] volumes =
    [
        ("Music_Volume_Slider", SoundLevels.Music, 0.4f), ("SFX_Volume_Slider", SoundLevels.Effects, 0.5f),
        ("UI_Volume_Slider", SoundLevels.Interface, 0.74f), ("Dialogs_Volume_Slider", SoundLevels.Voices, 0.55f),
    ];

    /// <summary>Decibels for a slider from 0 to 1.</summary>
    public static float GetAttenuationFromSlider(float value) =>
        value <= 0.02f ? SoundLevels.Silence : 8 - MathF.Ceiling(-minSoundValue + minSoundValue * value);

    /// <summary>The mixer's level of that name as the player has chosen it.</summary>
    public static float SavedLevel(string level)
    {
        var (slider, _, untouched) = Array.Find(volumes, volume => volume.Level == level);
        return GetAttenuationFromSlider(VelornSave.GetFloat(slider, untouched, true));
    }

    /// <summary>Sets the mixer as the sliders were left. Those never touched are stored as they stand.</summary>
    public void LoadSoundValueFromSave()
    {
        foreach (var (slider, level, untouched) in volumes)
        {
            if (!VelornSave.HasKey(slider))
                VelornSave.SaveKey(slider, untouched, true);
            World.Sound.Levels[level] = SavedLevel(level);
        }
    }

    public void ResetLeaderboardsDisplay(string id) { }
}

namespace Velorn.Game.FrontEnd;

/// <summary>Volumes, and calls that this edition answers with nothing.</summary>
public sealed partial class MenuController
{
    private const float Silence = -80;
    private const float minSoundValue = -36;

    /// <summary>Decibels for a slider from 0 to 1.</summary>
    public static float GetAttenuationFromSlider(float value) =>
        value <= 0.02f ? Silence : 8 - MathF.Ceiling(-minSoundValue + minSoundValue * value);

    /// <summary>Sets the mixer as the sliders were left. Those never touched are stored as they stand.</summary>
    public void LoadSoundValueFromSave()
    {
        var levels = World.Sound.Levels;
        levels[SoundLevels.Music] = SavedLevel("Music_Volume_Slider", 0.4f);
        levels[SoundLevels.Effects] = SavedLevel("SFX_Volume_Slider", 0.5f);
        var pages = SavedLevel("UI_Volume_Slider", 0.74f);
        SavedLevel("Master_Volume_Slider", 0.8f);
        levels[SoundLevels.Interface] = pages;
        levels[SoundLevels.Voices] = SavedLevel("Dialogs_Volume_Slider", 0.55f);
    }

    private static float SavedLevel(string slider, float untouched)
    {
        if (!VelornSave.HasKey(slider))
            VelornSave.SaveKey(slider, untouched, true);
        return GetAttenuationFromSlider(VelornSave.GetFloat(slider, untouched, true));
    }

    public void UpdateAA(int level) { }

    public void UpdateReflectionsMode(int level) { }

    public void SetMenuPPAllowed(bool state) { }

    public void SetTaserPPAllowed(bool state) { }

    public void UpdateBloom(bool state) { }

    public void ResetLeaderboardsDisplay(string id) { }
}

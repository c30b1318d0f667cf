namespace Velorn.Game.FrontEnd;

/// <summary>Volumes, and calls that this edition answers with nothing.</summary>
public sealed partial class MenuController
{
    private const float Silence = -80;
    private const float minSoundValue = -36;

    /// <summary>Decibels for a slider from 0 to 1.</summary>
    public static float GetAttenuationFromSlider(float value) =>
        value <= 0.02f ? Silence : 8 - MathF.Ceiling(-minSoundValue + minSoundValue * value);

    public void LoadSoundValueFromSave() { }

    public void UpdateAA(int level) { }

    public void UpdateReflectionsMode(int level) { }

    public void SetMenuPPAllowed(bool state) { }

    public void SetTaserPPAllowed(bool state) { }

    public void UpdateBloom(bool state) { }

    public void ResetLeaderboardsDisplay(string id) { }
}

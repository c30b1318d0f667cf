namespace Velorn.Engine.Audio;

/// <summary>What a sound counts as for the volume settings.</summary>
public enum SoundGroup
{
    Effects, Music, Voices, Interface,

    /// <summary>Effects that nobody may miss, even while somebody speaks: dangers and finds.</summary>
    Signals,
}

/// <summary>The mixer's volumes by name, in decibels. They stay as they are when another scene is loaded.</summary>
public sealed class SoundLevels
{
    public const string Master = "MasterVolume";
    public const string Music = "MusicVolume";
    public const string Effects = "SFXVolume";
    public const string Voices = "DialogsVolume";
    public const string Interface = "UIVolume";

    /// <summary>Always set together with the effects. Whoever lowers only these sets it again afterwards.</summary>
    public const string Signals = "SignalVolume";

    /// <summary>At this level and below nothing is heard.</summary>
    public const float Silence = -80f;

    private const float Loudest = 20f;

    /// <summary>A slider's whole way, but for its silent end.</summary>
    private const float SliderRange = 36, SliderLoudest = 8;

    private readonly Dictionary<string, float> decibels = new()
    {
        [Master] = 0f, [Music] = 0f, [Effects] = 0f, [Voices] = 0f, [Interface] = 0f, [Signals] = 0f,
    };

    /// <summary>Decibels for a slider from 0 to 1.</summary>
    public static float FromSlider(float value) =>
        value <= 0.02f ? Silence : SliderLoudest - MathF.Ceiling(SliderRange - SliderRange * value);

    /// <summary>A name that the mixer does not have reads 0 and cannot be set.</summary>
    public float this[string name]
    {
        get => decibels.GetValueOrDefault(name);
        set
        {
            if (!decibels.ContainsKey(name) || float.IsNaN(value))
                return;
            decibels[name] = Math.Clamp(value, Silence, Loudest);
            if (name == Effects)
                decibels[Signals] = decibels[Effects];
        }
    }

    /// <summary>What the samples of a group are multiplied with.</summary>
    internal float Factor(SoundGroup group) => Factor(Master) * Factor(group switch
    {
        SoundGroup.Music => Music,
        SoundGroup.Voices => Voices,
        SoundGroup.Interface => Interface,
        SoundGroup.Signals => Signals,
        _ => Effects,
    });

    private float Factor(string name)
    {
        var level = decibels[name];
        return level <= Silence ? 0f : MathF.Pow(10f, level / 20f);
    }
}

namespace Velorn.Game.Narrative;

/// <summary>How a syllable begins: out of nothing, hummed, after a stop of the breath, or with a hiss.</summary>
internal enum Onset { Open, Hum, Stop, Hiss }

/// <summary>One sung vowel: when it begins and how long it sounds in seconds, and its pitch in hertz.</summary>
internal readonly record struct Syllable(float Start, float Length, char Vowel, Onset Onset, float Pitch, float LastPitch, float Strength);

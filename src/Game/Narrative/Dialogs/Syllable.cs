namespace Velorn.Game.Narrative;

/// <summary>How a syllable starts: with the vowel, a hum, a plosive, or a hiss.</summary>
internal enum Onset { Open, Hum, Stop, Hiss }

/// <summary>A sung vowel: start and length in seconds, pitch in hertz.</summary>
internal readonly record struct Syllable(float Start, float Length, char Vowel, Onset Onset, float Pitch, float LastPitch, float Strength);

namespace Velorn.Game.Player;

/// <summary>The player's sound sources.</summary>
public sealed partial class Controls
{
    public readonly PlayerClips clips = new();

    /// <summary>Pickups, posture, landings.</summary>
    public AudioSource? m_audioSource;
    public AudioSource? m_hurtSoundsAudioSource;
    public AudioSource? m_jumpSoundsAudioSource;

    /// <summary>On the camera: warnings, the air during a jump, the running loop.</summary>
    public AudioSource? gameCamAudioSource;

    internal static T? PickRandom<T>(IReadOnlyList<T> choices) =>
        choices.Count == 0 ? default : choices[Random.Shared.Next(choices.Count)];

    internal static void PlayLoop(AudioSource? source, AudioClip? clip)
    {
        if (source == null)
            return;
        source.Loop = true;
        source.Play(clip);
    }

    internal static void StopLoop(AudioSource? source)
    {
        if (source == null)
            return;
        source.Loop = false;
        source.Stop();
    }
}

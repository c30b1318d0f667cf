namespace Velorn.Game.Player;

/// <summary>His sound sources, and the level's music.</summary>
public sealed partial class Controls
{
    public readonly PlayerClips clips = new();

    /// <summary>Pickups, posture, landings.</summary>
    public AudioSource? m_audioSource;

    public AudioSource? m_hurtSoundsAudioSource;
    public AudioSource? m_jumpSoundsAudioSource;

    /// <summary>On the camera: warnings, the air during a jump, the running loop.</summary>
    public AudioSource? gameCamAudioSource;

    public AudioClip? m_levelNormalMusicClip;
    public AudioClip? m_levelDynamicClip;

    /// <summary>What the place sounds like from far away, while the music rests.</summary>
    public AudioClip? levelStillness;

    internal Loudness loudness = null!;

    /// <summary>Not the last one again, if there is another.</summary>
    internal static T? PickRandom<T>(IReadOnlyList<T> choices, T? last = default)
    {
        if (choices.Count == 0)
            return default;
        var at = Random.Shared.Next(choices.Count);
        return choices.Count > 1 && Equals(choices[at], last) ? choices[(at + Random.Shared.Next(1, choices.Count)) % choices.Count] : choices[at];
    }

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

    public void AllowSFXToRestore() => loudness.AllowEffects();

    private void RestoreSoundAfterPause()
    {
        if (dialogOnPause)
        {
            Hud.RestoreInGameDialogsList();
            Hud.PauseDialog(false);
        }
        loudness.ReturnFromPause(dialogOnPause);
        dialogOnPause = false;
    }
}

namespace Velorn.Game.Narrative;

/// <summary>
/// A level takes longer than its music. So that nobody gets tired of it, the music rests now and then and leaves the place
/// to its own sounds. Later it goes on where it stopped: it begins differently each time.
/// </summary>
public sealed partial class MusicManager
{
    /// <summary>How often the piece is heard before it rests.</summary>
    private const float RoundsUntilRest = 1.5f;

    private const float RestSeconds = 80, LeavingSeconds = 6, ReturnSeconds = 4;

    private AudioSource stillness = null!;
    private float heard;
    private float restLeft;

    protected override void OnFrame()
    {
        HearTheStillness();
        // An event's round is short and played against time: its music has no rests.
        if (Controls.Instance is not { Journey.Level.IsEvent: false } player || player.control.IsPaused)
            return;
        if (restLeft > 0)
        {
            restLeft -= Time.RealDelta;
            // A cinematic is not left without music.
            if (restLeft <= 0 || player.control.IsWatching)
                PlayNormalLevelMusic(player.control.IsWatching ? 1 : ReturnSeconds, false, true);
        }
        else if (m_context == MusicContext.NORMAL && m_levelMusicSource is { Volume: 1, IsPlaying: true })
        {
            heard += Time.RealDelta;
            if (!player.control.IsWatching && heard > RoundsUntilRest * m_levelMusicSource.Clip!.Length)
                Rest();
        }
    }

    private void Rest()
    {
        FadeAudioSources(0, m_levelMusicSource, null, null, LeavingSeconds, false);
        restLeft = RestSeconds;
    }

    /// <summary>Far sounds of the place come as the music goes, and go as it comes.</summary>
    private void HearTheStillness()
    {
        var place = restLeft > 0 ? Controls.Instance?.levelStillness : null;
        if (place != null && !stillness.IsPlayingClip(place))
            stillness.Play(place);
        stillness.Volume = Smoothing.MoveTowards(stillness.Volume, place != null ? 1 : 0, Time.RealDelta / (place != null ? LeavingSeconds : ReturnSeconds));
        if (stillness.Volume == 0)
            stillness.Stop();
    }

    /// <summary>Other music begins, or all is to be silent.</summary>
    private void ForgetRest() => heard = restLeft = 0;
}

/*
 * Follows a level's music into its rest, during which the sound of the place is heard, and out of
 * it again. The constructor plays each test into the midst of a rest, so they all begin with a
 * silent source.
 */
using Velorn.Game.Tests.Player;

namespace Velorn.Game.Tests.Narrative;

/// <summary>A level's music does not go on for ever.</summary>
public sealed class MusicRestTests : PlayerTest
{
    private const float Long = 10;

    private readonly MusicManager music;
    private readonly AudioClip far = new("Far", new float[8000], 8000);

    public MusicRestTests()
    {
        music = MusicManager.Instance;
        Player.levelStillness = far;
        music.SetCurrentLevelNormalMusic(new AudioClip("Calm", new float[(int)Long * 8000], 8000), 0.5f, false);
        // Comes to 23 seconds for a clip of ten, by which time the music has faded and stopped.
        Pass(1.5f * Long + 8);
        Assert.Equal((0, false), (music.m_levelMusicSource.Volume, music.m_levelMusicSource.IsPlaying));
    }

    private bool PlaceIsHeard => music.Object.GetAll<AudioSource>().Any(source => source.IsPlayingClip(far));

    [Fact]
    public void ItRestsAndGoesOnWhereItStopped()
    {
        Assert.True(PlaceIsHeard);
        var place = music.m_levelMusicSource.PlaybackTime;
        Assert.InRange(place, 1, Long - 1);
        // Still silent after 60 seconds and playing after 75, so the rest ends somewhere between.
        Pass(60);
        Assert.False(music.m_levelMusicSource.IsPlaying);
        Pass(15);
        Assert.True(music.m_levelMusicSource.IsPlaying);
        // It takes up the place where it stopped, with up to five seconds played since.
        Assert.InRange(music.m_levelMusicSource.PlaybackTime, place, place + 5);
        Pass(4);
        Assert.False(PlaceIsHeard);
    }

    [Fact]
    public void ACinematicBringsItBack()
    {
        Player.control.Take(HeldBy.Cinematic);
        Pass(1.2f);
        Assert.Equal((1, true), (music.m_levelMusicSource.Volume, music.m_levelMusicSource.IsPlaying));
    }

    /// <summary>Where a room wants silence, the end of a rest does not break it.</summary>
    [Fact]
    public void WhoeverSilencesItIsObeyed()
    {
        music.FadeAudioSources(0, music.m_levelMusicSource, null, null, 1, false);
        // Longer than the 75 seconds within which a rest is otherwise over.
        Pass(100);
        Assert.False(music.m_levelMusicSource.IsPlaying);
    }
}

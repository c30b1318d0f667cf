/*
 * Checks that music read piece by piece from its file sounds exactly like the same music held in
 * memory, that it ends, and that a source out of earshot is not read on. Start begins a voice and
 * has it read ahead; Compare then draws blocks from two voices in step. A streamed voice that has
 * no samples yet stays alive without moving on, so the tests ask again until it does.
 */
namespace Velorn.Engine.Tests;

public sealed class SoundStreamTests
{
    // Half a minute of two rising tones.
    private static readonly string path = Path.Combine(AppContext.BaseDirectory, "Sweep.ogg");

    [Fact]
    public void Music_sounds_the_same_as_if_it_were_read_as_a_whole()
    {
        var music = AudioClip.Load(path);
        Assert.True(music.IsStreamed);
        var file = SoundFile.Open(path);
        var samples = new short[file.Frames * 2];
        file.Read(samples, 2, _ => { });
        var whole = new AudioClip("Whole", Array.ConvertAll(samples, sample => sample / (float)short.MaxValue), file.SampleRate, 2);

        var (streamed, expected) = (Start(music), Start(whole));
        // The number of blocks in a second: 256 values are 128 frames of left and right. At 48000
        // frames a second that would be 375.
        var second = SoundMixer.SampleRate / 128;
        void Both(Action<Voice> change)
        {
            change(streamed);
            change(expected);
        }
        Both(voice => voice.Loops = true);
        // Over the seam, and then further than is kept ahead.
        Compare(streamed, expected, 40 * second);
        Both(voice => voice.IsPaused = true);
        Compare(streamed, expected, second);
        Both(voice => voice.IsPaused = false);
        Compare(streamed, expected, second);
        foreach (var place in new[] { 20, 0, 31.9 })
        {
            Both(voice => voice.Position = place * file.SampleRate);
            Compare(streamed, expected, second);
        }
        // Twelve seconds at three times the speed use up 36 seconds of music, which leads over the
        // seam once more.
        Both(voice => voice.Pitch = 3);
        Compare(streamed, expected, 12 * second);
        Both(voice => voice.Stop());
        Compare(streamed, expected, second);
        Assert.False(streamed.IsAlive);
    }

    [Fact]
    public void Music_that_does_not_loop_ends()
    {
        var voice = Start(AudioClip.Load(path));
        voice.Position = voice.Clip.Frames - 4000;
        var block = new float[256];
        // The block is not cleared because its content does not matter, only that AddTo returns
        // false in the end.
        while (voice.AddTo(block)) { }
        Assert.False(voice.IsAlive);
    }

    [Fact]
    public void A_loop_with_a_place_is_only_read_for_whoever_is_in_its_reach()
    {
        using var world = new World();
        world.Sound.HasDevice = true;
        var ears = new SceneObject("Ears");
        ears.Add<AudioListener>();
        var wind = new SceneObject("Wind").Add<AudioSource>(source => (source.Clip, source.Loop, source.Is3D, source.MaxDistance) = (AudioClip.Load(path), true, true, 30));
        ears.Position = new Vector3(40, 0, 0);
        wind.Play();
        Listen(50);
        Assert.Equal(0, wind.PlaybackTime);
        ears.Position = new Vector3(20, 0, 0);
        // Read at many times the speed at which it is heard, it has to be waited for.
        while (wind.PlaybackTime < 1)
            Listen(1);
        // Out of reach again, the source gets 300 frames, or six seconds, to come to rest before
        // its time is noted. From then on the time must stand still although the source still
        // counts as playing.
        ears.Position = new Vector3(40, 0, 0);
        Listen(300);
        var left = wind.PlaybackTime;
        Listen(50);
        Assert.Equal((left, true), (wind.PlaybackTime, wind.IsPlaying));

        void Listen(int frames)
        {
            var heard = new float[1920];
            for (var i = 0; i < frames; i++)
            {
                world.Advance(0.02f);
                world.Sound.Mixer.Mix(heard);
            }
        }
    }

    private static Voice Start(AudioClip clip)
    {
        var voice = new Voice { Left = 0.5f, Right = 0.7f, WaitsForSamples = true };
        voice.Begin(clip, 1, 0, 0);
        voice.Read();
        return voice;
    }

    private static void Compare(Voice streamed, Voice expected, int blocks)
    {
        float[] block = new float[256], other = new float[256];
        for (var i = 0; i < blocks; i++)
        {
            // AddTo adds to what is in the block, so each try has to begin with silence, or the
            // samples would pile up.
            Array.Clear(other);
            var goesOn = expected.AddTo(other);
            // Read at many times the speed at which it is heard, it has to be waited for.
            do
            {
                Array.Clear(block);
                Assert.Equal(goesOn, streamed.AddTo(block));
            }
            while (streamed.Position != expected.Position);
            // No tolerance is given: each sample must be equal, which makes even a shift by one
            // frame show.
            Assert.Equal(other, block);
        }
    }
}

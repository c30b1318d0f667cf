/*
 * Plays clips made in memory, or read from WAV and Ogg files, through a world's sound mixer and
 * checks the samples that come out. Advance steps the world in frames of 0.02 s and gathers the
 * mixed stereo output into left and right; Now, LargestStep and the tests read levels, steps and
 * waves from these two lists. The constructor supplies one listener and one source for the tests
 * to work with. Dispose fails a test that leaves an error in the log, so a test that provokes
 * errors has to clear the log itself.
 */
using System.Buffers.Binary;

namespace Velorn.Engine.Tests;

public sealed class SoundTests : IDisposable
{
    private const int Rate = SoundMixer.SampleRate;
    private const float Frame = 0.02f;

    /// <summary>
    /// Field initialisers run from top to bottom, so the world exists before the two objects, which
    /// are made without naming one.
    /// </summary>
    private readonly World world = new();
    private readonly SceneObject ears = new("Ears");
    private readonly SceneObject speaker = new("Speaker");
    private readonly AudioSource source;
    private readonly List<float> left = [];
    private readonly List<float> right = [];

    public SoundTests()
    {
        // The log is static and outlives a test: errors left by an earlier one would be counted in
        // Dispose.
        Log.Clear();
        ears.Add<AudioListener>();
        source = speaker.Add<AudioSource>();
    }

    public void Dispose()
    {
        world.Dispose();
        Assert.Equal(0, Log.ErrorCount);
    }

    /// <summary>The same level all the way, so that volumes can be read off.</summary>
    private static AudioClip Level(float seconds, float level = 0.5f) =>
        AudioClip.Generate("Level", seconds, _ => level, Rate);

    private static AudioClip Tone(float seconds, float pitch = 440, float level = 0.5f) =>
        AudioClip.Generate("Tone", seconds, time => level * MathF.Sin(time * pitch * MathF.Tau));

    /// <summary>
    /// The number of frames is rounded because a quotient such as 0.48f / 0.02f need not come out
    /// as exactly 24. The lists are emptied first, so they hold the samples of the latest call
    /// alone. LastFrame has left and right samples in turn, hence the step of 2.
    /// </summary>
    private void Advance(float seconds)
    {
        left.Clear();
        right.Clear();
        for (var i = 0; i < MathF.Round(seconds / Frame); i++)
        {
            world.Advance(Frame);
            for (var at = 0; at < world.Sound.LastFrame.Length; at += 2)
            {
                left.Add(world.Sound.LastFrame[at]);
                right.Add(world.Sound.LastFrame[at + 1]);
            }
        }
    }

    /// <summary>The largest step between neighbours: a click is a large one.</summary>
    private float LargestStep() => left.Zip(left.Skip(1), (a, b) => MathF.Abs(a - b)).Max();

    /// <summary>
    /// The last sample of each side, rounded to three places so that tuples can be compared
    /// exactly. It needs an Advance that produced samples; on empty lists the index throws.
    /// </summary>
    private (float Left, float Right) Now => (MathF.Round(left[^1], 3), MathF.Round(right[^1], 3));

    [Fact]
    public void Plays_to_its_end_in_real_time()
    {
        // Sound must not follow the game's clock: with the scale at 0 the clip still has to
        // advance.
        world.Time.Scale = 0;
        source.Clip = Level(0.5f);
        source.Play();
        Assert.True(source.IsPlaying);
        Advance(0.4f);
        Assert.Equal((0.5f, 0.5f), Now);
        Assert.Equal(0.4f, source.PlaybackTime, 0.01f);
        // Together 0.4 + 0.14 = 0.54 s, a little past the end of the 0.5 s clip. A clip that has
        // ended reports a playback time of 0, not its length.
        Advance(0.14f);
        Assert.Equal((0, 0), Now);
        Assert.False(source.IsPlaying);
        Assert.Equal(0, source.PlaybackTime);
    }

    /// <summary>
    /// Panning lowers the far side and leaves the near one as it is: at -0.5 the left stays at 0.5
    /// and the right becomes 0.5 * (1 - 0.5) = 0.25.
    /// </summary>
    [Theory]
    [InlineData(0f, 0.5f, 0.5f)]
    [InlineData(-0.5f, 0.5f, 0.25f)]
    [InlineData(1f, 0f, 0.5f)]
    public void Pans_a_sound_without_a_place(float pan, float expectedLeft, float expectedRight)
    {
        source.Pan = pan;
        source.Play(Level(1));
        Advance(0.2f);
        Assert.Equal((expectedLeft, expectedRight), Now);
    }

    /// <summary>
    /// A level clip jumps from silence to 0.5 at its first sample, so the mixer has to fade it in.
    /// With steps of at most 0.01 the rise takes at least 50 samples, and it must be complete
    /// within 0.2 s.
    /// </summary>
    [Fact]
    public void A_loop_that_begins_in_the_middle_of_a_wave_does_not_tick()
    {
        source.Loop = true;
        source.Play(Level(1));
        Advance(0.2f);
        Assert.InRange(LargestStep(), 0, 0.01f);
        Assert.Equal((0.5f, 0.5f), Now);
    }

    [Fact]
    public void Comes_from_its_place_and_fades_with_the_distance()
    {
        source.Is3D = true;
        source.Loop = true;
        source.Play(Level(1, 0.3f));
        var levels = new List<float>();
        foreach (var distance in new[] { 0.5f, 3, 10, 29, 40 })
        {
            speaker.Position = new Vector3(distance, 0, 0);
            Advance(0.4f);
            // The speaker lies on the positive X side, which is to the right of ears that have not
            // been turned. Equality is allowed because both sides are silent far away.
            Assert.True(right[^1] >= left[^1]);
            levels.Add(right[^1]);
        }
        // Comparing with the sorted list lets neighbours be equal, so the volume may stay flat
        // close by but must not rise with distance.
        Assert.Equal(levels.OrderDescending(), levels);
        Assert.Equal(0, levels[^1], 4);

        // Turned round, the ears hear it from the other side.
        speaker.Position = new Vector3(4, 0, 0);
        ears.LocalAngles = new Vector3(0, 180, 0);
        Advance(0.4f);
        Assert.True(left[^1] > right[^1] * 2);
    }

    [Fact]
    public void The_latest_listener_counts()
    {
        // At 100 units from the first ears the source is out of hearing, so any sound below must
        // come by way of the second listener.
        speaker.Position = new Vector3(100, 0, 0);
        source.Is3D = true;
        source.Loop = true;
        source.Play(Level(1));
        Advance(0.2f);
        Assert.Equal((0, 0), Now);
        var near = new SceneObject("Camera") { Position = new Vector3(100, 0, 0) };
        var listener = near.Add<AudioListener>();
        Advance(0.2f);
        Assert.Equal((0.5f, 0.5f), Now);
        // With the newer listener off, the ears at the start take over again, and for them the
        // source is still too far away.
        listener.Enabled = false;
        Advance(0.2f);
        Assert.Equal((0, 0), Now);
    }

    [Fact]
    public void Volumes_multiply_and_minus_80_is_silence()
    {
        source.Group = SoundGroup.Music;
        source.Volume = 0.5f;
        source.Loop = true;
        source.Play(Level(1, 0.8f));
        // Levels are in decibels: -6.0206 is a factor of 10^(-6.0206 / 20) = 0.5, so 0.8 * 0.5 *
        // 0.5 = 0.2. The silenced effects level must not touch a source in the music group.
        world.Sound.Levels[SoundLevels.Music] = -6.0206f;
        world.Sound.Levels["SFXVolume"] = -80;
        Advance(0.3f);
        Assert.Equal((0.2f, 0.2f), Now);
        // Plus 6.0206 dB doubles the result from 0.2 to 0.4, so levels above 0 dB do amplify.
        world.Sound.Levels["MasterVolume"] = 6.0206f;
        Advance(0.3f);
        Assert.Equal((0.4f, 0.4f), Now);
        // Values below -80 are raised to -80 when stored, and that value gives true silence, not
        // just a very small factor.
        world.Sound.Levels["MusicVolume"] = -100;
        Assert.Equal(-80, world.Sound.Levels["MusicVolume"]);
        Advance(0.3f);
        Assert.Equal((0, 0), Now);
        // A name the mixer doesn't know is ignored when written and reads as 0; neither throws.
        world.Sound.Levels["Reverb"] = 3;
        Assert.Equal(0, world.Sound.Levels["Reverb"]);
    }

    [Fact]
    public void Nothing_that_is_changed_clicks()
    {
        source.Loop = true;
        source.Play(Level(1));
        Advance(0.2f);
        // The changes act on one source in turn, each starting from the state the last one left.
        // So Resume has to follow Pause, and Stop comes last because nothing sounds after it.
        Action[] changes =
        [
            () => source.Volume = 0.1f, () => source.Pan = -1, () => source.Mute = true, () => source.Mute = false,
            () => world.Sound.Volume = 0.2f, source.Pause, source.Resume, () => source.PlaybackTime = 0.5f, source.Stop,
        ];
        foreach (var change in changes)
        {
            change();
            Advance(0.06f);
            // The first change drops the level from 0.5 to 0.05; at no more than 0.005 a sample
            // that has to be spread over at least 90 samples.
            Assert.InRange(LargestStep(), 0, 0.005f);
        }
    }

    [Fact]
    public void Loud_sums_are_turned_down_not_cut_off()
    {
        // Eight equal tones start in phase, so their plain sum would peak at 8 * 0.9 = 7.2.
        for (var i = 0; i < 8; i++)
            source.PlayOnce(Tone(1, 300, 0.9f));
        Advance(1);
        // A sine that peaks at 1 is above 0.9 for about 14 percent of the time, while a sum of 7.2
        // cut off at 1 would be there for about 46 percent. The range of 5 to 20 percent below
        // tells the two apart. The first half second is skipped so that the volume has settled.
        Assert.InRange(left.Max(), 0.9f, 1f);
        // A cut-off wave would stay at its top; this one keeps its shape.
        Assert.InRange(left.Skip(Rate / 2).Count(sample => sample > 0.9f) / (Rate / 2f), 0.05f, 0.2f);
        // The turning down has to wear off: once the loud tones are over, a quiet one must come
        // out at its own level again. The last tenth of a second is measured, to leave time for
        // the recovery.
        source.PlayOnce(Tone(1, 300, 0.2f));
        Advance(0.9f);
        Assert.Equal(0.2f, left.TakeLast(Rate / 10).Max(), 0.01f);
    }

    [Fact]
    public void A_paused_clip_goes_on_where_it_was_also_by_play()
    {
        source.Play(Level(2));
        Advance(0.5f);
        source.Pause();
        Assert.Equal((false, true), (source.IsPlaying, source.IsPaused));
        Advance(0.5f);
        Assert.Equal(0.5f, source.PlaybackTime, 0.03f);
        // Play on a paused source resumes it, so the time reaches 0.5 + 0.5 = 1. The second Play
        // below meets a source that is already playing and starts it from 0.
        source.Play();
        Advance(0.5f);
        Assert.Equal(1f, source.PlaybackTime, 0.05f);
        source.Play();
        Advance(0.1f);
        Assert.Equal(0.1f, source.PlaybackTime, 0.02f);
    }

    [Fact]
    public void Clips_played_once_sound_over_the_own_one()
    {
        source.Clip = Level(1, 0.2f);
        source.Play();
        var extra = Level(0.2f, 0.4f);
        source.PlayOnce(extra, 0.5f);
        Advance(0.1f);
        // The own clip gives 0.2 and the extra one 0.4 * 0.5 = 0.2, added together. After 0.3 s
        // the extra clip of 0.2 s is over and the own one remains.
        Assert.Equal((0.4f, 0.4f), Now);
        Assert.True(source.IsPlayingClip(extra));
        Advance(0.2f);
        Assert.Equal((0.2f, 0.2f), Now);
        Assert.False(source.IsPlayingClip(extra));
        // Giving the source another clip ends the one it was playing. PlayOnce then makes
        // IsPlaying true though the source's own clip is not running.
        source.Clip = extra;
        Assert.False(source.IsPlaying);
        source.PlayOnce(extra);
        Assert.True(source.IsPlaying);
    }

    /// <summary>Sounds that have ended lend what they used to the next ones, of whichever source.</summary>
    [Fact]
    public void A_source_that_is_done_knows_nothing_of_later_sounds()
    {
        var other = new SceneObject("Other").Add<AudioSource>();
        source.Clip = Level(0.1f);
        source.Play();
        Advance(0.2f);
        other.PlayOnce(Level(1, 0.25f), 0.5f);
        Advance(0.1f);
        Assert.Equal((0.125f, 0.125f), Now);
        Assert.Equal((false, 0f), (source.IsPlaying, source.PlaybackTime));
        // Stop and Volume on the finished source must not reach the sound of the other, even if
        // that now uses what the first had: 0.25 * 0.5 = 0.125 stays.
        source.Stop();
        source.Volume = 0;
        Advance(0.1f);
        Assert.True(other.IsPlaying);
        Assert.Equal((0.125f, 0.125f), Now);

        // One that is stopped fades out undisturbed.
        other.Stop();
        // This source has volume 0, so the samples show the other one's fade alone. A new sound
        // that took its place before the fade ended would cut it short with a step of up to 0.125.
        source.Play();
        Advance(0.02f);
        Assert.InRange(LargestStep(), 0, 0.005f);
    }

    [Fact]
    public void A_delay_and_a_start_within_the_clip()
    {
        source.Clip = Level(1);
        // A playback time set before the start is where the clip begins. A source counts as
        // playing while it waits for its delay.
        source.PlaybackTime = 0.8f;
        source.PlayAfter(0.12f);
        Assert.True(source.IsPlaying);
        Advance(0.1f);
        Assert.Equal((0, 0), Now);
        Advance(0.1f);
        Assert.Equal((0.5f, 0.5f), Now);
        // Of the 0.2 s that have passed, 0.12 were delay: 0.8 + 0.08 = 0.88. The remaining 0.12 s
        // end within the next 0.16.
        Assert.Equal(0.88f, source.PlaybackTime, 0.01f);
        Advance(0.16f);
        Assert.False(source.IsPlaying);
    }

    [Theory]
    [InlineData(1f, 440)]
    [InlineData(2f, 880)]
    [InlineData(0.5f, 220)]
    public void The_pitch_changes_height_and_length(float pitch, int expected)
    {
        source.Pitch = pitch;
        // The clip lasts 3 s because at pitch 2 one second of output uses up 2 s of it.
        // PlaybackTime counts in seconds of the clip, so it equals the pitch after one second.
        source.Play(Tone(3));
        Advance(1);
        // Each wave crosses zero upwards once, so the crossings in one second give the frequency.
        var risings = left.Zip(left.Skip(1)).Count(pair => pair.First <= 0 && pair.Second > 0);
        Assert.InRange(risings, expected - 2, expected + 2);
        Assert.Equal(pitch, source.PlaybackTime, 0.02f);
    }

    [Fact]
    public void Loops_have_no_seam()
    {
        source.Loop = true;
        // 0.1 s at 440 Hz holds 44 whole waves, so the end of the clip fits its start.
        source.Play(Tone(0.1f));
        Advance(1);
        // The steepest step of a sine is amplitude * frequency * 2 pi / sample rate; 2 percent are
        // added for tolerance. Anything larger would be a seam.
        Assert.InRange(LargestStep(), 0, 0.5f * 440 * MathF.Tau / Rate * 1.02f);
        // Looping can be switched off while playing: the round in progress runs out, which takes
        // at most 0.1 s.
        source.Loop = false;
        Advance(0.2f);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void Switched_off_it_ends_and_on_again_it_may_start_by_itself()
    {
        source.Clip = Level(1);
        source.Play();
        speaker.SetActive(false);
        Assert.False(source.IsPlaying);
        // Play on an inactive object does nothing and isn't made up for later, so switching the
        // object on leaves it silent.
        source.Play();
        Assert.False(source.IsPlaying);
        speaker.SetActive(true);
        Assert.False(source.IsPlaying);
        source.Enabled = false;
        // Set while the source is off, because it is looked at in the moment of enabling.
        source.PlaysOnEnable = true;
        source.Enabled = true;
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void A_lost_device_does_not_keep_anybody_waiting()
    {
        // The flag is set with no device behind it, so nobody fetches samples, yet the source
        // still has to come to its end.
        world.Sound.HasDevice = true;
        source.Play(Level(0.2f));
        Advance(1);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void A_device_fetches_the_samples_and_can_go_at_any_time()
    {
        // The hint must be set before the device opens. The dummy driver lets the test run on
        // machines without sound hardware.
        SDL.SDL3.SDL_SetHint(SDL.SDL3.SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        using var device = new SoundDevice(world.Sound);
        device.Open();
        Assert.True(world.Sound.HasDevice);
        source.Clip = Level(0.1f);
        source.Play();
        var start = DateTime.UtcNow;
        // Advance(0) passes no time, so the clip can end only because the device fetches samples.
        // The limit of 10 s turns a hang into a failure.
        while (source.IsPlaying && DateTime.UtcNow - start < TimeSpan.FromSeconds(10))
            world.Advance(0);
        Assert.False(source.IsPlaying);
        // While a device takes the samples, the world's own frame of sound stays empty.
        Assert.Equal(0, world.Sound.LastFrame.Length);

        source.Play();
        // After this the world mixes by frames again and finishes the clip. The using declaration
        // disposes a second time at the end, so Dispose must bear being called twice.
        device.Dispose();
        Advance(0.2f);
        Assert.False(source.IsPlaying);
    }

    /// <summary>
    /// Format 1 is whole numbers and 3 is floating point. The tolerance covers 8 bits, where 0.5 is
    /// stored as 191, 63 steps above the middle of 128, or about 0.49.
    /// </summary>
    [Theory]
    [InlineData(1, 16, 0.5f)]
    [InlineData(1, 8, 0.5f)]
    [InlineData(1, 24, -0.25f)]
    [InlineData(3, 32, -0.25f)]
    public async Task Reads_wav_files(short format, short bits, float level)
    {
        var path = Path.GetTempFileName();
        try
        {
            File.WriteAllBytes(path, Wav(format, bits, level));
            var clip = AudioClip.Load(path);
            Assert.Equal((0.1f, 2), (clip.Length, clip.Channels));
            await clip.Preload();
            source.Play(clip);
            Advance(0.06f);
            Assert.Equal(level, left[^1], 0.01f);
            Assert.Equal(0, right[^1], 0.01f);
        }
        finally
        {
            File.Delete(path);
        }
    }

    [Fact]
    public async Task Reads_ogg_files()
    {
        // Half a second: 220 Hz on the left, 440 Hz on the right.
        var clip = AudioClip.Load(Path.Combine(AppContext.BaseDirectory, "Tones.ogg"));
        Assert.Equal(("Tones", 0.5f), (clip.Name, clip.Length));
        // Loading the same path again gives the same object, not a second copy.
        Assert.Same(clip, AudioClip.Load(Path.Combine(AppContext.BaseDirectory, "Tones.ogg")));
        await clip.Preload();
        source.Play(clip);
        Advance(0.48f);
        int Risings(List<float> side) => side.Zip(side.Skip(1)).Count(pair => pair.First <= 0 && pair.Second > 0);
        // In 0.48 s there are about 105 waves at 220 Hz and 211 at 440 Hz, so swapped or mixed
        // channels would show at once.
        Assert.InRange(Risings(left), 100, 110);
        Assert.InRange(Risings(right), 205, 215);
        Assert.Equal(0.4f, left.Max(), 0.03f);
    }

    [Fact]
    public void A_missing_or_damaged_file_is_a_silent_clip()
    {
        var path = Path.GetTempFileName();
        // The first 30 bytes break off inside the format block, before any samples.
        File.WriteAllBytes(path, Wav(1, 16, 0).AsSpan(0, 30));
        foreach (var bad in new[] { "Sounds/Nowhere.ogg", path })
        {
            source.Play(AudioClip.Load(bad));
            Advance(0.1f);
            Assert.False(source.IsPlaying);
        }
        // Each bad file logs one error and Play must bear the silent clip. The log is cleared
        // because Dispose demands that it be empty.
        Assert.Equal(2, Log.ErrorCount);
        Log.Clear();
        File.Delete(path);
    }

    /// <summary>A tenth of a second at 8000 Hz: the level on the left, silence on the right.</summary>
    private static byte[] Wav(short format, short bits, float level)
    {
        const int frames = 800;
        var size = bits / 8;
        // The header takes 44 bytes, then come two samples for each frame. Fields not written
        // below, such as the total size and the byte rate, stay 0, so the reader has to manage
        // without them.
        var file = new byte[44 + frames * 2 * size];
        var span = file.AsSpan();
        "RIFF"u8.CopyTo(span);
        "WAVEfmt "u8.CopyTo(span[8..]);
        BinaryPrimitives.WriteInt32LittleEndian(span[16..], 16);
        BinaryPrimitives.WriteInt16LittleEndian(span[20..], format);
        BinaryPrimitives.WriteInt16LittleEndian(span[22..], 2);
        BinaryPrimitives.WriteInt32LittleEndian(span[24..], 8000);
        BinaryPrimitives.WriteInt16LittleEndian(span[34..], bits);
        "data"u8.CopyTo(span[36..]);
        BinaryPrimitives.WriteInt32LittleEndian(span[40..], file.Length - 44);
        for (var i = 0; i < frames * 2; i++)
        {
            // Even samples belong to the left side, odd ones to the right.
            var sample = i % 2 == 0 ? level : 0f;
            var at = span[(44 + i * size)..];
            if (format == 3)
                BinaryPrimitives.WriteSingleLittleEndian(at, sample);
            else if (bits == 8)
                at[0] = (byte)(128 + sample * 127);
            else
                BinaryPrimitives.WriteInt16LittleEndian(at[(size - 2)..], (short)(sample * short.MaxValue));
        }
        return file;
    }
}

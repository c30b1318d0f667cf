/*
 * Tests the ClipPlayer with a door that has two clips: Open, which moves the leaf once, and Shake,
 * which loops. The clips call methods of the Recorder on the same object, so its list shows which
 * events fired and in what order, while LeafX shows the pose. Tests set speed or time on a clip,
 * play it and step the world with Advance. Dispose fails a test that logged an error, so the
 * constructor clears the shared log first.
 */
namespace Velorn.Engine.Tests;

public sealed class ClipPlayerTests : IDisposable
{
    private const float Frame = 1 / 60f;

    private readonly World world = new();
    private readonly SceneObject door = new("Door");
    private readonly Recorder recorder;
    private readonly ClipPlayer player;

    public ClipPlayerTests()
    {
        Log.Clear();
        _ = new SceneObject("Leaf", door);
        recorder = door.Add<Recorder>();
        player = door.Add<ClipPlayer>(made => made.Add(Open()).Add(Shake()));
    }

    public void Dispose()
    {
        world.Dispose();
        Assert.Equal(0, Log.ErrorCount);
    }

    /// <summary>
    /// The clips call these private methods by the names given as strings in Open and Shake, so
    /// renaming one here means renaming it there. OnHeard lets a test act on the player in the
    /// middle of an event.
    /// </summary>
    private sealed class Recorder : Component
    {
        public readonly List<string> Heard = [];
        public Action<string>? OnHeard;

        private void Begin() => Hear("begin");
        private void Creak(string sound) => Hear(sound);
        private void Turn(int step) => Hear($"turn {step}");
        private void Loud(float volume) => Hear($"loud {volume}");
        private void End() => Hear("end");

        private void Hear(string what)
        {
            Heard.Add(what);
            OnHeard?.Invoke(what);
        }
    }

    /// <summary>
    /// The leaf's X equals the clip's time in seconds. The events are added out of order on purpose
    /// of the tests: they must fire by time, and Creak and Turn, both at 0.5, in the order they
    /// were added.
    /// </summary>
    private static AnimationClip Open() => new AnimationClip("Open")
        .Move("Leaf", Curves((0, Vector3.Zero), (2, new Vector3(2, 0, 0))))
        .Call(2, "End").Call(0, "Begin").Call(0.5f, "Creak", "creak").Call(0.5f, "Turn", 3).Call(1.5f, "Loud", 0.5f);

    private static AnimationClip Shake() => new AnimationClip("Shake", loops: true)
        .Turn("", (0, Vector3.Zero), (0.5f, new Vector3(0, 90, 0))).Call(0.25f, "Turn", 1);

    private static Curve[] Curves(params ReadOnlySpan<(float, Vector3)> keys) => AnimationClip.Curves(Curve.Linear, keys);

    private float LeafX => door.FindChild("Leaf")!.LocalPosition.X;

    private void Advance(float seconds)
    {
        for (var i = 0; i < MathF.Round(seconds / Frame); i++)
            world.Advance(Frame);
    }

    private static readonly string[] all = ["begin", "creak", "turn 3", "loud 0.5", "end"];

    /// <summary>
    /// At the two highest speeds a single frame jumps far past the clip's 2 s, and must still fire
    /// each event on the way and land on the last pose.
    /// </summary>
    [Theory]
    [InlineData(1f, 2f)]
    [InlineData(3f, 1f)]
    [InlineData(1000f, Frame)]
    [InlineData(1_000_000f, Frame)]
    public void Every_event_fires_once_in_order_at_any_speed(float speed, float seconds)
    {
        player["Open"]!.Speed = speed;
        player.Play();
        Advance(seconds);
        Assert.Equal(all, recorder.Heard);
        Assert.False(player.IsPlaying);
        Assert.Equal(2, LeafX, 4);
    }

    /// <summary>
    /// With a negative speed, a clip standing at time 0 is started from its end rather than
    /// finishing at once.
    /// </summary>
    [Theory]
    [InlineData(-1f)]
    [InlineData(-1000f)]
    public void Backward_it_starts_at_the_end_and_passes_the_events_in_reverse(float speed)
    {
        player["Open"]!.Speed = speed;
        player.Play("Open");
        Advance(2.1f);
        Assert.Equal(all.Reverse(), recorder.Heard);
        Assert.Equal(0, LeafX, 4);
        Assert.Equal(0, player["Open"]!.Time);
    }

    [Fact]
    public void A_reversed_move_goes_on_from_where_it_is()
    {
        player.Play();
        Advance(1);
        Assert.Equal(1, LeafX, 3);
        player["Open"]!.Speed = -1;
        // Play on a clip already under way doesn't rewind it: from 1 s it runs back to 0.5.
        player.Play();
        Advance(0.5f);
        Assert.Equal(0.5f, LeafX, 3);
        Assert.True(player.IsPlayingClip("Open"));
    }

    [Fact]
    public void A_set_time_is_where_the_next_play_starts_and_an_ended_clip_starts_anew()
    {
        var open = player["Open"]!;
        open.Time = 1.5f;
        player.Sample();
        Assert.Equal(1.5f, LeafX, 3);
        player.Play();
        Advance(0.6f);
        // An event exactly at the starting time of 1.5 fires, while those before it are left out.
        Assert.Equal(["loud 0.5", "end"], recorder.Heard);
        Assert.Equal(2, LeafX);

        player.Play();
        Advance(0.1f);
        Assert.Equal(0.1f, open.Time, 3);

        // Set to its end and played, a clip lands there with the next frame.
        open.Time = open.Length;
        open.Speed = 1000;
        player.Play();
        Advance(Frame);
        Assert.Equal(2, LeafX);
        Assert.False(player.IsPlaying);
    }

    /// <summary>
    /// After 0.6 s three events have fired and two remain. The handler stops the player, calls
    /// Finish again and switches the door off while the outer Finish is running, yet each event
    /// must come exactly once. Finish on a player at rest adds nothing.
    /// </summary>
    [Fact]
    public void Finishing_fires_what_remains_even_when_an_event_stops_the_player()
    {
        player.Play();
        Advance(0.6f);
        recorder.OnHeard = _ =>
        {
            player.Stop();
            player.Finish();
            door.SetActive(false);
        };
        player.Finish();
        Assert.Equal(all, recorder.Heard);
        Assert.Equal(2, LeafX);
        Assert.False(player.IsPlaying);
        player.Finish();
        Assert.Equal(all.Length, recorder.Heard.Count);
    }

    [Fact]
    public void An_event_that_plays_another_clip_ends_the_first()
    {
        recorder.OnHeard = what =>
        {
            if (what == "creak")
                player.Play("Shake");
        };
        // One frame would cover the whole clip, but the second event starts Shake. The rest of
        // Open is dropped, even the turn that shares the time of the creak.
        player["Open"]!.Speed = 1000;
        player.Play();
        Advance(Frame);
        Assert.Equal(["begin", "creak"], recorder.Heard);
        Assert.True(player.IsPlayingClip("Shake"));
    }

    [Fact]
    public void A_loop_goes_round_and_stands_at_speed_0()
    {
        player.Play("Shake");
        Advance(1.1f);
        // Shake lasts 0.5 s, so 1.1 s is two rounds and 0.1, with the event at 0.25 and 0.75.
        Assert.Equal(["turn 1", "turn 1"], recorder.Heard);
        var shake = player["Shake"]!;
        Assert.Equal(0.1f, shake.Time, 3);
        shake.Speed = 0;
        Advance(1);
        Assert.Equal(0.1f, shake.Time, 3);
        Assert.True(player.IsPlaying);
        shake.Speed = 1_000_000;
        Advance(Frame);
        // This frame spans some 33,000 rounds, yet only one to three more events may be heard, so
        // the player must not replay every round.
        Assert.InRange(recorder.Heard.Count, 3, 5);
    }

    [Fact]
    public void Queued_clips_follow_and_a_stopped_or_paused_player_stands_still()
    {
        player.Play();
        player.Queue("Shake");
        Advance(2.1f);
        Assert.True(player.IsPlayingClip("Shake"));
        player.Enabled = false;
        var time = player["Shake"]!.Time;
        Advance(0.1f);
        Assert.Equal(time, player["Shake"]!.Time);
        player.Enabled = true;
        // A time scale of 0 stops the clip just as switching the player off does, though it still
        // counts as playing.
        world.Time.Scale = 0;
        Advance(0.1f);
        Assert.Equal(time, player["Shake"]!.Time);
        player.Stop();
        Assert.False(player.IsPlaying);
    }

    [Fact]
    public void A_copy_animates_its_own_parts()
    {
        player["Open"]!.Speed = 2;
        var copy = door.Copy();
        copy.Get<ClipPlayer>()!.Play();
        Advance(0.5f);
        // The copy takes over the speed of 2, so 0.5 s brings its own leaf to 1, while the first
        // door's leaf and recorder stay untouched.
        Assert.Equal(1, copy.FindChild("Leaf")!.LocalPosition.X, 3);
        Assert.Equal(0, LeafX);
        Assert.Empty(recorder.Heard);
        Assert.Contains("creak", copy.Get<Recorder>()!.Heard);
    }

    [Fact]
    public void Unknown_clips_do_nothing()
    {
        Assert.False(player.Play("Close"));
        Assert.False(player.Queue("Close"));
        Assert.Null(player["Close"]);
        Assert.False(player.IsPlaying);
    }

    [Fact]
    public void Clips_switch_objects_and_set_properties()
    {
        var lamp = new SceneObject("Lamp", door);
        var tween = lamp.Add<ScaleTween>();
        player.Add(new AnimationClip("Light")
            .Show("Lamp", (0, true), (0.5f, false))
            .Set<ScaleTween>("Lamp", nameof(ScaleTween.Duration), (0, 0), (1, 10))
            .Set<ScaleTween>("Lamp", nameof(ScaleTween.To), Curve.Linear((0, 0), (1, 1)), Curve.Linear((0, 5))));
        player.Play("Light");
        // Stops a frame short of the switch at 0.5, then steps across it, so the lamp's change is
        // pinned to that key.
        Advance(0.5f - Frame);
        Assert.True(lamp.Active);
        Advance(Frame * 2);
        Assert.False(lamp.Active);
        Advance(1);
        Assert.Equal(10, tween.Duration);
        // The two curves drive X and Y in that order. Z has no curve and comes out as 0.
        Assert.Equal(new Vector3(1, 5, 0), tween.To);
        // A property the component lacks is refused when the clip is built, not when it is played.
        Assert.Throws<ArgumentException>(() => new AnimationClip("Wrong").Set<ScaleTween>("", "Depth", (0, 1)));
    }
}

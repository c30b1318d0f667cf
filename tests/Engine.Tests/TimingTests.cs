/*
 * Checks what runs later or elsewhere in a world: background work, file work, shared work on a
 * crew of threads, delayed calls, routines and fixed steps. Most tests give work to the world or
 * to a Caller component and then call Advance, which passes frames of 0.1 s. Caller notes what ran
 * in a list, so its joined text shows order and number at once. Threaded results are compared only
 * after a call that waits for them.
 */
namespace Velorn.Engine.Tests;

public sealed class TimingTests : IDisposable
{
    private const float Frame = 0.1f;

    private readonly World world = new();
    private readonly Caller caller;

    public TimingTests()
    {
        Log.Clear();
        caller = new SceneObject("Caller").Add<Caller>();
    }

    public void Dispose() => world.Dispose();

    /// <summary>
    /// First, Second and Blink are private and are reached by their names as text, so renaming one
    /// means changing the strings in the tests too.
    /// </summary>
    private sealed class Caller : Component
    {
        public readonly List<string> Heard = [];

        public string All => string.Join(" ", Heard);

        private void First() => Heard.Add("first");
        private void Second() => Heard.Add("second");
        /// <summary>
        /// Shares its name with the method above: a lookup by name must pick the one without
        /// parameters, or "wrong" turns up in the list.
        /// </summary>
        private void Second(int _) => Heard.Add("wrong");

        /// <summary>
        /// Nothing in the body runs until the enumerator is first moved on, so "step1" is heard
        /// when the routine starts, not when Steps is called.
        /// </summary>
        public IEnumerator<Wait> Steps(Wait between)
        {
            for (var i = 1; i <= 3; i++)
            {
                Heard.Add("step" + i);
                yield return between;
            }
        }

        private IEnumerator<Wait> Blink() => Steps(Wait.NextFrame);
    }

    private void Advance(int frames)
    {
        for (var i = 0; i < frames; i++)
            world.Advance(Frame);
    }

    [Fact]
    public void Background_work_reports_on_the_main_thread_to_those_who_are_left()
    {
        var main = Environment.CurrentManagedThreadId;
        var heard = new List<string>();
        // Notes the news only if it arrives on the thread of the test; otherwise the text gives it
        // away.
        void Hear(string news) => heard.Add(Environment.CurrentManagedThreadId == main ? news : "from elsewhere");
        var gone = new SceneObject("Gone").Add<Caller>();
        world.Background.Run(caller, () => Environment.CurrentManagedThreadId != main, apart => Hear(apart ? "done" : "held up"));
        world.Background.Run(gone, () => 1, _ => Hear("to nobody"));
        // Destroyed before results are handed out, so its callback must be dropped even though its
        // work may have run.
        gone.Object.DestroyNow();
        world.Background.Run(caller, () => int.Parse("x"), _ => Hear("nonsense"), error => Hear(error.GetType().Name));
        // Even work that is already done isn't reported by itself; Finish waits for it and calls
        // back on this thread.
        Assert.Empty(heard);
        world.Background.Finish();
        // The order in which work ends isn't fixed, so the list is sorted. By ordinal order the
        // capital F comes before the small d.
        Assert.Equal(["FormatException", "done"], heard.Order(StringComparer.Ordinal));
        Assert.False(world.Background.IsBusy);
    }

    /// <summary>A slow disk holds up nobody, and of several writes the last one stays.</summary>
    [Fact]
    public void Work_on_files_goes_on_beside_the_game_in_its_order()
    {
        using var world = new World();
        // Without this, file work could run at once inside Run, and the first piece would block
        // the test on an event nobody has set.
        world.Files.IsAtOnce = false;
        using var disk = new ManualResetEventSlim();
        var (written, told) = (new List<int>(), new List<int>());
        for (var i = 0; i < 20; i++)
        {
            // A copy for each round: the closures would otherwise share i and see its later
            // values.
            var number = i;
            world.Files.Run(() =>
            {
                if (number == 0)
                    disk.Wait();
                written.Add(number);
                return number;
            }, told.Add);
        }
        // The first piece is still held up here, so this returns only if a frame doesn't wait for
        // files.
        world.Advance(0.1f);
        Assert.Empty(told);
        disk.Set();
        // Wait finishes the work but calls nobody back. The results are told by the next Advance,
        // in the order of the writes.
        world.Files.Wait();
        Assert.Equal(Enumerable.Range(0, 20), written);
        Assert.Empty(told);
        world.Advance(0.1f);
        Assert.Equal(written, told);
    }

    [Fact]
    public void Shared_work_does_everything_once_and_tells_what_went_wrong()
    {
        var done = new int[40];
        // Each place in the array belongs to one item, so helpers can count without a lock, and a
        // 2 shows an item done twice.
        var work = new SharedWork<int>(at =>
        {
            done[at]++;
            if (at == 39)
                throw new InvalidOperationException("The last one fails");
        });
        using var crew = new Crew();
        // Helpers of one list may come as late as the next.
        for (var round = 0; round < 5000; round++)
        {
            // The count runs from 0 to 38, so place 39, which throws, isn't reached in the loop.
            // Round 0 also covers an empty list.
            var (count, between, before) = (round % 39, 0, 0);
            // The rounds go in threes: wake the crew and use it, use it again while awake and then
            // let it rest, and work without it. So lists follow each other closely, with and
            // without helpers.
            if (round % 3 == 0)
                crew.Wake();
            work.Run([.. Enumerable.Range(0, count)], round % 3 < 2 ? crew : null, () => between++, () => before++);
            if (round % 3 == 1)
                crew.Rest();
            // Run has to return only when all items are finished, or a late helper would count
            // into the cleared array of the next round.
            Assert.All(done[..count], times => Assert.Equal(1, times));
            Assert.InRange(between, 0, count);
            Assert.Equal(1, before);
            Array.Clear(done);
        }
        // An exception in an item comes out of Run on the calling thread.
        Assert.Throws<InvalidOperationException>(() => work.Run([.. Enumerable.Range(0, 40)]));
    }

    [Fact]
    public void The_whole_crew_wakes_each_time()
    {
        using var crew = new Crew();
        var here = 0;
        // Each thing waits until somebody is at every other one.
        var work = new SharedWork<int>(_ =>
        {
            Interlocked.Increment(ref here);
            // No item can end until as many are running as there are processors, so the crew and
            // the caller must each hold one at the same time. The time limit makes a missing
            // helper fail the test, not hang it.
            Assert.True(SpinWait.SpinUntil(() => Volatile.Read(ref here) == Environment.ProcessorCount, TimeSpan.FromMinutes(1)), $"Only {here} came");
        });
        for (var round = 0; round < 50; round++)
        {
            here = 0;
            crew.Wake();
            work.Run([.. Enumerable.Range(0, Environment.ProcessorCount)], crew);
            crew.Rest();
        }
    }

    [Fact]
    public void Delayed_calls_run_by_time_and_are_cancelled_by_name()
    {
        // A length worked out from nothing must not hold up the others.
        caller.CallLater("Second", float.NaN);
        caller.CallLater("Second", 0.2f);
        caller.CallLater("First", 0.1f);
        caller.CallLater("First", 0.3f);
        caller.CallLater("Second", 0.3f);
        Advance(2);
        Assert.Equal("second first second", caller.All);
        // Takes back the call still waiting for 0.3 s under that name; the "Second" due at the
        // same time still comes.
        caller.CancelCalls("First");
        Advance(5);
        Assert.Equal("second first second second", caller.All);
    }

    [Fact]
    public void Delayed_calls_stand_still_at_time_scale_0_outlive_inactivity_and_end_with_the_object()
    {
        caller.CallRepeatedly("First", 0.2f, 0.1f);
        world.Time.Scale = 0;
        Advance(5);
        Assert.Equal("", caller.All);
        world.Time.Scale = 1;
        caller.Object.SetActive(false);
        // The delay counts from before the pause: calls fall at 0.2 and 0.3 s of game time, two in
        // three frames.
        Advance(3);
        Assert.Equal("first first", caller.All);
        // Destroy doesn't take effect on the spot: one more call, at 0.4 s, still comes, which
        // makes 3, and then none.
        caller.Object.Destroy();
        Advance(3);
        Assert.Equal(3, caller.Heard.Count);
        Assert.Equal(0, world.Calls.Count);
    }

    /// <summary>
    /// The number of frames until the second step: 0.3 s are three frames of 0.1, and a wait of
    /// zero still takes one.
    /// </summary>
    public static TheoryData<string, int> Waits => new()
    {
        { "frame", 1 }, { "end", 1 }, { "seconds", 3 }, { "zero", 1 },
    };

    [Theory]
    [MemberData(nameof(Waits))]
    public void A_routine_starts_at_once_and_goes_on_after_its_wait(string kind, int frames)
    {
        caller.StartRoutine(caller.Steps(kind switch
        {
            "frame" => Wait.NextFrame,
            "end" => Wait.EndOfFrame,
            "zero" => Wait.Seconds(0),
            _ => Wait.Seconds(0.3f),
        }));
        Assert.Equal("step1", caller.All);
        // One frame short of the wait, which is no frame at all where the wait is 1.
        Advance(frames - 1);
        Assert.Equal("step1", caller.All);
        Advance(1);
        Assert.Equal("step1 step2", caller.All);
    }

    [Fact]
    public void Real_waits_go_on_in_a_pause()
    {
        world.Time.Scale = 0;
        caller.StartRoutine(caller.Steps(Wait.RealSeconds(0.2f)));
        Advance(2);
        Assert.Equal("step1 step2", caller.All);
    }

    [Fact]
    public void Routines_stop_by_name_and_with_their_objects_activity()
    {
        caller.StartRoutine(caller.Steps(Wait.NextFrame));
        caller.StopRoutine("Steps");
        // The routine goes by the name it was started with, although its enumerator is made by
        // Steps.
        caller.StartRoutine("Blink");
        // Switching off the component lets its routines run on, so step2 still comes. Switching
        // off the object ends them for good, and switching it on again doesn't bring them back.
        caller.Enabled = false;
        Advance(1);
        Assert.Equal("step1 step1 step2", caller.All);
        caller.Object.SetActive(false);
        caller.Object.SetActive(true);
        Advance(2);
        Assert.Equal("step1 step1 step2", caller.All);
        caller.Object.SetActive(false);
        // On an inactive object a routine by name isn't started: the answer is null and one error
        // is logged.
        Assert.Null(caller.StartRoutine("Blink"));
        Assert.Equal(1, Log.ErrorCount);
    }

    private sealed class Restless : Component
    {
        /// <summary>
        /// Starts a routine in the middle of being destroyed, the moment at which one could slip
        /// through and stay in the world's list.
        /// </summary>
        protected internal override void OnDestroy() => StartRoutine(Rest());

        public static IEnumerator<Wait> Rest(Routine? other = null)
        {
            yield return Wait.UntilDone(other);
        }
    }

    [Fact]
    public void A_component_taken_off_its_object_leaves_no_routine_behind()
    {
        var restless = caller.Object.Add<Restless>();
        var waiting = restless.StartRoutine(Restless.Rest(null));
        // Waiting for no routine at all counts as done by the next frame.
        Advance(1);
        Assert.True(waiting!.IsDone);
        restless.Destroy();
        Advance(1);
        Assert.False(restless.Exists());
        Assert.Null(restless.StartRoutine(Restless.Rest()));
        Advance(1);
        Assert.Equal(0, world.Routines.Count);
    }

    [Fact]
    public void A_stalled_frame_is_cut_short_and_fixed_steps_keep_their_pace()
    {
        var steps = 0;
        var counter = new SceneObject("Counter").Add<StepCounter>(c => c.Stepped = () => steps++);
        // Of the 5 s only 0.1 s count: five fixed steps of 0.02 s. The 144 short frames add one
        // second and 50 steps, which makes 55 steps and 1.1 s.
        world.Advance(5f);
        Assert.Equal(5, steps);
        for (var i = 0; i < 144; i++)
            world.Advance(1 / 144f);
        Assert.Equal(55, steps);
        Assert.Equal(1.1f, world.Time.Now, 1e-3);
        Assert.True(counter.Exists());
    }

    private sealed class StepCounter : Component
    {
        /// <summary>
        /// Set in the callback given to Add, before the first fixed step can call it.
        /// </summary>
        public Action Stepped = null!;

        protected internal override void OnFixedStep() => Stepped();
    }
}

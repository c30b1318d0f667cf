/*
 * Checks the tweens that move, scale, fade and count values over time. Tests start one on the box,
 * or add it as a component, then pass time with Advance in steps of 0.01 s and read the value that
 * results. A tween runs in real time unless told to use game time, and values midway are compared
 * to three places because many small steps add up.
 */
namespace Velorn.Engine.Tests;

public sealed class TweenTests : IDisposable
{
    private readonly World world = new();
    private readonly SceneObject box = new("Box");

    public void Dispose() => world.Dispose();

    private void Advance(float seconds)
    {
        for (var i = 0; i < MathF.Round(seconds * 100); i++)
            world.Advance(0.01f);
    }

    [Fact]
    public void Moves_in_real_time_and_tells_its_end()
    {
        var ended = 0;
        world.Time.Scale = 0;
        box.TweenPosition(new Vector3(4, 0, 0), 1).Then(() => ended++);
        Advance(0.5f);
        Assert.Equal(2, box.LocalPosition.X, 3);
        Assert.Equal(0, ended);
        Advance(1);
        // The end value is met exactly, and the half second beyond it must neither move the box on
        // nor report the end again.
        Assert.Equal(4, box.LocalPosition.X);
        Assert.Equal(1, ended);
    }

    [Fact]
    public void Stands_still_with_the_game_when_it_counts_game_time()
    {
        box.TweenScale(Vector3.Zero, 1).InGameTime();
        Advance(0.25f);
        world.Time.Scale = 0;
        Advance(1);
        // A quarter of the way from 1 to 0 leaves 0.75, and a full second at scale 0 adds nothing.
        Assert.Equal(0.75f, box.LocalScale.X, 3);
    }

    [Fact]
    public void A_new_one_takes_over_from_the_present_value_and_after_its_delay()
    {
        var toldOfFirst = false;
        box.TweenScale(new Vector3(3), 1).Then(() => toldOfFirst = true);
        Advance(0.5f);
        // Replaces the first tween at once, though its own delay still runs: the scale stays at 2
        // for 0.2 s, and halfway from 2 to 1 it is 1.5.
        box.TweenScale(Vector3.One, 0.5f).After(0.2f);
        Advance(0.2f);
        Assert.Equal(2, box.LocalScale.X, 3);
        Advance(0.25f);
        Assert.Equal(1.5f, box.LocalScale.X, 3);
        Advance(1);
        Assert.Equal(1, box.LocalScale.X);
        // A tween that was replaced never reached its end, so its callback must not run. There is
        // still one component of this kind, not two.
        Assert.False(toldOfFirst);
        Assert.Single(box.GetAll<ScaleTween>());
    }

    [Fact]
    public void A_change_without_duration_waits_for_its_delay_too()
    {
        box.TweenScale(Vector3.Zero, 0).After(0.2f);
        Advance(0.1f);
        Assert.Equal(Vector3.One, box.LocalScale);
        Advance(0.2f);
        Assert.Equal(Vector3.Zero, box.LocalScale);
    }

    [Fact]
    public void An_authored_one_runs_there_and_back()
    {
        // Added as a component, it waits for PlayForward instead of starting by itself.
        var tween = box.Add<PositionTween>(made => (made.To, made.Duration) = (new Vector3(0, 1, 0), 1));
        Advance(0.5f);
        Assert.Equal(0, box.LocalPosition.Y);
        tween.PlayForward();
        Advance(0.6f);
        // Turns round from where it is: 0.6 s forward and 0.1 s back leave 0.5.
        tween.PlayBackward();
        Advance(0.1f);
        Assert.Equal(0.5f, box.LocalPosition.Y, 3);
        Advance(1);
        Assert.Equal(0, box.LocalPosition.Y);
        Assert.False(tween.IsPlaying);
    }

    [Fact]
    public void Removed_it_leaves_the_value_and_makes_room_at_once()
    {
        box.TweenScale(Vector3.Zero, 1);
        Advance(0.5f);
        box.RemoveTween<ScaleTween>();
        // Gone without waiting for the end of the frame, so a new tween could be added right away.
        Assert.Null(box.Get<ScaleTween>());
        Advance(0.5f);
        Assert.Equal(0.5f, box.LocalScale.X, 3);
    }

    private class Sheet : Component, IHasAlpha
    {
        public float Alpha { get; set; } = 1;
    }

    /// <summary>
    /// Is a Sheet as well, so it has both kinds of alpha and the choice between the two components
    /// is put to the test.
    /// </summary>
    private sealed class Page : Sheet, IHasGroupAlpha;

    [Fact]
    public void Fades_the_panel_of_an_object_before_its_widget()
    {
        var sheet = box.Add<Sheet>();
        // With neither duration nor delay the value is set within the call; no frame has to pass.
        box.TweenAlpha(0, 0);
        Assert.Equal(0, sheet.Alpha);
        var page = box.Add<Page>();
        box.TweenAlpha(0.5f, 0.1f);
        Advance(0.2f);
        // The page is preferred though it was added later, and the sheet keeps the 0 it was given
        // before.
        Assert.Equal((0, 0.5f), (sheet.Alpha, page.Alpha));
    }

    [Fact]
    public void Tells_a_number_on_its_way()
    {
        var values = new List<float>();
        box.TweenValue(0, -2, 0.1f, values.Add);
        Advance(0.2f);
        // The start value is told too, and the last one told is exactly the target.
        Assert.Equal((0, -2), (values[0], values[^1]));
        Assert.Equal(values.OrderDescending(), values);
    }

    /// <summary>
    /// Neighbouring values may differ by up to 0.3 in either direction, so an easing may swing back
    /// or overshoot but not jump. The loop ends before 0.99 so that the later point doesn't pass 1.
    /// </summary>
    [Theory]
    [MemberData(nameof(Eases))]
    public void Every_easing_starts_at_0_and_ends_at_1(Ease ease)
    {
        Assert.Equal(0, ease.Apply(0), 5);
        Assert.Equal(1, ease.Apply(1), 5);
        for (var time = 0f; time < 0.99f; time += 0.01f)
            Assert.InRange(ease.Apply(time + 0.01f) - ease.Apply(time), -0.3f, 0.3f);
    }

    /// <summary>
    /// Taken from the enum itself, so an easing added later is tested without a change here.
    /// </summary>
    public static TheoryData<Ease> Eases => [.. Enum.GetValues<Ease>()];
}

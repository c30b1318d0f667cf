/*
 * Tests the Animator on one object whose X position tells which clip is playing and how far it has
 * got. The constructor builds four states and the changes between them; the tests set switches,
 * triggers and numbers or call Play, step the world with Advance, and compare State and X. Dispose
 * fails a test that logged an error, so the constructor clears the shared log first.
 */
namespace Velorn.Engine.Tests;

public sealed class AnimatorTests : IDisposable
{
    private const float Frame = 1 / 100f;

    private readonly World world = new();
    private readonly SceneObject taser = new("Taser");
    private readonly Animator animator;

    public AnimatorTests()
    {
        Log.Clear();
        // Each clip lasts one second and moves X evenly from 0, so X is the clip's target times
        // its normalised time.
        AnimationClip Clip(string name, float to, bool loops = false) => new AnimationClip(name, loops: loops)
            .Move("", AnimationClip.Curves(Curve.Linear, (0, Vector3.Zero), (1, new Vector3(to, 0, 0))));
        taser.LocalPosition = new Vector3(-1, 0, 0);
        animator = taser.Add<Animator>(made => made.States = new AnimatorStates()
            .Add("Idle")
            .Add("Walk", Clip("Walk", 1, loops: true))
            .Add("Shoot", Clip("Shoot", 10))
            .Add("Sign", Clip("Sign", 5), speedParameter: "Speed")
            .Change("Idle", "Walk", 0, When.On("Walking"))
            .Change("Walk", "Idle", 0.5f, When.Off("Walking"))
            .ChangeFromAny("Shoot", 0, When.Triggered("Shoot"))
            .Change("Shoot", "Idle", 0, When.Played()));
    }

    public void Dispose()
    {
        world.Dispose();
        Assert.Equal(0, Log.ErrorCount);
    }

    private float X => taser.LocalPosition.X;

    private void Advance(float seconds)
    {
        // Rounded, since a quotient a hair above 10 would otherwise run an eleventh frame.
        for (var i = 0; i < MathF.Round(seconds / Frame); i++)
            world.Advance(Frame);
    }

    [Fact]
    public void Follows_its_parameters_and_goes_back_to_the_pose_as_built()
    {
        Advance(0.1f);
        Assert.Equal("Idle", animator.State);
        animator.SetSwitch("Walking", true);
        Advance(0.5f);
        Assert.Equal(("Walk", 0.5f), (animator.State, MathF.Round(X, 3)));
        animator.SetSwitch("Walking", false);
        Advance(0.25f);
        Assert.Equal("Idle", animator.State);
        // State names the target as soon as the change begins. Halfway through the 0.5 s blend, X
        // lies midway between the walk's 0.5 and the built -1, at about -0.25.
        Assert.InRange(X, -0.3f, -0.2f);
        Advance(0.5f);
        Assert.Equal(-1, X);
    }

    [Fact]
    public void A_trigger_is_used_up_by_one_change()
    {
        animator.SetTrigger("Shoot");
        Advance(0.5f);
        Assert.Equal(("Shoot", 1), (animator.State, animator.Length));
        Assert.Equal(0.5f, animator.NormalisedTime, 2);
        // A trigger still set would let the change from any state start Shoot again.
        Advance(1);
        Assert.Equal(("Idle", -1), (animator.State, X));
    }

    [Fact]
    public void Plays_a_state_from_a_place_and_backward()
    {
        animator.SetNumber("Speed", -1.5f);
        Assert.True(animator.Play("Sign", 0.9f));
        Advance(0.2f);
        // 0.2 s at speed -1.5 takes 0.3 off the starting 0.9, which leaves 0.6.
        Assert.Equal(5 * 0.6f, X, 2);
        animator.Play("Sign", 0.9f);
        Advance(1);
        Assert.Equal(0, X);
    }

    [Fact]
    public void Switched_off_it_holds_its_pose_and_on_again_it_starts_anew()
    {
        animator.Play("Shoot");
        Advance(0.5f);
        animator.Enabled = false;
        Advance(0.5f);
        Assert.Equal(5, X, 2);
        animator.Enabled = true;
        Advance(Frame);
        Assert.Equal(("Idle", -1), (animator.State, X));

        animator.Enabled = false;
        // Unlike the state left behind above, a Play made while switched off survives switching
        // on.
        animator.Play("Shoot", 0.5f);
        animator.Enabled = true;
        Advance(Frame);
        Assert.Equal("Shoot", animator.State);
    }

    [Fact]
    public void Unknown_names_do_no_harm()
    {
        animator.SetSwitch("Jetpack", true);
        animator.SetTrigger("Dance");
        Assert.False(animator.Play("Dance"));
        Assert.False(animator.GetSwitch("Flying"));
        Advance(0.1f);
        Assert.Equal("Idle", animator.State);
        // An animator without states must run without logging an error.
        taser.Add<Animator>();
        Advance(0.1f);
    }
}

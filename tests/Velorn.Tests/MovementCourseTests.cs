/*
 * Plays timed input to the player on a measuring course and compares where he ends, how high he
 * gets and how long he is in the air. Enter loads the course afresh, places him on a lane and
 * resets the measures; Play then runs the recording and updates the measures as it goes. They add
 * up until the next Enter, so each run needs its own. The expected numbers are the same for each
 * frame rate, with tolerances that are often smaller than one step.
 */
using Velorn.Game.Tests;
using Velorn.Scenes;

namespace Velorn.Tests;

/// <summary>Recorded input on the course: the same ways, heights and times at every frame rate.</summary>
public sealed class MovementCourseTests : GameTest
{
    private const float WalkingSpeed = 5.5f;
    /// <summary>
    /// Height of the player's position when he stands on the floor; subtracted from top, it gives
    /// the height of a jump.
    /// </summary>
    private const float StandingHeight = 1.01f;

    public static readonly TheoryData<int> Rates = [30, 60, 144];

    private Controls player = null!;
    private int rate;
    /// <summary>
    /// Filled by Play: seconds played, greatest height, least horizontal speed after the first half
    /// second, and seconds not grounded.
    /// </summary>
    private float time, top, slowest, timeInAir;

    [Theory, MemberData(nameof(Rates))]
    public void WalksAsFarInTheSameTime(int framesPerSecond)
    {
        Enter(framesPerSecond, MovementCourse.Flat);
        Play(new Recording().Hold(Key.W, 0, 3), 4);
        // One step at 30 frames covers 5.5 / 30 = 0.18 m, so a tolerance of 0.05 m would not
        // forgive a step too many or too few.
        Assert.Equal(16.7f, player.Object.Position.Z, 0.05f);
        Assert.Equal(0, timeInAir);
        Assert.Equal("Floor", player.ground.Object?.Name);
    }

    [Fact]
    public void AGamepadAndFingersGoTheSameWay()
    {
        var gamepad = new Gamepad("Pad", DeviceStyle.Xbox360);
        Input.Attach(gamepad);
        var withGamepad = new Recording()
            .At(0, feed => feed.TiltStick(gamepad, left: true, Vector2.UnitY))
            .At(2, feed => feed.Press(gamepad, GamepadControl.Action1))
            .At(2.1f, feed => feed.Release(gamepad, GamepadControl.Action1))
            .At(4, feed => feed.TiltStick(gamepad, left: true, Vector2.Zero));
        // A thumb on the left half walks; the jump button is the game's own.
        var withFingers = new Recording()
            .At(0, feed => feed.BeginTouch(1, new Vector2(300, 300)))
            .At(0.05f, feed => feed.MoveTouch(1, new Vector2(300, 500)))
            .At(2, _ => player.JumpRequestedByUIButton())
            .At(2.1f, _ => player.JumpUIButtonReleased())
            .At(4, feed => feed.EndTouch(1));
        // The same course of events as the other two: forwards for 4 s, with a jump at 2 s.
        var withKeys = new Recording().Hold(Key.W, 0, 4).Hold(Key.Space, 2, 2.1f);

        // The recordings were made before Enter, but the jump button's steps read the player field
        // only when played, and so reach the player of the present run.
        foreach (var recording in (Recording[])[withKeys, withGamepad, withFingers])
        {
            Enter(60, MovementCourse.Stairs);
            Play(recording, 5);
            Assert.Equal(21.8f, player.Object.Position.Z, 0.6f);
            // The height of a plain jump on top of the 2 m he has climbed by then.
            Assert.Equal(1.095f + 2, top - StandingHeight, 0.1f);
            Assert.Equal(StandingHeight, player.Object.Position.Y, 0.01f);
        }
    }

    [Theory]
    [InlineData(30, MovementCourse.Stairs)]
    [InlineData(60, MovementCourse.Stairs)]
    [InlineData(144, MovementCourse.Stairs)]
    [InlineData(30, MovementCourse.Ramps - 1.5f)]
    [InlineData(60, MovementCourse.Ramps - 1.5f)]
    [InlineData(144, MovementCourse.Ramps + 1.5f)]
    public void KeepsItsPaceUpAndDown(int framesPerSecond, float lane)
    {
        Enter(framesPerSecond, lane);
        // The key is held longer than the run lasts; letting go within it would bring slowest down
        // to a standstill.
        Play(new Recording().Hold(Key.W, 0, 4.2f), 4);
        Assert.InRange(top, 3, 4.5f);
        Assert.Equal(StandingHeight, player.Object.Position.Y, 0.01f);
        Assert.InRange(slowest, WalkingSpeed - 0.01f, WalkingSpeed);
        Assert.Equal(0, timeInAir);
    }

    [Theory, MemberData(nameof(Rates))]
    public void JumpsAsHighAndAsLong(int framesPerSecond)
    {
        Enter(framesPerSecond, MovementCourse.Flat);
        Play(new Recording().Hold(Key.Space, 0.1f, 0.2f), 1.5f);
        Assert.Equal(1.095f, top - StandingHeight, 0.01f);
        // In whole steps, at 30 frames only 20 of them fit: 0.667 s, while 19 would make 0.633 s
        // and miss.
        Assert.Equal(0.66f, timeInAir, 0.02f);
    }

    [Theory, MemberData(nameof(Rates))]
    public void ClearsThreeMetresOnTheRun(int framesPerSecond)
    {
        // The second gap is 3 m wide and begins at 13 m.
        Enter(framesPerSecond, MovementCourse.Gaps, 8);
        Play(new Recording().Hold(Key.W, 0, 1.6f).Hold(Key.Space, 0.96f, 1.1f), 2.5f);
        // At standing height again, and so not in the gap, whose far edge is at 13 + 3 = 16 m.
        Assert.Equal(StandingHeight, player.Object.Position.Y, 0.01f);
        Assert.InRange(player.Object.Position.Z, 16, 19);
    }

    [Theory]
    [InlineData(0.15f, true)]
    [InlineData(0.3f, false)]
    public void APressJustBeforeLandingJumps(float secondsEarly, bool jumps)
    {
        foreach (var framesPerSecond in (int[])[30, 60, 144])
        {
            Enter(framesPerSecond, MovementCourse.Flat);
            // The first jump lands at about 0.76 s, so 0.15 s early means a press at 0.61 s, while
            // he is still falling.
            var press = 0.1f + 0.66f - secondsEarly;
            Play(new Recording().Hold(Key.Space, 0.1f, 0.15f).Hold(Key.Space, press, press + 0.05f), 2);
            // Two whole jumps of 0.66 s if the early press counted, else one.
            Assert.Equal(jumps ? 1.32f : 0.66f, timeInAir, 0.06f);
            // It starts from the ground: jumps in a row do not add up.
            Assert.Equal(1.095f, top - StandingHeight, 0.01f);
        }
    }

    [Theory]
    [InlineData(0.05f, true)]
    [InlineData(0.15f, true)]
    [InlineData(0.35f, false)]
    public void APressJustBehindALedgeJumps(float secondsLate, bool jumps)
    {
        foreach (var framesPerSecond in (int[])[30, 60, 144])
        {
            // The tower's roof ends at 16 m.
            Enter(framesPerSecond, MovementCourse.Tower, 11, 10);
            // Zero means not yet: neither has he passed the edge nor has the key been pressed.
            var press = 0f;
            var ledge = 0f;
            Play(new Recording().Hold(Key.W, 0, 2), 2, () =>
            {
                if (ledge == 0 && player.Object.Position.Z > 16)
                    ledge = time;
                // Half a step less picks the step nearest to the wanted delay. At 60 frames 0.15 s
                // are nine steps, and a sum of floats falling just short of it would otherwise
                // wait for a tenth.
                if (ledge == 0 || press > 0 || time < ledge + secondsLate - 0.5f / rate)
                    return;
                press = time;
                // Pressed by hand, since the moment depends on when he crosses the edge, which a
                // recording cannot know beforehand.
                Input.Press(Key.Space);
            });
            // Nothing in the recording lets go of this key, and it would stay down into the next
            // round.
            Input.Release(Key.Space);
            // Without this, the case that expects no jump would also pass if the key had never
            // been pressed.
            Assert.True(press > 0);
            Assert.Equal(jumps, top > StandingHeight + 10.4f);
        }
    }

    [Theory, MemberData(nameof(Rates))]
    public void AFullTankLiftsTwelveMetres(int framesPerSecond)
    {
        Enter(framesPerSecond, MovementCourse.Flat);
        // Only after Enter, which takes the jet pack away.
        player.belongings.HasJetPack = true;
        // The flight from 0.1 s ends at about 4.95 s, with the key still down: the tank ends the
        // climb, not the release.
        Play(new Recording().Hold(Key.Space, 0.1f, 5), 7);
        Assert.Equal(12.5f, top - StandingHeight, 0.25f);
        Assert.Equal(4.85f, timeInAir, 0.1f);
        Assert.Equal(StandingHeight, player.Object.Position.Y, 0.01f);
    }

    [Theory, MemberData(nameof(Rates))]
    public void ThrustTakesOverFromAJumpWithoutAJerk(int framesPerSecond)
    {
        Enter(framesPerSecond, MovementCourse.Flat);
        player.belongings.HasJetPack = true;
        var slowestRise = float.MaxValue;
        Play(new Recording().Hold(Key.Space, 0.1f, 2), 1.9f, () =>
        {
            // Before the jump he stands still, and that zero would be the slowest rise.
            if (time > 0.2f)
                slowestRise = MathF.Min(slowestRise, player.character.Velocity.Y);
        });
        Assert.InRange(slowestRise, 1.5f, 3);
    }

    [Theory, MemberData(nameof(Rates))]
    public void AShortFallStaysSlowToItsEnd(int framesPerSecond)
    {
        Enter(framesPerSecond, MovementCourse.Crates, 12, 0.6f);
        var fastestFall = 0f;
        // Falling speeds are negative, so the minimum is the fastest fall.
        Play(new Recording().Hold(Key.W, 0, 1), 1, () => fastestFall = MathF.Min(fastestFall, player.character.Velocity.Y));
        Assert.Equal(StandingHeight, player.Object.Position.Y, 0.01f);
        Assert.InRange(fastestFall, -4, -2);
    }

    [Theory, MemberData(nameof(Rates))]
    public void ACeilingEndsTheRise(int framesPerSecond)
    {
        Enter(framesPerSecond, MovementCourse.Tunnel, 12);
        Play(new Recording().Hold(Key.Space, 0.1f, 0.2f), 2);
        // Measured from the floor's zero, not from standing height: he rises 0.3 to 0.5 m instead
        // of the 1.095 m of a free jump.
        Assert.InRange(top, 1.3f, 1.5f);
        Assert.InRange(timeInAir, 0.1f, 0.35f);
        Assert.Equal(StandingHeight, player.Object.Position.Y, 0.01f);
    }

    [Theory, MemberData(nameof(Rates))]
    public void AWallStopsWhoRunsIntoIt(int framesPerSecond)
    {
        Enter(framesPerSecond, MovementCourse.Flat, 33);
        // Ends before the key is released, so his own movement is measured while he still pushes.
        // Unhindered he would have come about 16 m further.
        Play(new Recording().Hold(Key.W, 0, 3), 2.9f);
        Assert.Equal(39.35f, player.Object.Position.Z, 0.05f);
        Assert.InRange(player.walk.OwnMovement.Length(), 0, 1.5f);
    }

    private void Enter(int framesPerSecond, float lane, float along = 0, float above = 0)
    {
        rate = framesPerSecond;
        // The scene is registered once; later calls only load it again, which gives each run a
        // fresh course and a new player to look up.
        if (World.Scenes.All.Count == 0)
            World.Scenes.Add("Course", () => new MovementCourse());
        World.Scenes.Load(0);
        Pass(1);
        player = Controls.Instance!;
        player.belongings.HasJetPack = false;
        player.Object.Position = MovementCourse.Start(lane) + new Vector3(0, above, along);
        // Lets him settle, so that he stands on the ground at the first measured step.
        Pass(0.5f);
        (time, top, slowest, timeInAir) = (0, 0, WalkingSpeed, 0);
    }

    private void Play(Recording recording, float seconds, Action? observe = null) =>
        recording.Play(World, rate, seconds, () =>
        {
            time += 1f / rate;
            top = MathF.Max(top, player.Object.Position.Y);
            // The first half second is left out, because he starts from a standstill.
            if (time > 0.5f)
                slowest = MathF.Min(slowest, (player.character.Velocity with { Y = 0 }).Length());
            if (!player.character.Grounded)
                timeInAir += 1f / rate;
            // Comes last, so that the observer sees the time and height of the present step.
            observe?.Invoke();
        });
}

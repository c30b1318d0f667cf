/*
 * Plays the generator's repair page from start to end with four kinds of input, then leaves it and
 * returns at several steps, and checks how its sliders go back after a miss. Carry, Turn and Push
 * translate one move into whatever the hands can do: dragging for those that point, a steered
 * cursor and taps for the others. The steps build on each other, from dead battery to cover screw,
 * cover, jetpack battery and restart, so the helpers must be called in that order on an opened
 * page.
 */
namespace Velorn.Tests;

/// <summary>The yard's dead generator, brought back to life with everything a player may have in his hands.</summary>
public sealed class RepairTests : YardTest
{
    private readonly ActivateGeneratorMinigame game;

    /// <summary>
    /// The page is inactive until its switch is used, so inactive objects are searched too. Single
    /// fails if there is none or more than one.
    /// </summary>
    public RepairTests() => game = World.All<ActivateGeneratorMinigame>(includeInactive: true).Single();

    [Theory]
    [InlineData("keys")]
    [InlineData("gamepad")]
    [InlineData("mouse")]
    [InlineData("finger")]
    public void TheJetpacksBatteryBringsItBack(string with)
    {
        Player.hasJetPack = true;
        var hands = new Hands(World, with);
        Open();
        Carry(hands, game.deadBattery, new Vector2(-200, -250));
        Turn(hands);
        Carry(hands, game.jetpackCoverScrew, new Vector2(0, 250));
        Push(hands);
        // Taking off the cover must not cost the player his jetpack; only the battery's arrival
        // does, which the next check shows.
        Assert.True(Player.hasJetPack);
        Carry(hands, game.jetpackBattery, new Vector2(-700, 20));
        Assert.Equal((RepairStep.Restart, false), (game.step, Player.hasJetPack));

        var stage = game.generatorRestartInterface;
        Pass(2);
        for (var i = 0; i < 3; i++)
        {
            // Presses well inside the good range: for one from 0.4 to 0.6, between 0.43 and 0.55.
            // The margins allow for a slider that moves on before the press takes effect.
            PassUntil(() => stage.ActiveSlider is { } row && row.Slider.Value > row.GoodValueStart + 0.03f && row.Slider.Value < row.GoodValueEnd - 0.05f);
            if (hands.Points)
                hands.Click(stage.inputCollider.Object);
            else
                hands.Confirm();
        }
        Pass(0.6f);
        hands.Click(stage.restartButton);
        Pass(3);
        Assert.False(game.Exists() || Player.inMiniGame);
        Assert.True(VelornSave.GetBool("restartGenerator", false, true));
        Assert.True(World.Find("Yard/RepairBay/Generator")!.Get<GeneratorController>()!.m_isOn);
    }

    /// <summary>At each step, in the middle of a move: it goes on where it was.</summary>
    [Fact]
    public void OneMayLeaveAtAnyMoment()
    {
        var hands = new Hands(World, "mouse");
        Open();
        // Dropped where it was, it stays.
        Carry(hands, game.deadBattery, new Vector2(60, 40));
        Assert.Equal(RepairStep.DeadBattery, game.step);
        hands.Hold(Hands.PlaceOf(game.deadBattery.Object));
        hands.MoveTo(Hands.PlaceOf(game.deadBattery.Object) + new Vector2(90, 90));
        // The page closes while the battery is still held. The piece must be back at its start
        // although the button is released only afterwards.
        LookAway();
        Assert.Equal(game.deadBattery.initialPos, game.deadBattery.Object.LocalPosition);
        hands.Release();
        Carry(hands, game.deadBattery, new Vector2(-200, -250));
        LookAway();
        Turn(hands);
        LookAway();
        Assert.True(game.jetpackCoverScrew.screwLoosened);
        Carry(hands, game.jetpackCoverScrew, new Vector2(0, 250));
        LookAway();
        Push(hands);
        // A way of -200 is too short to fit the battery and leaves the step as it was; -700
        // completes it.
        Carry(hands, game.jetpackBattery, new Vector2(-200, 20));
        LookAway();
        Assert.Equal(RepairStep.JetpackBattery, game.step);
        Carry(hands, game.jetpackBattery, new Vector2(-700, 20));
        LookAway();
        Assert.Equal(RepairStep.Restart, game.step);
        PassUntil(() => game.generatorRestartInterface.ActiveSlider != null);

        // Closes the page, checks that the player is free again, and reopens it, so the caller can
        // go on with the next move at once.
        void LookAway()
        {
            Pass(0.1f);
            hands.Cancel();
            Pass(1);
            Assert.False(game.Object.Active || Player.inMiniGame || Player.GetPause());
            Open();
        }
    }

    [Fact]
    public void AMissGivesTheSliderBeforeBack()
    {
        var stage = game.generatorRestartInterface;
        // Set before the page opens, so that it begins with the sliders and no earlier step has to
        // be played.
        game.step = RepairStep.Restart;
        Open();
        Pass(2);
        // Two hits lead from slider 0 to slider 2, and the miss at 0.3 leads back to 1. The exact
        // start of the range is a miss as well and leads to 0, where the miss at 0.7 has nothing
        // before it to return to. Had the bound counted, the last check would find slider 1.
        StopAt(0.5f);
        StopAt(0.5f);
        Assert.Equal(stage.sliders[2], stage.ActiveSlider);
        StopAt(0.3f);
        Assert.Equal(stage.sliders[1], stage.ActiveSlider);
        // Its bounds do not count.
        StopAt(stage.sliders[1].GoodValueStart);
        StopAt(0.7f);
        Assert.Equal(stage.sliders[0], stage.ActiveSlider);

        void StopAt(float value)
        {
            // The value is written and pressed with no time passing between, so the slider cannot
            // move away from it.
            stage.ActiveSlider!.Slider.Value = value;
            stage.SliderPressed();
        }
    }

    private void Open()
    {
        Use(game.attachedSwitch!, 1);
        Assert.True(game.Object.Active && Player.inMiniGame);
    }

    /// <summary>By so much, in units of the page.</summary>
    private void Carry(Hands hands, RepairPiece piece, Vector2 way)
    {
        if (hands.Points)
        {
            var from = Hands.PlaceOf(piece.Object);
            hands.Hold(from);
            // Ten small moves instead of one leap. The way is scaled from a page 1080 high: on a
            // display 540 high, 200 units become 100.
            for (var i = 1; i <= 10; i++)
                hands.MoveTo(from + way * World.Display.Height / 1080f * i / 10);
            hands.Release();
        }
        else
        {
            hands.Tap(Key.Space, GamepadControl.Action1);
            Steer(piece.Object.LocalPosition);
            hands.Tap(Key.Space, GamepadControl.Action1);
            // The goal is reckoned from the piece's initial place, while the pointer starts from
            // where the piece is now. For a piece already moved the two ways would differ.
            Steer(piece.initialPos + new Vector3(way, 0));
            hands.Tap(Key.Space, GamepadControl.Action1);
        }
        Pass(1.2f);

        void Steer(Vector3 place)
        {
            var cursor = game.m_cursor.Object;
            // Stops within 30 units, or after 300 rounds if the cursor never gets there. An axis
            // rests once it is within 18; with both at rest the distance in the plane is at most
            // about 25.5, so the loop does not idle short of its goal.
            for (var i = 0; i < 300 && Vector3.Distance(cursor.LocalPosition, place) > 30; i++)
            {
                var left = place - cursor.LocalPosition;
                hands.Lean(new Vector2(MathF.Abs(left.X) > 18 ? MathF.Sign(left.X) : 0, MathF.Abs(left.Y) > 18 ? MathF.Sign(left.Y) : 0));
            }
            hands.Lean(default);
        }
    }

    private void Turn(Hands hands)
    {
        if (hands.Points)
        {
            // Round and round.
            var middle = Hands.PlaceOf(game.jetpackCoverScrew.Object);
            hands.Hold(middle + new Vector2(20, 0));
            // Steps of 0.3 radians on a circle of radius 40; 90 of them make a little over four
            // turns, unless the screw comes loose sooner.
            for (var i = 0; i < 90 && !game.jetpackCoverScrew.screwLoosened; i++)
                hands.MoveTo(middle + new Vector2(MathF.Cos(i * 0.3f), MathF.Sin(i * 0.3f)) * 40);
            hands.Release();
        }
        else
        {
            PressAgainAndAgain(hands, () => game.jetpackCoverScrew.screwLoosened);
        }
        Assert.True(game.jetpackCoverScrew.screwLoosened);
        Pass(0.3f);
    }

    private void Push(Hands hands)
    {
        if (hands.Points)
            Carry(hands, game.jetpackCover, new Vector2(-340, 0));
        else
            PressAgainAndAgain(hands, () => game.step != RepairStep.Cover);
        Assert.Equal(RepairStep.JetpackBattery, game.step);
        Pass(1);
    }

    /// <summary>
    /// Gives up silently after 12 taps, so Turn and Push check the result themselves.
    /// </summary>
    private void PressAgainAndAgain(Hands hands, Func<bool> isDone)
    {
        for (var i = 0; i < 12 && !isDone(); i++)
        {
            hands.Tap(Key.Space, GamepadControl.Action1);
            Pass(0.12f);
        }
    }
}

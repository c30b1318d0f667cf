namespace Velorn.Tests;

/// <summary>Somebody who repairs a dead generator with whatever he has in his hands.</summary>
internal sealed class Mechanic(World world, ActivateGeneratorMinigame game, Hands hands)
{
    private float Frame => hands.Frame;

    /// <summary>From the dead battery to the start; the page is open.</summary>
    public void Repair()
    {
        Carry(game.deadBattery, new Vector2(-200, -250));
        Turn();
        Carry(game.jetpackCoverScrew, new Vector2(0, 250));
        Push();
        Carry(game.jetpackBattery, new Vector2(-700, 20));
        Restart();
    }

    /// <summary>By so much, in units of the page.</summary>
    public void Carry(RepairPiece piece, Vector2 way)
    {
        if (hands.Points)
        {
            var from = Hands.PlaceOf(piece.Object);
            hands.Hold(from);
            for (var i = 1; i <= 10; i++)
                hands.MoveTo(from + way * world.Display.Height / 1080f * i / 10);
            hands.Release();
        }
        else
        {
            hands.Tap(Key.Space, GamepadControl.Action1);
            Steer(piece.Object.LocalPosition);
            hands.Tap(Key.Space, GamepadControl.Action1);
            Steer(piece.initialPos + new Vector3(way, 0));
            hands.Tap(Key.Space, GamepadControl.Action1);
        }
        Pass(1.2f);

        void Steer(Vector3 place)
        {
            var cursor = game.m_cursor.Object;
            for (var i = 0; i < 300 && Vector3.Distance(cursor.LocalPosition, place) > 30; i++)
            {
                var left = place - cursor.LocalPosition;
                hands.Lean(new Vector2(MathF.Abs(left.X) > 18 ? MathF.Sign(left.X) : 0, MathF.Abs(left.Y) > 18 ? MathF.Sign(left.Y) : 0));
            }
            hands.Lean(default);
        }
    }

    public void Turn()
    {
        if (hands.Points)
        {
            // Round and round.
            var middle = Hands.PlaceOf(game.jetpackCoverScrew.Object);
            hands.Hold(middle + new Vector2(20, 0));
            for (var i = 0; i < 90 && !game.jetpackCoverScrew.screwLoosened; i++)
                hands.MoveTo(middle + new Vector2(MathF.Cos(i * 0.3f), MathF.Sin(i * 0.3f)) * 40);
            hands.Release();
        }
        else
        {
            PressAgainAndAgain(() => game.jetpackCoverScrew.screwLoosened);
        }
        Assert.True(game.jetpackCoverScrew.screwLoosened);
        Pass(0.3f);
    }

    public void Push()
    {
        if (hands.Points)
            Carry(game.jetpackCover, new Vector2(-340, 0));
        else
            PressAgainAndAgain(() => game.step != RepairStep.Cover);
        Assert.Equal(RepairStep.JetpackBattery, game.step);
        Pass(1);
    }

    /// <summary>Catches each slider as it comes by, and presses the button.</summary>
    public void Restart()
    {
        var stage = game.generatorRestartInterface;
        for (var i = 0; i < 3; i++)
        {
            for (var waited = 0f; !IsCaught(stage); waited += Frame)
            {
                Assert.True(waited < 20, $"Slider {i} never comes by");
                world.Advance(Frame);
            }
            if (hands.Points)
                hands.Click(stage.inputCollider.Object);
            else
                hands.Confirm();
        }
        Pass(0.6f);
        hands.Click(stage.restartButton);
        Pass(3);
    }

    private static bool IsCaught(RestartGeneratorController stage) =>
        stage.ActiveSlider is { } row && row.Slider.Value > row.GoodValueStart + 0.03f && row.Slider.Value < row.GoodValueEnd - 0.05f;

    private void PressAgainAndAgain(Func<bool> isDone)
    {
        for (var i = 0; i < 12 && !isDone(); i++)
        {
            hands.Tap(Key.Space, GamepadControl.Action1);
            Pass(0.12f);
        }
    }

    private void Pass(float seconds)
    {
        for (var left = seconds; left > 1e-4f; left -= Frame)
            world.Advance(Frame);
    }
}

namespace Velorn.Tests;

/// <summary>Somebody who works the page of a console, which is open, with whatever he has in his hands.</summary>
internal sealed class Operator(World world, Hands hands)
{
    private float Frame => hands.Frame;

    private InputFeed Feed => world.Input.Feed;

    /// <summary>Presses the buttons, or the digits that stand for them on a keyboard.</summary>
    public void Type(KeycodeController keypad, string code)
    {
        foreach (var digit in code)
            Press(digit - '0', keypad.buttons.Single(button => button.Object.Name == digit.ToString()).Object);
    }

    public void Play(BridgeMinigameController bridge, string phrases)
    {
        foreach (var phrase in phrases)
        {
            Press(phrase - '0', bridge.Object.FindChild($"Camera/Panel/Button{phrase}")!);
            // All three are locked while the plates move.
            Pass(1.7f);
        }
    }

    public void Write(HackingTerminal terminal, string signs)
    {
        foreach (var sign in signs)
        {
            Press("-=$+?@".IndexOf(sign), terminal.Object.FindChild($"Camera/Panel/Page/Note {sign}/Key")!);
            Pass(0.3f);
        }
    }

    /// <summary>Brings the connector under the gauge that rests, and presses when the other one comes by.</summary>
    public void Catch(ActivateButtonQTController console)
    {
        var (connector, resting) = (console.connector!, console.gauge2!);
        if (hands.Points)
        {
            hands.Hold(Hands.PlaceOf(connector.Thumb!.Object));
            hands.MoveTo(Hands.PlaceOf(resting.Thumb!.Object) with { Y = Hands.PlaceOf(connector.Object).Y });
            hands.Release();
        }
        else
        {
            for (var waited = 0f; MathF.Abs(connector.Value - resting.Value) > 0.03f; waited += Frame)
            {
                Assert.True(waited < 5, "The connector does not get there");
                hands.Lean(new Vector2(connector.Value < resting.Value ? 1 : -1, 0));
            }
            hands.Lean(default);
        }
        // The gauge runs on: it may have left again just as he presses.
        for (var tries = 0; tries < 5 && !console.won; tries++)
        {
            for (var waited = 0f; !console.valuesAreOk; waited += Frame)
            {
                Assert.True(waited < 10, "The gauge never comes by");
                Pass(Frame);
            }
            if (hands.Points)
                hands.Click(console.Object.FindChild("Camera/Panel/OK")!);
            else
                hands.Confirm();
        }
        Assert.True(console.won);
    }

    /// <summary>Both gauges of the great door, each with a hand of its own.</summary>
    public void Raise(OpenBigDoorController console)
    {
        if (hands.Points)
        {
            TakeBothThumbs(console);
            return;
        }
        hands.Lean(new Vector2(-1, 0));
        for (var waited = 0f; console.Enabled; waited += Frame)
        {
            Assert.True(waited < 12, "The great door does not open");
            if (hands.Pad is { } pad)
                Feed.TiltStick(pad, left: false, new Vector2(1, 0));
            else
                Feed.MoveMouse(new Vector2(6, 0));
            Pass(Frame);
        }
        hands.Lean(default);
        if (hands.Pad is { } held)
            Feed.TiltStick(held, left: false, default);
    }

    /// <summary>One finger comes up a little after the other, and both rest there.</summary>
    private void TakeBothThumbs(OpenBigDoorController console)
    {
        const int Left = 21, Right = 22;
        foreach (var (finger, gauge) in (ReadOnlySpan<(int, Slider?)>)[(Left, console.gauge1), (Right, console.gauge2)])
        {
            var (from, to) = (Hands.PlaceOf(gauge!.Thumb!.Object), Hands.PlaceOf(gauge.Object.FindChild("Goal")!));
            Feed.BeginTouch(finger, from);
            for (var i = 1; i <= 20; i++)
            {
                Feed.MoveTouch(finger, Vector2.Lerp(from, to + new Vector2(0, 10), i / 20f));
                Pass(Frame);
            }
            Pass(0.4f);
        }
        Feed.EndTouch(Left);
        Feed.EndTouch(Right);
        Pass(Frame);
        Assert.False(console.Enabled, "Two fingers do not open the great door");
    }

    private void Press(int digit, SceneObject button)
    {
        if (hands.HasDigits)
            hands.Tap(Key.Key0 + digit, default);
        else
            hands.Click(button);
        Pass(0.1f);
    }

    private void Pass(float seconds)
    {
        for (var left = seconds; left > 1e-4f; left -= Frame)
            world.Advance(Frame);
    }
}

/*
 * Tests a timer that a switch starts: it counts down on a label, drives its targets at zero and
 * makes the switch usable again. The switch points at the timer and the timer back at the switch,
 * so the link from the switch is set once both exist.
 */
namespace Velorn.Game.Tests.Devices;

public sealed class TimerTests : GameTest
{
    [Fact]
    public void CountsDownActsAndGivesItsSwitchBack()
    {
        var lamp = new SceneObject("Target").Add<PorteScript>();
        var lever = new SceneObject("Switch").Add<InterrupteurController>(made => made.usableOnce = true);
        var timer = new SceneObject("Timer") { Tag = "Timer" }.Add<TimerScript>(made =>
        {
            (made.delayTime, made.objectsToActivate, made.reactivate) = (3, [lamp.Object], lever.Object);
            made.text = made.Object.AddLabel("Text", "", Vector2.One);
        });
        lever.objectsToActivate = [timer.Object];
        PassFrames(2);

        lever.FingerHit();
        var shown = new List<string>();
        for (var i = 0; i < 4; i++)
        {
            shown.Add(timer.text!.Text);
            Assert.False(lamp.open);
            // The label rounds up: after 1.01 s it shows 2, after 2.02 s 1, and at 2.92 s still 1.
            // The last step is shorter to stay just before the end, with the target still shut.
            if (i < 3)
                Pass(i < 2 ? 1.01f : 0.9f);
        }
        Pass(0.2f);
        Assert.Equal(["3", "2", "1", "1"], shown);
        Assert.Equal("0", timer.text!.Text);
        Assert.Equal((true, true, false), (lamp.open, lever.canBeUsed, lever.activated));

        // A second start before the end stops it.
        timer.Activate();
        timer.Activate();
        // Longer than the delay of 3 s, so a countdown still running would have ended by now.
        Pass(4);
        Assert.Equal((true, "0"), (lamp.open, timer.text.Text));
    }
}

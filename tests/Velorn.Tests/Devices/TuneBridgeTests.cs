namespace Velorn.Tests;

public sealed class TuneBridgeTests : YardTest
{
    private readonly SceneObject bay;
    private readonly BridgeMinigameController game;

    public TuneBridgeTests()
    {
        bay = World.Find("Yard/TuneBridgeBay")!;
        game = bay.FindChild("Bridge game")!.Get<BridgeMinigameController>()!;
    }

    /// <summary>The tune hangs the plates at D F A G E, twice.</summary>
    [Theory]
    [InlineData("keys", "213213")]
    [InlineData("gamepad", "3213213")]
    [InlineData("mouse", "12331213213")]
    [InlineData("finger", "1213213")]
    public void ItComesDownForTheTuneWhateverWasPlayedBefore(string with, string order)
    {
        var hands = new Hands(World, with);
        Open();
        foreach (var number in order)
        {
            Assert.True(Player.control.IsInMiniGame);
            hands.Click(Button(number));
            // It is locked, and does nothing more.
            if (hands.Points)
                hands.Click(Button(number));
            else
                hands.Confirm();
            // In time with the tune.
            Pass(0.9f);
        }
        Pass(1.9f);
        Assert.False(game.Exists() || Player.control.IsInMiniGame);
        Assert.True(Player.view.Camera.Enabled && bay.FindChild("Pendant")!.Active);
        Assert.DoesNotContain(Controls.Hud.dialogsQueue, line => line.StartsWith("BridgeActivation"));
        // He looks along the bridge.
        Assert.True(Player.view.Head.Forward.Z > 0.8f);

        var robot = new Robot(World);
        robot.WalkTo(bay.Position.X, 2.6f);
        robot.WalkTo(bay.Position.X, 20.5f);
        Assert.Equal(1, robot.Player.Object.Position.Y, 0.1f);
    }

    [Fact]
    public void WhoLeavesFindsItAsItWas()
    {
        var hands = new Hands(World, "keys");
        var line = bay.FindChild("Tune bridge/Shown tune/Line of the tune")!;
        Assert.False(line.Active);
        Open();
        Assert.True(line.Active);
        Play(hands, "21321");
        hands.Cancel();
        Pass(1.5f);
        Assert.False(game.Object.Active || Player.control.IsInMiniGame || Player.control.IsPaused);
        Assert.True(Player.view.Camera.Enabled);
        Assert.Equal("-DFAGEDFAG", Written);
        // Nine of ten notes are right, and what was said is not said again.
        Assert.Equal(9, bay.FindChild("Tune bridge/Shown tune")!.Children.Count(mark => mark is { Name: "Right", Active: true }));
        Controls.Hud.CancelPlayRequestForDialogs(["BridgeActivation1", "BridgeActivation2", "BridgeActivation3", "BridgeActivation4"]);

        Open();
        Assert.DoesNotContain(Controls.Hud.dialogsQueue, line => line.StartsWith("BridgeActivation"));
        hands.Click(Button('3'));
        // Away before the last plate is in its place: it counts when one comes back.
        hands.Cancel();
        Pass(1.5f);
        Assert.Equal("DFAGEDFAGE", Written);
        Use(bay.FindChild("Pedestal")!, 6);
        Assert.False(game.Exists() || Player.control.IsInMiniGame);
    }

    /// <summary>Otherwise the middle one, which is lit at first, seems to have been pressed.</summary>
    [Fact]
    public void ANumberLightsItsOwnCard()
    {
        Open();
        foreach (var (key, number) in (ReadOnlySpan<(Key, char)>)[(Key.Key1, '1'), (Key.Key3, '3'), (Key.Key2, '2')])
        {
            Input.Press(key);
            PassFrames(2);
            Input.Release(key);
            Pass(1);
            Assert.Same(Button(number), World.Interface.Hovered);
        }
    }

    /// <summary>What hangs there, read by its heights.</summary>
    private string Written => string.Concat(game.allPlatforms.Select(plate =>
        "DEFGA-"[(int)MathF.Round((plate!.Object.LocalPosition.Y - 2.5f) / 0.5f)]));

    private void Play(Hands hands, string order)
    {
        foreach (var number in order)
        {
            hands.Click(Button(number));
            Pass(1.6f);
        }
    }

    private SceneObject Button(char number) => game.Object.FindChild($"Camera/Panel/Button{number}")!;

    private void Open()
    {
        Use(bay.FindChild("Pedestal")!, 4.5f);
        Assert.True(game.Object.Active && Player.control.IsInMiniGame);
    }
}

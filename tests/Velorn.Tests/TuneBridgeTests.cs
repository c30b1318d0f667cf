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

    private float[] Heights => [.. game.allPlatforms.Select(plate => MathF.Round(plate!.Object.Position.Y))];

    [Theory]
    [InlineData("keys", "13")]
    [InlineData("gamepad", "31")]
    [InlineData("mouse", "1232")]
    [InlineData("finger", "2132")]
    public void FirstTheEndsThenTheMiddleBuildsTheBridge(string with, string order)
    {
        var hands = new Hands(World, with);
        Open();
        foreach (var number in order)
        {
            Assert.True(Player.inMiniGame);
            hands.Click(Button(number));
            // It is locked, and does nothing more.
            if (hands.Points)
                hands.Click(Button(number));
            else
                hands.Confirm();
            Pass(1.6f);
        }
        Pass(1.2f);
        Assert.False(game.Exists() || Player.inMiniGame);
        Assert.True(Player.envCamera.Enabled && bay.FindChild("Pendant")!.Active);
        Assert.DoesNotContain(Controls.Hud.dialogsQueue, line => line.StartsWith("BridgeActivation"));

        var robot = new Robot(World);
        robot.WalkTo(bay.Position.X, 2.6f);
        robot.WalkTo(bay.Position.X, 20.5f);
        Assert.Equal(1, robot.Player.Object.Position.Y, 0.1f);
    }

    [Fact]
    public void WhoLeavesFindsItAsItWas()
    {
        var hands = new Hands(World, "keys");
        Open();
        hands.Click(Button('1'));
        hands.Cancel();
        Pass(1.5f);
        Assert.False(game.Object.Active || Player.inMiniGame || Player.GetPause());
        Assert.True(Player.envCamera.Enabled);
        Assert.Equal([0, -4, -4], Heights);

        Open();
        hands.Click(Button('3'));
        // Away before the last plate is in its place: it counts when one comes back.
        hands.Cancel();
        Pass(1.5f);
        Assert.Equal([0, 0, 0], Heights);
        Use(bay.FindChild("Pedestal")!, 6);
        Assert.False(game.Exists() || Player.inMiniGame);
    }

    private SceneObject Button(char number) => game.Object.FindChild($"Camera/Panel/Button{number}")!;

    private void Open()
    {
        Use(bay.FindChild("Pedestal")!, 4.5f);
        Assert.True(game.Object.Active && Player.inMiniGame);
    }
}

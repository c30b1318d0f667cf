namespace Velorn.Game.Tests.Player;

public sealed class AimAssistTests : PlayerTest
{
    private readonly SceneObject target;

    public AimAssistTests()
    {
        target = Block("Target", new Vector3(2, 1.7f, 8), Vector3.One);
        Player.gunController = GunController.Instance;
        OptionsController.autoAim = true;
    }

    [Fact]
    public void AStillViewIsPulledOntoTheTarget()
    {
        Player.OnAutoAimEnter(target, Player.gameCamera.Position);
        Assert.True(Player.aimAssist.IsWaiting);
        Pass(0.2f);
        Assert.False(Controls.currentlyAutoAiming);
        Pass(1);
        Assert.True(Controls.currentlyAutoAiming);
        var wanted = Vector3.Normalize(target.Position - Player.gameCamera.Position);
        Assert.True(Vector3.Dot(wanted, Player.gameCamera.Forward) > 0.999f);

        // Turning away ends it, and the view goes on from where it is.
        Input.MoveMouse(new Vector2(100, 0));
        PassFrames(1);
        Assert.False(Controls.currentlyAutoAiming);
        Assert.Equal(Player.Object.WorldAngles.Y, Player.m_Yaw, 0.01f);

        // The same target must be left before it counts again.
        Player.OnAutoAimEnter(target, Player.gameCamera.Position);
        Assert.False(Player.aimAssist.IsWaiting);
        Player.ResetAutoAimPreviousObject();
        Player.OnAutoAimEnter(target, Player.gameCamera.Position);
        Assert.True(Player.aimAssist.IsWaiting);
    }

    [Fact]
    public void ATargetBehindAWallIsNone()
    {
        Block("Wall", new Vector3(0, 1.5f, 4), new Vector3(20, 3, 1));
        Player.OnAutoAimEnter(target, Player.gameCamera.Position);
        Assert.False(Player.aimAssist.IsWaiting);
    }
}

namespace Velorn.Game.Tests.Player;

public sealed class TaserTests : PlayerTest
{
    [Fact]
    public void TheRightButtonAimsAndTheLeftOneShoots()
    {
        var taser = GunController.Instance!;
        Player.ActivateWeapon();
        taser.SetAmmos(2, 6);
        var door = new SceneObject("Door").Add<PorteScript>();
        var eye = Player.envCamera.Object;
        Block("Switch", eye.Position + eye.Forward * 5, Vector3.One).Add<InterrupteurController>().messagesOnActivate =
            [new Messenger { target = door.Object, methodName = nameof(PorteScript.Open) }];

        Input.Press(MouseButton.Right);
        PassFrames(3);
        Assert.True(taser.m_isAiming);
        Input.Press(MouseButton.Left);
        PassFrames(2);
        Assert.True(door.open);
        Assert.Equal(1, taser.currentAmmo);

        Input.Release(MouseButton.Right);
        PassFrames(2);
        Assert.False(taser.m_isAiming);
    }
}

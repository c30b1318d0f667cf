namespace Velorn.Game.Tests.Player;

/// <summary>The same way walked with keys, a gamepad and fingers.</summary>
public sealed class InputDeviceTests : PlayerTest
{
    [Fact]
    public void AGamepadWalksAndJumps()
    {
        var pad = AttachGamepad();
        Input.TiltStick(pad, left: true, new Vector2(0, 1));
        Pass(1);
        Assert.Equal(5.5f, Player.character.Velocity.Z, 0.01f);
        Input.Press(pad, GamepadControl.Action1);
        Pass(0.3f);
        Assert.True(Player.Object.Position.Y > 1.9f);
        Input.Release(pad, GamepadControl.Action1);
        Input.TiltStick(pad, left: true, Vector2.Zero);
        Pass(1);
        Assert.Equal(Vector3.Zero, Player.character.Velocity);
    }

    [Fact]
    public void AFingerOnTheLeftWalksWhereItIsDragged()
    {
        Input.BeginTouch(1, new Vector2(300, 300));
        PassFrames(2);
        Assert.False(DeviceInUse.ReplacesTouch);
        Input.MoveTouch(1, new Vector2(300, 400));
        Pass(1);
        Assert.Equal(5.5f, Player.character.Velocity.Z, 0.05f);
        Input.EndTouch(1);
        Pass(1);
        Assert.Equal(Vector3.Zero, Player.character.Velocity);
    }

    [Fact]
    public void AFingerOnTheRightLooksWhileAnotherWalks()
    {
        Input.BeginTouch(1, new Vector2(300, 300));
        Input.BeginTouch(2, new Vector2(1500, 300));
        PassFrames(2);
        Input.MoveTouch(1, new Vector2(300, 400));
        for (var i = 1; i <= 30; i++)
        {
            Input.MoveTouch(2, new Vector2(1500 + i * 4, 300));
            PassFrames(1);
        }
        Assert.InRange(Player.view.Yaw, 10, 60);
        Assert.True(Player.character.Velocity.Length() > 3);
        Assert.Equal((0, 1), (Player.fingers.Walking, Player.fingers.Looking));
    }

    [Fact]
    public void LeftHandedPlayersWalkOnTheRight()
    {
        MenuController.LeftHanded = true;
        Input.BeginTouch(1, new Vector2(1500, 300));
        PassFrames(2);
        Assert.Equal(0, Player.fingers.Walking);
    }

    [Fact]
    public void TheOnScreenButtonJumps()
    {
        Input.BeginTouch(1, new Vector2(1800, 100));
        PassFrames(2);
        Player.JumpRequestedByUIButton();
        Pass(0.3f);
        Player.JumpUIButtonReleased();
        Assert.True(Player.Object.Position.Y > 1.9f);

        // A press just before the landing waits for it.
        Pass(0.3f);
        Player.JumpRequestedByUIButton();
        Pass(0.4f);
        Player.JumpUIButtonReleased();
        Assert.True(Player.Object.Position.Y > 1.9f);
    }

    [Fact]
    public void AKeyTakesOverFromTheScreen()
    {
        Input.BeginTouch(1, new Vector2(300, 300));
        PassFrames(2);
        Input.Press(Key.W);
        PassFrames(2);
        Assert.True(DeviceInUse.ReplacesTouch);
        Assert.True(Player.fingers.Walking < 0);
        Pass(1);
        Assert.Equal(5.5f, Player.character.Velocity.Z, 0.01f);
    }

    private sealed class Tapped : Component
    {
        public int Count;

        private void FingerHit() => Count++;
    }

    [Theory]
    [InlineData(0.1f, 5, 1)]
    [InlineData(0.7f, 5, 0)]
    [InlineData(0.1f, 20, 0)]
    public void AShortStillTapUsesWhatItHits(float held, float drift, int uses)
    {
        var button = Block("Switch", new Vector3(0, 1.7f, 3), Vector3.One);
        button.Tag = "Interrupteur";
        var tapped = button.Add<Tapped>();
        var middle = new Vector2(960, 540);
        Input.BeginTouch(1, middle);
        Pass(held);
        Input.MoveTouch(1, middle + new Vector2(drift, 0));
        PassFrames(1);
        Input.EndTouch(1);
        PassFrames(3);
        Assert.Equal(uses, tapped.Count);
    }

    /// <summary>Anywhere on the screen, not only where he looks.</summary>
    [Theory]
    [InlineData(1.6f, 1.2f), InlineData(-1.2f, 2.4f), InlineData(1.3f, 0.6f)]
    public void ATapUsesWhatIsBesideTheView(float x, float y)
    {
        var button = Block("Switch", new Vector3(x, y, 3), new Vector3(0.5f));
        button.Tag = "Interrupteur";
        var tapped = button.Add<Tapped>();
        PassFrames(2);
        var seen = Player.view.Camera.WorldToScreen(button.Position);
        Input.BeginTouch(1, new Vector2(seen.X, seen.Y));
        Pass(0.1f);
        Input.EndTouch(1);
        PassFrames(3);
        Assert.Equal(1, tapped.Count);
    }

    /// <summary>Its sign stands above it, and both are small from a distance.</summary>
    [Theory]
    [InlineData(120, true)]
    [InlineData(300, false)]
    public void ATapBesideWhatHasThePromptUsesIt(float above, bool isUsed)
    {
        var lever = Block("Switch", new Vector3(0, 1.7f, 4), new Vector3(0.1f)).Add<InterrupteurController>();
        lever.Object.Tag = "Interrupteur";
        var tapped = lever.Object.Add<Tapped>();
        Pass(0.3f);
        Assert.True(lever.activationIcon);
        Input.BeginTouch(1, new Vector2(960, 540 + above));
        Pass(0.1f);
        Input.EndTouch(1);
        PassFrames(3);
        Assert.Equal(isUsed ? 1 : 0, tapped.Count);
    }
}

namespace Velorn.Game.Tests.Player;

public sealed class ControlTests : PlayerTest
{
    /// <summary>In the middle of a step or of a jump; he comes down all the same.</summary>
    [Theory]
    [InlineData(HeldBy.Scene, false)]
    [InlineData(HeldBy.Window, false)]
    [InlineData(HeldBy.Window, true)]
    public void WhoLosesControlStopsWalkingAndLands(HeldBy by, bool inTheAir)
    {
        Input.Press(Key.W);
        Pass(0.5f);
        if (inTheAir)
        {
            Input.Press(Key.Space);
            PassFrames(8);
            Assert.True(Player.Object.Position.Y > 1.2f);
        }
        Player.control.Take(by);
        PassFrames(2);
        var place = Player.Object.Position;
        Pass(1.5f);
        Assert.True(Vector3.Distance(place with { Y = 0 }, Player.Object.Position with { Y = 0 }) < 0.05f);
        Assert.Equal(1, Player.Object.Position.Y, 0.05f);

        Player.control.Give(by);
        Pass(0.5f);
        Assert.True(Vector3.Distance(place, Player.Object.Position) > 1);
    }

    [Fact]
    public void APauseThatEndsDoesNotEndWhatWentOnBehindIt()
    {
        Player.miniGame.Begin();
        Player.SetPause(true);
        Player.SetPause(false);
        Assert.Equal((true, false, false), (Player.control.IsInMiniGame, Player.control.MayMove, Player.control.MayAct));
        Player.miniGame.End();
        Assert.True(Player.CanControlCharacter());
    }
}

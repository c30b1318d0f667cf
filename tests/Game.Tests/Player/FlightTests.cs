namespace Velorn.Game.Tests.Player;

/// <summary>What helps whoever flies: wind, edges that let him up, and a mark where he will land.</summary>
public sealed class FlightTests : PlayerTest
{
    public FlightTests() => Player.ActivateJetPack(false, false);

    [Fact]
    public void WindCarriesWhoFliesAndNotWhoStands()
    {
        var wind = new SceneObject("Wind") { Position = new(0, 2, 0) };
        wind.Add<BoxCollider>(air => (air.Size, air.IsTrigger) = (new(60, 12, 60), true));
        wind.Add<Wind>(air => air.speed = new(0, 0, 4));
        Pass(1);
        Assert.Equal(0, Player.Object.Position.Z, 0.01f);
        Input.Press(Key.Space);
        Pass(1.5f);
        Assert.Equal(4, Player.character.Velocity.Z, 0.1f);
        Input.Release(Key.Space);
        PassUntil(Player.GetGroundedValues);
        Pass(0.3f);
        Assert.Equal(0, Player.character.Velocity.Z, 0.01f);
    }

    /// <summary>Who nearly makes it gets up; who is far too low does not.</summary>
    [Theory]
    [InlineData(0.6f, true)]
    [InlineData(1.2f, false)]
    public void AnEdgeNearTheFeetLetsHimUp(float above, bool getsUp)
    {
        var top = 6f;
        Block("Roof", new(0, top / 2, 4), new(6, top, 4));
        Player.Object.Position = new(0, top - above + 1, 1.5f);
        Player.landing.LeaveNow();
        Player.jetpack.StartSoon();
        PassFrames(1);
        Player.jetpack.Stop();
        Player.jetpack.LoseLift();
        Input.Press(Key.W);
        Pass(0.6f);
        Assert.Equal(getsUp, Player.Object.Position.Y > top + 0.9f);
    }

    /// <summary>Also when something else needs the bar in the very moment in which the tank is full.</summary>
    [Fact]
    public void TheFuelGoesAfterTheLanding()
    {
        Input.Press(Key.Space);
        Pass(1.5f);
        Input.Release(Key.Space);
        Assert.True(Controls.Hud.fuelBarDisplayed);
        PassUntil(Player.GetGroundedValues);
        Controls.Hud.ShowStats(0, 6, false);
        Pass(9);
        Assert.False(Controls.Hud.fuelBarDisplayed);
    }

    [Fact]
    public void TheRingShowsWhereHeComesDown()
    {
        var marks = new SceneObject("Marks");
        var (shadow, ring) = (new SceneObject("Shadow", marks), new SceneObject("Ring", marks));
        marks.Add<LandingMark>(made => (made.shadow, made.ring) = (shadow, ring));
        Pass(0.2f);
        Assert.Equal(0, ring.LocalScale.X);
        Input.Press(Key.W);
        Input.Press(Key.Space);
        Pass(1.6f);
        Input.Release(Key.Space);
        // The lift fades first.
        PassUntil(() => Player.character.Velocity.Y < -1);
        var told = ring.Position;
        Assert.True(told.Z > shadow.Position.Z + 1);
        PassUntil(Player.GetGroundedValues);
        Assert.Equal(told.Z, Player.Object.Position.Z, 1.2f);
    }
}

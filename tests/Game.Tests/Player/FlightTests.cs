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

    /// <summary>He has landed with an empty tank and never let the key go.</summary>
    [Fact]
    public void TheHeldKeySavesWhoWalksOverAnEdge()
    {
        Floor.SetActive(false);
        Block("Roof", new(0, -0.5f, 0), new(10, 1, 20));
        Player.jetpack.Tank.Remaining = 0.8f;
        Input.Press(Key.Space);
        Pass(4);
        Assert.True(Player.landing.IsDone && !Player.jetpack.IsFlying);
        Input.Press(Key.W);
        PassUntil(() => Player.Object.Position.Z > 14);
        Assert.True(Player.jetpack.IsThrusting && Player.Object.Position.Y > 0);
    }

    /// <summary>Who nearly makes it gets up; who is far too low does not.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(1.4f, false)]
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

    /// <summary>In a full fall, at every frame rate.</summary>
    [Theory]
    [InlineData(60)]
    [InlineData(12)]
    public void WhoFallsPastAnEdgeGetsOntoIt(int frames)
    {
        const float Top = 16;
        Block("Roof", new(0, Top / 2, 8), new(6, Top, 8));
        for (var above = 0.1f; above < 1; above += 0.2f)
        {
            FallTowards(new(0, Top - above, 3.6f), 0.18f);
            for (var i = 0; i < frames * 0.7f; i++)
                World.Advance(1f / frames);
            Input.Release(Key.W);
            Assert.Equal(Top + 1, Player.Object.Position.Y, 0.1f);
        }
    }

    /// <summary>Over an abyss he gets further. Above a roof he stops as soon as after a jump, however high he flies, and comes down on it.</summary>
    [Theory]
    [InlineData(30, 3.5f)]
    [InlineData(16, 7)]
    [InlineData(2, 7)]
    public void WhoLetsGoGlidesOnUntilThereIsAFloorBelow(float height, float braking)
    {
        const float Time = 0.1f;
        FallTowards(new(0, height, 0), 0);
        var speed = Player.character.Velocity.Z;
        Input.Release(Key.W);
        Pass(Time);
        Assert.Equal(braking * Time, speed - Player.character.Velocity.Z, 0.1f);
    }

    /// <summary>He falls with the keys held, and would be there after so many seconds.</summary>
    private void FallTowards(Vector3 feet, float seconds)
    {
        Player.Object.Position = new(0, 40, -40);
        Player.landing.LeaveNow();
        Input.Press(Key.W);
        Player.jetpack.StartSoon();
        Pass(1.5f);
        Player.jetpack.Stop();
        Player.jetpack.LoseLift();
        PassFrames(1);
        Player.Object.Position = feet + new Vector3(0, 1, 0) - Player.character.Velocity * seconds;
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

    /// <summary>
    /// Where there is nothing below, it is told early that he gets to the next roof. It holds whether he keeps his way or lets go
    /// of all keys in that moment; as long as that makes the difference, nothing is told.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheRingTellsWhetherHeArrives(bool keepsWay)
    {
        const float Top = 16;
        Block("Roof", new(0, Top / 2, 8), new(6, Top, 8));
        Floor.SetActive(false);
        var marks = new SceneObject("Marks");
        var ring = new SceneObject("Ring", marks);
        marks.Add<LandingMark>(made => (made.shadow, made.ring) = (new SceneObject("Shadow", marks), ring));
        var told = new HashSet<bool>();
        for (var z = 0f; z < 9; z += 0.5f)
        {
            FallTowards(new(0, Top, z), 0.6f);
            Pass(0.2f);
            var lands = ring.LocalScale.X > 0.9f;
            if (keepsWay && lands)
                Assert.Equal(z, ring.Position.Z, 0.7f);
            if (!keepsWay)
                Input.Release(Key.W);
            Pass(1);
            Input.Release(Key.W);
            Assert.False(lands && Player.Object.Position.Y < Top, $"Not there at {z} m");
            told.Add(lands);
        }
        Assert.Equal(2, told.Count);
    }
}

namespace Velorn.Tests;

/// <summary>The box that flees, and the floor that falls.</summary>
public sealed class LastCorridorTests : YardTest
{
    [Fact]
    public void TheBoxKeepsAwayWhileItIsWatchedAndIsCaughtFromBehind()
    {
        var bay = World.Find("Yard/PandoraBay")!;
        var box = bay.FindChild("PandorasBox")!;
        var flight = box.Get<AvoidPlayer>()!;
        Player.Object.Position = bay.Position + new Vector3(-3, 1.02f, 5);
        flight.OnSeen(false);
        Pass(1);
        Assert.Equal(bay.Position.X, box.Position.X, 0.01f);

        flight.OnSeen(true);
        Pass(1);
        Assert.Equal(5, box.Position.X - Player.Object.Position.X, 0.1f);
        // The wall corners it, and who is near enough has caught up.
        Player.Object.Position += new Vector3(2, 0, 0);
        Pass(1);
        Assert.InRange(box.Position.X, bay.Position.X + 3, bay.Position.X + 4);
        Assert.Equal(5, box.Position.Z - bay.Position.Z, 0.05f);

        flight.OnSeen(false);
        box.WorldAngles = new Vector3(0, 270, 0);
        Use(box, 0.5f);
        Assert.Equal((true, true, false), (Player.belongings.HoldsCube, Player.belongings.HasPandoraBox, flight.m_avoidPlayer));
    }

    [Fact]
    public void TheBoxWaitsForWhoBacksPastItAndTurnsRound()
    {
        var bay = World.Find("Yard/PandoraBay")!;
        var box = bay.FindChild("PandorasBox")!;
        var flight = box.Get<AvoidPlayer>()!;
        flight.OnSeen(false);
        Player.Object.Position = bay.Position + new Vector3(2, 1.02f, 5);
        Pass(0.1f);
        Player.Object.Position += new Vector3(1.5f, 0, 0);
        flight.OnSeen(true);
        Pass(2.8f);
        Assert.Equal(bay.Position.X, box.Position.X, 0.01f);
        Pass(1);
        Assert.True(box.Position.X < bay.Position.X - 1);
    }

    /// <summary>She says how it always runs from her, and that would be wrong while it waits.</summary>
    [Fact]
    public void TheBoxIsOnlyCalledFasterWhileItRuns()
    {
        var bay = World.Find("Yard/PandoraBay")!;
        var flight = bay.FindChild("PandorasBox")!.Get<AvoidPlayer>()!;
        Player.Object.Position = bay.Position + new Vector3(-3, 1.02f, 5);
        flight.OnSeen(true);
        Pass(1);
        flight.OnSeen(false);
        Player.place.TurnTo(Player.Object.Position - Vector3.UnitX);
        for (var i = 0; i < 120; i++)
        {
            Pass(0.1f);
            Assert.NotEqual("PandoraBoxHint1", Controls.Hud.dialogController!.Clip?.Name);
        }
        Player.Object.Position -= 2 * Vector3.UnitX;
        Player.place.TurnTo(Player.Object.Position + Vector3.UnitX);
        flight.OnSeen(true);
        PassUntil(() => Controls.Hud.dialogController!.Clip?.Name == "PandoraBoxHint1", 15);
    }

    /// <summary>Who has turned round and been offered it has found out what the hints are about.</summary>
    [Fact]
    public void NothingIsHintedOnceTheBoxIsOffered()
    {
        var bay = World.Find("Yard/PandoraBay")!;
        var flight = bay.FindChild("PandorasBox")!.Get<AvoidPlayer>()!;
        Player.Object.Position = bay.Position + new Vector3(-3, 1.02f, 5);
        flight.OnSeen(true);
        Pass(1);
        flight.blocScriptToUse!.canBeUsed = true;
        flight.blocScriptToUse.ShowActivationIcon();
        for (var i = 0; i < 90; i++)
        {
            Pass(1);
            Assert.False(Controls.Hud.dialogController!.Clip?.Name.Contains("Hint") ?? false);
        }
    }

    [Fact]
    public void WhoBacksOnTakesTheBoxAlong()
    {
        var bay = World.Find("Yard/PandoraBay")!;
        var box = bay.FindChild("PandorasBox")!;
        box.Get<AvoidPlayer>()!.OnSeen(false);
        Player.Object.Position = bay.Position + new Vector3(-2, 1.02f, 5);
        Player.place.TurnTo(Player.Object.Position - Vector3.UnitX);
        for (var i = 0; i < 10; i++)
        {
            Player.Object.Position += new Vector3(0.3f, 0, 0);
            Pass(0.1f);
        }
        Assert.Equal(Player.Object.Position.X + 2.1f, box.Position.X, 0.1f);
    }

    /// <summary>Who turns round to it looks over it, or at his feet.</summary>
    [Theory]
    [InlineData(-25)]
    [InlineData(0)]
    [InlineData(15)]
    [InlineData(25)]
    public void TheWaitingBoxIsOfferedWithoutExactAim(float below)
    {
        var bay = World.Find("Yard/PandoraBay")!;
        var box = bay.FindChild("PandorasBox")!;
        box.Get<AvoidPlayer>()!.OnSeen(false);
        Player.Object.Position = bay.Position + new Vector3(-2.1f, 1.02f, 5);
        Player.place.TurnTo(Player.Object.Position - Vector3.UnitX);
        Pass(0.5f);
        var eye = Player.view.Head.Position;
        var way = Angles.ToEuler(Angles.Look(box.Position - eye));
        Player.place.LookOnFrom(eye, Angles.FromEuler(way.X + below, way.Y, 0));
        Pass(0.3f);
        Assert.Equal(box, ActivableController.activeCube?.Object);
    }

    [Fact]
    public void TheBoxComesBackFromWhereNobodyCanFollow()
    {
        var bay = World.Find("Yard/PandoraBay")!;
        var box = bay.FindChild("PandorasBox")!;
        var flight = box.Get<AvoidPlayer>()!;
        Player.Object.Position = bay.Position + new Vector3(-3, 1.02f, 5);
        flight.OnSeen(true);
        Pass(1);
        Assert.Equal(5, box.Position.X - Player.Object.Position.X, 0.1f);
        flight.OnSeen(false);
        Player.place.TurnTo(Player.Object.Position - Vector3.UnitX);
        Pass(4);
        Assert.InRange(box.Position.X - Player.Object.Position.X, 1.3f, flight.m_distanceOK);
    }

    [Fact]
    public void TheFloorFallsTileByTileFromBehind()
    {
        var bay = World.Find("Yard/FallingBay")!;
        var tiles = bay.FindChild("Falling floor")!.Get<FallingTilesController>()!.m_animationsToPlay;
        Use(bay.FindChild("Pedestal")!, 0);
        for (var fallen = 1; fallen <= tiles.Length; fallen++)
        {
            Pass(fallen == 1 ? 0.5f : 1);
            Assert.Equal(fallen, tiles.Count(tile => tile.Object.LocalPosition.Y < 0));
            Assert.True(tiles[fallen - 1].Object.Active, "It is gone before it has given a warning");
            // Two more are cracked already, for who stands there and listens.
            Assert.Equal(Math.Min(fallen + 2, tiles.Length), tiles.Count(tile => tile.Object.FindChild("Warning")!.Active));
        }
        Pass(3);
        Assert.All(tiles, tile => Assert.False(tile.Object.Active));
    }
}

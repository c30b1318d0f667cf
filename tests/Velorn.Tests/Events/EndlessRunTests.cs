namespace Velorn.Tests;

/// <summary>The corridor without an end, run with keys and a mouse.</summary>
public sealed class EndlessRunTests : EventTest
{
    [Fact]
    public void OneRunsForTenMinutesAndAlwaysFindsAFloor()
    {
        World.Scenes.Load(GameScene.Endless);
        PassUntil(() => World.First<EndlessManager>()?.allCurrentParts.Count > 0 && Player?.CanControlCharacter() == true, 20);
        Pass(1);
        var way = World.First<EndlessManager>()!;
        var runner = Player;
        var most = 0;
        PlayFor(minutes: 10, () => true, () =>
        {
            Run(way);
            most = Math.Max(most, way.allCurrentParts.Count);
            Assert.True(runner == Player && Player!.IsAlive(), $"He falls in {way.currentPlayerPart?.Object.Name}, after {way.roomsPassed} rooms, set {way.roomSetsSpawned}");
            // The stretches from corner to corner grow longer.
        }, mayGrow: 1.5f);
        Report($"{way.roomsPassed} rooms, {way.totalLengthPassed} m, {way.roomSetsSpawned} sets, at most {most} rooms at once");
        Assert.True(way.roomsPassed > 30);
        Assert.InRange(most, 1, 2 * way.currentSetLength + 2);
        // Nobody looks back into nothing.
        Assert.True(way.allCurrentParts[0].gate!.Active);
        World.Input.Feed.Release(Key.W);
        World.Input.Feed.Release(Key.Space);
        var oldest = way.allCurrentParts[0].Object;
        Player!.Object.Position = oldest.ToWorld(new Vector3(0, 1.1f, 3.5f));
        Robot.LookAt(oldest.ToWorld(new Vector3(0, 2, 0)));
        Assert.True(World.Physics.RayCast(Player.gameCamera.Position, Player.gameCamera.Forward, 5, out var gate, GameLayers.Ground, hitTriggers: false));
        Assert.True(gate.Object.IsWithin(way.allCurrentParts[0].gate!));
        Robot.Pass(1);
        Robot.Press(Key.F12);
        Pass(0.5f);
        Assert.Equal((2, 0, 1), (way.allCurrentParts.Count, way.roomsPassed, way.roomSetsSpawned));
        LeaveAndFindTheStoryAsItWas();
    }

    private void Run(EndlessManager way)
    {
        var feed = World.Input.Feed;
        var here = Player!.Object.Position;
        // Before the first room lies the one where he woke.
        var room = (way.currentPlayerPart ?? way.allCurrentParts[0]).Object;
        var place = room.ToLocal(here);
        var isCorner = way.currentPlayerPart?.type == EndlessPart.Type.TURN_RIGHT;
        var aim = isCorner
            ? place.Z < 7.4f ? new Vector3(0, 0, 8) : new Vector3(place.X + 2, 0, 8)
            : new Vector3(way.currentPlayerPart?.variant == EndlessPart.Variant.V4 && place.Z < 8 ? 1 : 0, 0, place.Z + 3);
        Robot.TurnTowards(room.DirectionToWorld(aim - place with { Y = 0 }));
        feed.Press(Key.W);
        var ahead = here + Player.Object.Forward * 0.55f;
        if (Player.character.Grounded && !World.Physics.RayCast(ahead, -Vector3.UnitY, 2, out _, Layers.All, hitTriggers: false))
            feed.Press(Key.Space);
        else
            feed.Release(Key.Space);
        Robot.Step();
    }
}

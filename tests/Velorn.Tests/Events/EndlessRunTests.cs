/*
 * Runs the endless corridor with simulated keys and checks distances, rooms, deaths and the saved
 * best. Most of the tests wait until the manager has rooms and the player can be controlled, then
 * let him run, or append a chosen room with SpawnNextRoom and set him into it. The ten-minute test
 * calls Run again and again; it reads the dangers ahead from Dangers, steers, jumps if needed and
 * advances the robot by one step. A restart replaces the player and the manager's state, so
 * references taken before it describe the old run.
 */
using Velorn.Game.Services.Local;
using Velorn.Scenes.Endless;

namespace Velorn.Tests;

/// <summary>The corridor without an end, run with keys and a mouse.</summary>
public sealed class EndlessRunTests : EventTest
{
    [Fact]
    public void OneRunsForTenMinutesAndAlwaysFindsAFloor()
    {
        World.Scenes.Load(GameScene.Endless);
        // While the manager or the player is still missing, the comparisons with null give false,
        // so this goes on waiting instead of throwing.
        PassUntil(() => World.First<EndlessManager>()?.allCurrentParts.Count > 0 && Player?.CanControlCharacter() == true, 20);
        Pass(1);
        var way = World.First<EndlessManager>()!;
        var runner = Player;
        var most = 0;
        var health = 100f;
        var hurt = new List<string>();
        PlayFor(minutes: 10, () => true, () =>
        {
            Run(way);
            most = Math.Max(most, way.allCurrentParts.Count);
            // Compares the health with that of the step before and notes the room and the place in
            // it, so that a death can be traced to the spots that hurt him on the way.
            if (way.currentPlayerPart is { } part && Player!.health.Points < health)
                hurt.Add($"{part.Object.Name} {part.Object.ToLocal(Player.Object.Position)}");
            health = Player!.health.Points;
            Assert.True(runner == Player && Player!.health.IsAlive, $"He falls in {way.currentPlayerPart?.Object.Name}, after {way.roomsPassed} rooms, set {way.roomSetsSpawned}, hurt in {string.Join(", ", hurt)}");
            // The stretches from corner to corner grow longer.
        }, mayGrow: 1.5f);
        Report($"{way.roomsPassed} rooms, {way.totalLengthPassed} m, {way.roomSetsSpawned} sets, at most {most} rooms at once, {way.distance} m, hurt in {string.Join(", ", hurt)}");
        Assert.True(way.roomsPassed > 30);
        // Old rooms must be taken away as new ones come: with a set length of 5, at most 12 may
        // have stood at once.
        Assert.InRange(most, 1, 2 * way.currentSetLength + 2);
        // Nobody looks back into nothing.
        Assert.True(way.allCurrentParts[0].gate!.Active);
        World.Input.Feed.Release(Key.W);
        World.Input.Feed.Release(Key.Space);
        var oldest = way.allCurrentParts[0].Object;
        // Set back into the oldest room, near the gate that closes it behind him. The keys are
        // released first, or he would run on.
        Player!.Object.Position = oldest.ToWorld(new Vector3(0, 1.1f, 1.8f));
        // Not from his eyes: he may slide on for a moment.
        Assert.True(World.Physics.RayCast(oldest.ToWorld(new Vector3(0, 1.7f, 1.8f)), -oldest.Forward, 5, out var gate, GameLayers.Ground, hitTriggers: false));
        Assert.True(gate.Object.IsWithin(way.allCurrentParts[0].gate!));
        Robot.Pass(1);
        Robot.Press(Key.F12);
        Pass(0.5f);
        // F12 has begun the run anew: two rooms, none passed, and the first set.
        Assert.Equal((2, 0, 1), (way.allCurrentParts.Count, way.roomsPassed, way.roomSetsSpawned));
        LeaveAndFindTheStoryAsItWas();
    }

    [Fact]
    public void WhoFallsReadsHowFarHeCameAndMeetsThePlaceAgain()
    {
        World.Scenes.Load(GameScene.Endless);
        PassUntil(() => World.First<EndlessManager>()?.allCurrentParts.Count > 0 && Player?.CanControlCharacter() == true, 20);
        var fallen = Player!;
        // He runs straight on without ever jumping, so the first gap ends the run, somewhere
        // between 12 and 16 m.
        World.Input.Feed.Press(Key.W);
        PassUntil(() => !fallen.health.Lives, 10);
        World.Input.Feed.Release(Key.W);
        // Read before the restart, as the new round starts its own count. The text, the best and
        // the mark on the floor are all compared with this number.
        var distance = World.First<EndlessManager>()!.distance;
        Assert.InRange(distance, 12, 16);
        Pass(1);
        Assert.Matches($@"^{distance} m\n{Utils.GetLoc("EventWhy_Fall")}\n.*{Utils.GetLoc("EventNewBest")}", InGameUIManager.Instance.roundLabel.Text);
        Robot.Press(Key.Space);
        PassUntil(() => Player != fallen && World.First<EndlessManager>()?.allCurrentParts.Count > 0, 10);
        Pass(0.2f);
        var way = World.First<EndlessManager>()!;
        Assert.Equal(distance, way.best);
        // The mark of the best run stands in the first room at a Z equal to the distance in
        // metres, to within a centimetre.
        Assert.Equal(distance, way.allCurrentParts[0].Object.FindChild("Best run(Clone)")!.Position.Z, 0.01f);
        LeaveAndFindTheStoryAsItWas();
    }

    [Fact]
    public void WhoStraysIntoBeamsLivesAndReadsWhatBurntHimInTheEnd()
    {
        World.Scenes.Load(GameScene.Endless);
        PassUntil(() => World.First<EndlessManager>()?.allCurrentParts.Count > 0 && Player?.CanControlCharacter() == true, 20);
        Pass(1);
        var (way, runner) = (World.First<EndlessManager>()!, Player!);
        // A new room is added at the end of the list, so [^1] is the room asked for and the test
        // doesn't depend on what the run would have brought.
        way.SpawnNextRoom(EndlessPart.Type.LASERS, EndlessPart.Difficulty.EASY, EndlessPart.Variant.V2);
        runner.Object.Position = way.allCurrentParts[^1].Object.ToWorld(new Vector3(-1.9f, 1.1f, 3));
        World.Input.Feed.Press(Key.D);
        Pass(0.5f);
        World.Input.Feed.Release(Key.D);
        // Half a second of walking sideways through the beams must hurt him but not kill him.
        Assert.InRange(runner.health.Whole, 30, 90);
        runner.health.Points = 1;
        // Now he is put to 0.97 m left of the middle with a single point, so the next touch of a
        // beam is the one that kills him and has to be named in the text.
        runner.Object.Position = way.allCurrentParts[^1].Object.ToWorld(new Vector3(-0.97f, 1.1f, 3));
        PassUntil(() => !runner.health.Lives, 3);
        Pass(0.5f);
        Assert.Contains(Utils.GetLoc("EventWhy_Beam"), InGameUIManager.Instance.roundLabel.Text);
    }

    [Theory]
    [InlineData(EndlessPart.Type.JUMPS, EndlessPart.Difficulty.EASY)]
    [InlineData(EndlessPart.Type.JUMPS, EndlessPart.Difficulty.MEDIUM)]
    [InlineData(EndlessPart.Type.JUMPS_AND_LASERS, EndlessPart.Difficulty.HARD)]
    [InlineData(EndlessPart.Type.JUMPS_AND_SAWS, EndlessPart.Difficulty.HARD)]
    public void WhoFallsDoesNotSeeBelowTheGround(EndlessPart.Type type, EndlessPart.Difficulty difficulty)
    {
        World.Scenes.Load(GameScene.Endless);
        PassUntil(() => World.First<EndlessManager>()?.allCurrentParts.Count > 0 && Player?.CanControlCharacter() == true, 20);
        Pass(1);
        var (way, runner) = (World.First<EndlessManager>()!, Player!);
        way.SpawnNextRoom(type, difficulty, EndlessPart.Variant.V1);
        var room = way.allCurrentParts[^1];
        // Without its tiles the room has no floor to catch him, so he falls wherever the gaps of
        // this type lie.
        foreach (var tile in room.tiles)
            tile.Object.SetActive(false);
        runner.Object.Position = room.Object.ToWorld(new Vector3(0, 1.1f, 6));
        // Looks twenty times at intervals of 0.1 s, two seconds of falling in all, because a
        // single look at the end would miss a moment below the ground.
        for (var i = 0; i < 20; i++)
        {
            Pass(0.1f);
            Assert.True(runner.view.Camera.Object.Position.Y > -Corridor.Depth);
        }
        Assert.False(runner.health.Lives);
    }

    /// <summary>He need not die for his best run to count.</summary>
    [Theory]
    [InlineData("new round")]
    [InlineData("menu")]
    [InlineData("exit")]
    public void ARunThatIsBrokenOffCountsToo(string end)
    {
        World.Scenes.Load(GameScene.Endless);
        PassUntil(() => World.First<EndlessManager>()?.allCurrentParts.Count > 0 && Player?.CanControlCharacter() == true, 20);
        var runner = Player!;
        Robot.WalkTo(0, 9);
        var distance = World.First<EndlessManager>()!.distance;
        Assert.True(distance > 5);
        // A new round is asked for in the pause menu and has to be confirmed. The best is then
        // read from the new manager, while the other two ways out leave none and are checked in
        // the saved scores.
        if (end == "new round")
        {
            Robot.Press(Key.Escape);
            PassUntil(() => Menu.IsInPauseMenu(), 5);
            Robot.Pass(1);
            Menu.RestartCurrentLevelRequest();
            Robot.Pass(1);
            Menu.questions.Agree();
            PassUntil(() => Player != runner && World.First<EndlessManager>()?.best > 0, 20);
            Assert.Equal(distance, World.First<EndlessManager>()!.best);
            return;
        }
        if (end == "menu")
            LeaveAndFindTheStoryAsItWas();
        else
            World.TellQuit();
        var best = 0L;
        // The score arrives through the callback, so a moment must pass before it is compared. A
        // fresh service is used, which has to find the score where the game stored it.
        new LocalGamesService().LoadScores(Leaderboards.Endless, ScoreSpan.AllTime, 1, page => best = page.Scores[0].Value);
        Pass(0.1f);
        Assert.Equal(distance, best);
    }

    /// <summary>
    /// Plays one step of the run: finds the room and the dangers ahead, turns him towards an aim,
    /// decides on a jump and lets the robot step. W stays pressed between calls, so the caller
    /// releases it at the end.
    /// </summary>
    private void Run(EndlessManager way)
    {
        var feed = World.Input.Feed;
        var here = Player!.Object.Position;
        // Before the first room lies the one where he woke.
        var part = way.currentPlayerPart ?? way.allCurrentParts[0];
        var room = part.Object;
        var place = room.ToLocal(here);
        // Keeps what is up to 0.6 m behind him, as he may still be beside it, and sorts by
        // distance along the room so that the first match is the nearest.
        var dangers = Dangers(way, room).Where(one => one.Place.Z > place.Z - 0.6f).OrderBy(one => one.Place.Z).ToArray();
        // In a corner he goes to the middle at Z 8 and, from 7.4 on, sidewards to the side where
        // it opens. Elsewhere the aim lies 2 m ahead, so he drifts gently to the side he wants.
        var aim = part.IsCorner
            ? place.Z < 7.4f ? new Vector3(0, 0, 8) : new Vector3(place.X + 2 * part.Side, 0, 8)
            : new Vector3(Side(), 0, place.Z + 2);
        Robot.TurnTowards(room.DirectionToWorld(aim - place with { Y = 0 }));
        feed.Press(Key.W);
        // Not at a mere crack between two tiles.
        var mustJump = !HasFloor(0.55f) && !HasFloor(0.45f)
            || dangers.Any(one => one.Low && one.Place.Z - place.Z is > 0.4f and < 1.5f);
        if (Player.character.Grounded && mustJump)
            feed.Press(Key.Space);
        else
            feed.Release(Key.Space);
        Robot.Step();

        bool HasFloor(float ahead) => World.Physics.RayCast(here + Player!.Object.Forward * ahead, -Vector3.UnitY, 2, out _, Layers.All, hitTriggers: false);

        float Side()
        {
            if (part is { difficulty: EndlessPart.Difficulty.EASY, type: EndlessPart.Type.JUMPS, variant: EndlessPart.Variant.V4 } && place.Z < 8)
                return 1;
            var next = dangers.FirstOrDefault(one => !one.Low);
            // With nothing found, the default entry has a zero place and he keeps to the middle,
            // as he does when the danger is over 7 m away. Otherwise he takes the other side: a
            // saw at X 0.8 sends him to -1.2.
            return next.Place == default || next.Place.Z - place.Z > 7 ? 0 : -1.2f * MathF.Sign(next.Place.X);
        }
    }

    /// <summary>Beams to jump over, and what closes one side, in the room's axes.</summary>
    private static IEnumerable<(Vector3 Place, bool Low)> Dangers(EndlessManager way, SceneObject room) =>
        way.allCurrentParts.SelectMany(part => part.Object.GetAllInChildren<Laser_H_Controller>().Select(beam => beam.Object)
                .Concat(part.Object.GetAllInChildren<ScieScript>().Select(saw => saw.Object)))
            .Select(thing => (Place: room.ToLocal(thing.Position), Low: thing.Tag == "Laser" && MathF.Abs(thing.Forward.Y) < 0.5f))
            .Where(one => MathF.Abs(one.Place.X) < 2.2f);
}

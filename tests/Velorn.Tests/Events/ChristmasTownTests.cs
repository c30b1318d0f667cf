/*
 * Measures the level itself, without anybody walking through it. TownSurvey gives the places that
 * can be reached on foot and the metres between them, and BellRound gives the bells of a colour, a
 * stand for each and the order of a round. The tests compare these with the light's guidance and
 * with the fires' boxes. Limits are mostly shares of all places, so a few odd corners are allowed.
 * The level must be loaded and run for a second before the survey is made.
 */
using Velorn.Game.Tests;

namespace Velorn.Tests;

/// <summary>The snowed-in town, measured: whoever knows nothing of it can win, and nobody wins from where he stands.</summary>
public sealed class ChristmasTownTests : GameTest
{
    private const int SeenAtMost = 2;

    [Theory]
    [InlineData(XmasManager.BellType.GREEN)]
    [InlineData(XmasManager.BellType.RED)]
    public void EachBellIsReachedOnFootAndARoundIsALongWay(XmasManager.BellType colour)
    {
        GameContent.AddTo(World);
        World.Scenes.Load(GameScene.Christmas);
        Pass(1);
        var feet = Controls.Instance!.Object.Position - new Vector3(0, PlayerTemplate.Height / 2, 0);
        var town = new TownSurvey(World.Physics, feet);
        var round = new BellRound(World, town, colour, feet);
        Assert.Equal(12, round.Bells.Length);
        Assert.Equal(XmasManager.Instance!.bellWinGoal, round.Order.Count);
        Assert.True(round.Metres > 180, $"Ten bells are only {round.Metres:F0} m");
        // From nearly everywhere one sees no more than the next one or two.
        var seen = new int[town.Places.Count];
        // Adds one to a place for each bell visible from it within 100 m. Places with three or
        // more must stay below 4 % of all.
        foreach (var place in round.Bells.SelectMany(bell => town.Seeing(bell.Object, 100)))
            seen[place]++;
        Assert.True(seen.Count(count => count > SeenAtMost) < 0.04f * seen.Length, $"From {town.Places[seen.Index().MaxBy(one => one.Item).Index]} one sees {seen.Max()} bells");
    }

    /// <summary>From everywhere: the next bell is a near one, and whoever goes to the light comes nearer to it.</summary>
    [Fact]
    public void TheLightLeadsRoundTheWallsToANearBell()
    {
        GameContent.AddTo(World);
        World.Scenes.Load(GameScene.Christmas);
        Pass(1);
        var feet = Controls.Instance!.Object.Position - new Vector3(0, PlayerTemplate.Height / 2, 0);
        var town = new TownSurvey(World.Physics, feet);
        var round = new BellRound(World, town, XmasManager.BellType.GREEN, feet);
        // For each bell, the metres on foot from its stand to every place, in the order of
        // town.Places. The index i below therefore fits both.
        var metres = round.Bells.Index().ToDictionary(bell => bell.Item, bell => town.MetresFrom(round.Stands[bell.Index]));
        var (manager, lane) = (XmasManager.Instance!, XmasManager.Instance!.lane!);
        var (far, astray, hidden) = (new List<Vector3>(), new List<Vector3>(), new List<Vector3>());
        foreach (var (i, place) in town.Places.Index())
        {
            var here = place + Vector3.UnitY;
            var next = lane.Nearest(here, round.Bells)!;
            var left = metres[next][i];
            // The lane may choose a bell that isn't the very nearest, but not one more than 10 m
            // farther on foot: 22 m against 14 passes, 25 against 14 counts as far.
            if (left > metres.Values.Min(from => from[i]) + 10)
                far.Add(place);
            // The place is raised by 1 m and then by 0.6, so the look starts 1.6 m above the
            // ground.
            bool IsInSight(Vector3 stop) => manager.IsInSight(here + new Vector3(0, 0.6f, 0), stop);
            var light = lane.Towards(here, next.Object.Position, IsInSight);
            if (!IsInSight(light))
                hidden.Add(place);
            var aim = light - Vector3.UnitY;
            // Going to the light must not leave a longer way to the bell than before. Within 8 m
            // this isn't judged.
            if (left > 8 && metres[next][town.Nearest(aim)] > left)
                astray.Add(place);
        }
        Assert.True(far.Count < 0.05f * town.Places.Count, $"{far.Count} of {town.Places.Count} places are led far: {string.Join(" ", far.Where((_, i) => i % 20 == 0))}");
        Assert.True(astray.Count < 0.05f * town.Places.Count, $"{astray.Count} of {town.Places.Count} places are led astray: {string.Join(" ", astray.Where((_, i) => i % 20 == 0))}");
        Assert.True(hidden.Count < 0.05f * town.Places.Count, $"From {hidden.Count} of {town.Places.Count} places one doesn't see the light: {string.Join(" ", hidden.Where((_, i) => i % 20 == 0))}");
    }

    [Fact]
    public void NobodyIsWarmedThroughAWall()
    {
        GameContent.AddTo(World);
        World.Scenes.Load(GameScene.Christmas);
        Pass(1);
        var town = new TownSurvey(World.Physics, Controls.Instance!.Object.Position - new Vector3(0, PlayerTemplate.Height / 2, 0));
        foreach (var fire in World.All<HealArea>())
        {
            var air = fire.Get<BoxCollider>()!;
            var metres = town.MetresFrom(town.Nearest(fire.Object.Position - Vector3.UnitY));
            var warm = town.Places.Index().Where(place =>
            {
                // Taking off the radius lets a body count as warm when just its edge is inside: a
                // box 6 wide with a radius of 0.5 reaches 3.5 from its centre. Height gets no such
                // margin.
                var off = Vector3.Abs(fire.Object.ToLocal(place.Item + Vector3.UnitY) - air.Centre) - new Vector3(PlayerTemplate.Radius, 0, PlayerTemplate.Radius);
                return off.X < air.Size.X / 2 && off.Y < air.Size.Y / 2 && off.Z < air.Size.Z / 2;
            }).ToArray();
            // Assert.All passes on an empty list, so a fire that reaches no place has to be caught
            // here.
            Assert.NotEmpty(warm);
            // Near in a straight line but 10 m or more on foot means that a wall stands between.
            Assert.All(warm, place => Assert.True(metres[place.Index] < 10, $"The fire at {fire.Object.Position} warms {place.Item}"));
        }
    }
}

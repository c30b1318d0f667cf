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
        foreach (var place in round.Bells.SelectMany(bell => town.Seeing(bell.Object, 100)))
            seen[place]++;
        Assert.True(seen.Count(count => count > SeenAtMost) < 0.04f * seen.Length, $"From {town.Places[seen.Index().MaxBy(one => one.Item).Index]} one sees {seen.Max()} bells");
    }
}

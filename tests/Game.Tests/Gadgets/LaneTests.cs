/*
 * Checks the way along a lane whose points enter a side yard and return by the same corner.
 * Towards gives the next point to walk to, and Metres the length of the way between two places. No
 * world is needed, as a lane is plain geometry.
 */
namespace Velorn.Game.Tests.Gadgets;

public sealed class LaneTests
{
    /// <summary>Along a street, into a yard and out of it again, and on.</summary>
    private static readonly Lane lane = new(new(0, 0, 0), new(10, 0, 0), new(10, 0, 6), new(10, 0, 0), new(20, 0, 0), new(20, 0, 10));

    [Theory]
    [InlineData(1, 0, 10, 0)]
    [InlineData(9, 0, 20, 0)]
    [InlineData(11, 0, 0, 0)]
    [InlineData(10, 5, 10, 0)]
    public void NobodyIsLedIntoAYardOnlyToComeOutAgain(float x, float z, float toX, float toZ)
    {
        // Only the row that starts at x = 11 walks back, so it gets the lane's start as its goal.
        // The others head for the far end.
        var goal = toX < x && z == 0 ? new Vector3(0, 0, 0) : new Vector3(20, 0, 9);
        Assert.Equal(new Vector3(toX, 0, toZ), lane.Towards(new Vector3(x, 0, z), goal, _ => true));
    }

    [Fact]
    public void AYardOnTheWayMakesItNoLonger()
    {
        // 10 + 10 + 9 = 29. Going through the yard would add 6 m in and 6 m out, and give 41.
        Assert.Equal(29, lane.Metres(Vector3.Zero, new Vector3(20, 0, 9)), 0.01f);
        Assert.Equal(15, lane.Metres(Vector3.Zero, new Vector3(10, 0, 5)), 0.01f);
        Assert.Equal(10, lane.Metres(new Vector3(20, 0, 10), new Vector3(20, 0, 0)), 0.01f);
    }
}

/*
 * Walks a fixed route through the town and rings a bell at each stop that names one.
 * RingTenGreenBells goes through the route in order and hands each bell's place to Ring, which
 * finds the bell, looks at it and uses it. Stops without a bell only lead him round, so leaving
 * one out can break the path to the next.
 */
namespace Velorn.Tests;

/// <summary>Somebody who knows the snowed-in town, and the shortest way over ten green bells.</summary>
internal sealed class ChristmasPlayer(World world, Robot robot) : ChapterPlayer(world, robot)
{
    /// <summary>Where he walks, and the places at which he rings a bell.</summary>
    private static readonly (float X, float Z, Vector3? Bell)[] way =
    [
        (-3.4f, -16.3f, new(-4, 0, -15)), (3.5f, -16.9f, null), (7, -15, new(8, 0, -13)), (10.8f, -16.9f, null), (13.5f, -14, null), (16.5f, -8.6f, null),
        (15.6f, -6.5f, new(15, 0, -4)), (12.4f, 0.6f, null), (12, 7, null), (10.8f, 7, new(9, 3, 8)), (12.6f, 11, null), (14.2f, 14, new(16.4f, 3, 14)),
        (13.2f, 16.4f, null), (6, 15.4f, new(4, 6, 16.4f)), (7, 16.4f, null), (12.8f, 16.4f, null), (12, 11, null), (12, 1, null), (10.2f, -6.8f, null), (5.4f, -6.8f, null),
        (2, -5, new(2, 0, -3)), (-2.6f, 1.4f, null), (-7.6f, 1.2f, null), (-8, 7, null), (-3, 6.9f, new(-3, 3, 7.9f)), (-5.4f, 6.9f, null), (-8.4f, 7.2f, null), (-8.5f, 9.8f, null),
        (-6, 9.8f, null), (-6, 15.4f, null), (-8.4f, 15.4f, new(-10, 6, 16.4f)), (-6, 15.4f, null), (-6, 9.8f, null), (-8.6f, 12.9f, null), (-12, 13, null), (-13, 11, new(-13, 3, 9)),
    ];

    public void RingTenGreenBells()
    {
        foreach (var (x, z, bell) in way)
        {
            Robot.WalkTo(x, z);
            if (bell is { } place)
                Ring(place, XmasManager.BellType.GREEN);
        }
    }

    public void Ring(Vector3 place, XmasManager.BellType colour)
    {
        // A place is given at the bell's foot and the search is made 1.9 higher: (-4, 0, -15)
        // looks round (-4, 1.9, -15). The nearest bell of that colour wins, however far off.
        var bell = World.All<Bell>().Where(one => one.type == colour).MinBy(one => Vector3.Distance(one.Object.Position, place + new Vector3(0, 1.9f, 0)))!;
        Robot.LookAt(bell.Object.Position);
        Robot.Press(Key.E);
        // A bell that rings is gone at once, so one still active was out of reach or out of sight.
        Assert.False(bell.Object.ActiveInHierarchy, $"The bell at {bell.Object.Position} does not ring from {Player.Object.Position}");
    }
}

namespace Velorn.Tests;

/// <summary>Somebody who knows the snowed-in town, and takes the shortest way over ten bells of a colour.</summary>
internal sealed class ChristmasPlayer(World world, Robot robot) : ChapterPlayer(world, robot)
{
    /// <summary>Made while all bells hang: they are in one's way.</summary>
    private readonly TownSurvey town = new(world.Physics, Controls.Instance!.Object.Position - new Vector3(0, PlayerTemplate.Height / 2, 0));

    private Vector3 Feet => Player.Object.Position - new Vector3(0, PlayerTemplate.Height / 2, 0);

    public void RingTen(XmasManager.BellType colour)
    {
        var round = new BellRound(World, town, colour, Feet);
        var here = round.Start;
        foreach (var next in round.Order)
        {
            foreach (var corner in town.WayTo(here, round.Stands[next]))
                Robot.WalkTo(corner.X, corner.Z);
            here = round.Stands[next];
            Ring(round.Bells[next]);
        }
    }

    public void Ring(Bell bell)
    {
        Robot.LookAt(bell.Object.Position);
        Robot.Press(Key.E);
        Assert.False(bell.Object.ActiveInHierarchy, $"The bell at {bell.Object.Position} does not ring from {Player.Object.Position}");
    }

    public Bell Nearest(XmasManager.BellType colour) =>
        World.All<Bell>().Where(one => one.type == colour).MinBy(one => Vector3.Distance(one.Object.Position, Player.Object.Position))!;
}

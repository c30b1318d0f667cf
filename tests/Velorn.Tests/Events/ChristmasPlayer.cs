/*
 * Plays the snowed-in town through a robot that walks, looks, presses keys and clicks. RingTen
 * plans a whole round with BellRound and walks it leg by leg over the TownSurvey, while Ring,
 * Shoot and GoTowards are single actions for callers who choose their own bell or place. Ringing
 * and shooting assert that the bell is gone afterwards, so a failed attempt stops the test on the
 * spot. The survey starts from where the controls stand at construction, so the level must be
 * loaded by then.
 */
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
            // A leg is planned from the last stand to the next, not from the measured feet, so
            // small errors in walking don't add up.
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

    public bool MayShoot => Player.gunController is { } taser && !taser.CurrentClipIsEmpty();

    /// <summary>
    /// Something must be hit and it must belong to this very bell: a wall or another bell in front
    /// gives false.
    /// </summary>
    public bool Sees(Bell bell) =>
        World.Physics.LineCast(Player.view.Head.Position, bell.Object.Position, out var hit, GameLayers.Shot, hitTriggers: false) && hit.Object.GetInParents<Bell>() == bell;

    public void Shoot(Bell bell)
    {
        Robot.LookAt(bell.Object.Position);
        Robot.Pass(0.2f);
        World.Input.Feed.Press(MouseButton.Left);
        Robot.Pass(0.1f);
        World.Input.Feed.Release(MouseButton.Left);
        Robot.Pass(0.7f);
        Assert.False(bell.Object.ActiveInHierarchy, $"The bell at {bell.Object.Position} can't be shot from {Player.Object.Position}");
    }

    /// <summary>Some steps to a place that he sees, round what stands there. Returns the metres that there were to go.</summary>
    public float GoTowards(Vector3 place, float steps)
    {
        var (here, goal) = (town.Nearest(Feet), town.Nearest(place - Vector3.UnitY));
        var metres = town.MetresFrom(here)[goal];
        foreach (var corner in town.WayTo(here, goal))
        {
            var way = (corner - Feet) with { Y = 0 };
            // The share of this leg that the remaining steps allow: 3 m left on a 4 m leg give
            // 0.75, and on a 2 m leg 1, with 1 m over for the next corner. The 0.01 keeps a corner
            // right underfoot from dividing by zero.
            var part = MathF.Min(1, steps / MathF.Max(0.01f, way.Length()));
            steps -= way.Length();
            Robot.WalkTo(Feet.X + way.X * part, Feet.Z + way.Z * part);
            if (steps <= 0)
                break;
        }
        return metres;
    }

    public Bell Nearest(XmasManager.BellType colour) =>
        World.All<Bell>().Where(one => one.type == colour).MinBy(one => Vector3.Distance(one.Object.Position, Player.Object.Position))!;
}

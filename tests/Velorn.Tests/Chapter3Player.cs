namespace Velorn.Tests;

/// <summary>Somebody who knows chapter 3. What is to be done from each checkpoint to the next.</summary>
internal sealed class Chapter3Player(World world, Robot robot) : ChapterPlayer(world, robot)
{
    /// <summary>The checkpoints in their order.</summary>
    public static readonly (string Name, Action<Chapter3Player> Play)[] Way =
    [
        ("Start", run => run.HopOverTheRoofs()),
        ("Roofs2", run => run.SailFromTheHighRoof()),
        ("Vanes", run => run.FlyThroughTheCorner(0)),
        ("Vanes2", run => run.FlyThroughTheCorner(1)),
        ("Vanes3", run => run.FlyThroughTheCorner(2)),
        ("Sundial", run => run.LookFromWhereTheSunLooks()),
        ("Chimneys", run => run.FallDownTheChimney()),
        // ("Chimneys2", run => run.SailToTheHarbour()),
    ];

    private void HopOverTheRoofs()
    {
        Enter("Roofs");
        Walk(0, 6.5f);
        Hop(1, -1.5f, 22);
        Walk(-3, 28.5f);
        Hop(-7, 1, 43.5f);
        Walk(-5, 49.5f);
        Hop(-2, 7, 69);
    }

    private void SailFromTheHighRoof()
    {
        Enter("Roofs");
        Walk(3, 76.5f);
        Hop(12, 0, 101);
        Walk(18, 108.5f);
        Hop(28, 0, 123.5f);
        Enter("Vanes");
        Walk(0, 1);
    }

    /// <summary>Without waiting for the tank.</summary>
    private void Hop(float x, float y, float z) => Robot.FlyTo(Room.ToWorld(new(x, y, z)));

    /// <summary>The arms of light do not get there.</summary>
    private void FlyThroughTheCorner(int wheel)
    {
        const float Aside = 5.3f, High = 6.1f;
        Enter("Vanes");
        var (from, to) = (wheel * 14 + 2, wheel * 14 + 15);
        Walk(Aside, from);
        Robot.Pass(6);
        Robot.LookAt(Room.ToWorld(new(Aside, Place.Y + 0.6f, to)));
        var feed = World.Input.Feed;
        feed.Press(Key.Space);
        WaitFor(() => Place.Y > High);
        feed.Press(Key.W);
        while (Place.Z < wheel * 14 + 9.5f)
        {
            if (Place.Y < High)
                feed.Press(Key.Space);
            else
                feed.Release(Key.Space);
            Robot.Step();
        }
        feed.Release(Key.W);
        feed.Release(Key.Space);
        Hop(Aside - 1, 0, to);
        Assert.Equal(100, Player.currentHP);
        Walk(0, to + 1);
        if (wheel < 2)
            return;
        Walk(-3.6f, to + 1);
        Walk(-3.6f, to + 4.4f);
    }

    private void LookFromWhereTheSunLooks()
    {
        Enter("Sundial");
        Walk(-3.6f, 8);
        Fly(0, 8, 10.6f);
        foreach (var eye in (ReadOnlySpan<float>)[-8.6f, 0, 8.6f])
            Shoot(Nearest<InterrupteurController>(eye, 3.2f, 17.7f));
        Robot.Pass(3);
        Walk(-4, 13);
        Walk(0, 16);
        Walk(0, 20.2f);
    }

    private void FallDownTheChimney()
    {
        Enter("Chimneys");
        Walk(16, -23.4f);
        Hop(3, 0, -4);
        Walk(-6.4f, -3);
        Fly(-7.3f, 4, 4);
        Fly(-3, 8, 4);
        Fly(0.2f, 15.35f, 5.5f);
        var jet = Nearest<FlameTrapController>(0.2f, 8.6f, 8);
        WaitFor(() => jet.IsTempOn());
        WaitFor(() => !jet.IsTempOn());
        Robot.Face(Flat(Room.ToWorld(new(0.2f, 0, 8))));
        World.Input.Feed.Press(Key.W);
        WaitFor(() => Place.Z > 7.4f);
        World.Input.Feed.Release(Key.W);
        WaitFor(() => Place.Y < 1.2f);
        Assert.Equal(100, Player.currentHP);
        Robot.Pass(0.5f);
        Walk(-3.2f, 7.4f);
        Robot.Face(Flat(Room.ToWorld(new(-3.6f, 0, 9.4f))));
        World.Input.Feed.Press(Key.W);
        WaitFor(() => Place.Z > 40);
        World.Input.Feed.Release(Key.W);
        Robot.Pass(2);
        Enter("Chimneys/Last roof");
        Walk(0, -3.6f);
    }

    private void SailToTheHarbour()
    {
        Enter("Chimneys/Last roof");
        Walk(0, 7);
        Hop(0, 0, 24.5f);
    }

    private static Vector2 Flat(Vector3 place) => new(place.X, place.Z);
}

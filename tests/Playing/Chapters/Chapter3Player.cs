namespace Velorn.Tests;

/// <summary>Somebody who knows chapter 3. What is to be done from each checkpoint to the next.</summary>
internal sealed class Chapter3Player(World world, Robot robot) : ChapterPlayer(world, robot)
{
    /// <summary>The checkpoints in their order.</summary>
    public static readonly (string Name, Action<Chapter3Player> Play)[] Way =
    [
        ("Start", run => run.HopToTheSecondRoof()),
        ("SecondRoof", run => run.HopToTheThirdRoof()),
        ("Roofs1", run => run.RiseOverTheVent()),
        ("Roofs2", run => run.SailFromTheHighRoof()),
        ("Roofs3", run => run.SailToTheGallery()),
        ("Vanes", run => run.FlyThroughTheCorner(0)),
        ("Vanes2", run => run.FlyThroughTheCorner(1)),
        ("Vanes3", run => run.FlyThroughTheCorner(2)),
        ("Sundial", run => run.LookFromWhereTheSunLooks()),
        ("Chimneys", run => run.HopToTheHouse()),
        ("Forecourt", run => run.FallDownTheChimney()),
        ("Chimneys2", run => run.SailToTheHarbour()),
    ];

    private void HopToTheSecondRoof()
    {
        Enter("Roofs");
        Walk(3, 6.8f);
        Hop(9, -1.5f, 21);
    }

    private void HopToTheThirdRoof()
    {
        Enter("Roofs");
        Walk(7.6f, 28.8f);
        Hop(5, 1, 43);
    }

    private void RiseOverTheVent()
    {
        Enter("Roofs");
        Walk(6.6f, 49.6f);
        Hop(16.5f, 7, 68.5f);
    }

    /// <summary>Jumps towards the vent without ever using the jetpack, and lets the warm air do the rest.</summary>
    public void LetTheVentCarryHim()
    {
        Enter("Roofs");
        Walk(9, 50);
        Robot.Face(Flat(Room.ToWorld(new(11.8f, 0, 58))));
        Robot.Grip.Hold(Robot.Actions.MoveForwards, true);
        Robot.Pass(0.1f);
        Robot.Press(Robot.Actions.Jump);
        WaitFor(() => Place.Z > 57);
        // Without waiting until he is high enough: the front of the house stops him.
        Robot.Face(Flat(Room.ToWorld(new(18, 0, 70))));
        WaitFor(() => Place.Z > 68);
        Robot.Grip.Hold(Robot.Actions.MoveForwards, false);
        Robot.Pass(1);
        Assert.InRange(Place.Y, 7, 8.2f);
        Assert.Equal(Player.jetpack.Tank.Capacity, Player.jetpack.Tank.Remaining);
    }

    private void SailFromTheHighRoof()
    {
        Enter("Roofs");
        Walk(22, 76.8f);
        Hop(25, 0, 101);
    }

    private void SailToTheGallery()
    {
        Enter("Roofs");
        Walk(31, 108.8f);
        Hop(41, 0, 123.5f);
        Enter("Vanes");
        Walk(0, 1);
    }

    /// <summary>Until she speaks of whom he sees. Then he goes back to what he was doing.</summary>
    public void LookThroughTheTelescope(InputAction goesBack)
    {
        Enter("Roofs");
        Walk(22.6f, 75.4f);
        Use(Eyepiece);
        var console = World.First<TelescopeController>()!;
        Assert.True(console.there.ActiveInHierarchy);
        var isNoticed = false;
        console.onNoticed.Listen(() => isNoticed = true);
        WaitFor(() => isNoticed, 4);
        Robot.Press(goesBack, 0.5f);
        WaitForHands(3);
    }

    private SceneObject Eyepiece => Nearest<InterrupteurController>(24.2f, 8.5f, 76.7f).Object;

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
        Robot.Grip.Hold(Robot.Actions.Jump, true);
        WaitFor(() => Place.Y > High);
        Robot.Grip.Hold(Robot.Actions.MoveForwards, true);
        while (Place.Z < wheel * 14 + 9.5f)
        {
            if (Place.Y < High)
                Robot.Grip.Hold(Robot.Actions.Jump, true);
            else
                Robot.Grip.Hold(Robot.Actions.Jump, false);
            Robot.Step();
        }
        Robot.Grip.Hold(Robot.Actions.MoveForwards, false);
        Robot.Grip.Hold(Robot.Actions.Jump, false);
        Hop(Aside - 1, 0, to);
        Assert.Equal(100, Player.health.Points);
        Walk(0, to + 1);
        if (wheel < 2)
            return;
        Walk(-3.6f, to + 1);
        Walk(-3.6f, to + 4.4f);
    }

    /// <summary>Straight ahead, with no look at where he comes down.</summary>
    public void CrossTheFirstGap(float flies, float walksTo)
    {
        Enter("Vanes");
        Walk(1.5f, 1);
        Robot.Face(Flat(Room.ToWorld(new(1.5f, 0, 40))));
        Robot.Grip.Hold(Robot.Actions.MoveForwards, true);
        WaitFor(() => Place.Z > 4);
        Robot.Grip.Hold(Robot.Actions.Jump, true);
        Robot.Pass(flies);
        Robot.Grip.Hold(Robot.Actions.Jump, false);
        WaitFor(() => Place.Z > walksTo || Player.character.Grounded);
        Robot.Grip.Hold(Robot.Actions.MoveForwards, false);
        Robot.Pass(1);
        Assert.True(Player.character.Grounded && Place.Z > 10.5f, $"He fell at {Place}");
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

    private void HopToTheHouse()
    {
        Enter("Chimneys");
        Walk(16, -23.4f);
        Hop(3, 0, -4);
    }

    private void FallDownTheChimney()
    {
        Enter("Chimneys");
        Walk(-6.4f, -3);
        Fly(-7.3f, 4, 4);
        Fly(-3, 8, 4);
        Fly(0.2f, 15.35f, 5.5f);
        var jet = Nearest<FlameTrapController>(0.2f, 8.6f, 8);
        WaitFor(() => jet.IsTempOn());
        WaitFor(() => !jet.IsTempOn());
        Robot.Face(Flat(Room.ToWorld(new(0.2f, 0, 8))));
        HoldUntil(Robot.Actions.MoveForwards, () => Place.Z > 7.4f);
        WaitFor(() => Place.Y < 1.2f);
        Assert.Equal(100, Player.health.Points);
        Robot.Pass(0.5f);
        Assert.Equal("Task_Level3_Forecourt_House", Controls.Hud.CurrentTask);
        Walk(-3.2f, 7.4f);
        Robot.Face(Flat(Room.ToWorld(new(-3.6f, 0, 9.4f))));
        HoldUntil(Robot.Actions.MoveForwards, () => Place.Z > 40);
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

    /// <summary>Under the first roof somebody has sat in the shade.</summary>
    public void GoUnderTheFirstRoof()
    {
        Enter("Roofs");
        Walk(4, 6);
        Robot.Face(Flat(Room.ToWorld(new(4, 0, 20))));
        HoldUntil(Robot.Actions.MoveForwards, () => Place.Y < 0.4f);
        Hop(3.4f, -4.4f, 5.8f);
        Walk(1.5f, 0);
    }

    /// <summary>From the high roof into the barrel on the mast beside it.</summary>
    public void ClimbTheHighestMast()
    {
        Enter("Roofs");
        Walk(25.4f, 73);
        Fly(32, 15, 74.8f);
    }

    /// <summary>He shoots down through the sheet that covers it, and follows.</summary>
    public void LookIntoTheTallestChimney()
    {
        Enter("Chimneys");
        Walk(16, -23.4f);
        Hop(3, 0, -4);
        Walk(-6.4f, -3);
        Fly(-7.3f, 4, 4);
        Fly(3, 8, 4);
        Fly(0.2f, 15.35f, 5.4f);
        Robot.Pass(6);
        var target = Nearest<InterrupteurController>(8.9f, 9.6f, 8);
        Robot.LookAt(Room.ToWorld(new(8.9f, Place.Y + 0.6f, 8.5f)));
        Robot.Grip.Hold(Robot.Actions.Jump, true);
        WaitFor(() => Place.Y > 21);
        HoldUntil(Robot.Actions.MoveForwards, () => Place.X > 7.6f);
        Shoot(target);
        Robot.Grip.Hold(Robot.Actions.Jump, false);
        Hop(9.2f, 9.6f, 9);
    }

    /// <summary>The last eye comes so late that the first one's light would end before the door has thought it over.</summary>
    public void LightTheLastPanelInTheLastSecond()
    {
        Enter("Sundial");
        Walk(-3.6f, 8);
        Fly(0, 8, 10.6f);
        Shoot(Nearest<InterrupteurController>(-8.6f, 3.2f, 17.7f));
        Shoot(Nearest<InterrupteurController>(0, 3.2f, 17.7f));
        var first = Nearest<TimerScript>(-8.6f, 5.2f, 18);
        WaitFor(() => first.currentTime <= 2);
        Shoot(Nearest<InterrupteurController>(8.6f, 3.2f, 17.7f));
        Robot.Pass(15);
        Assert.True(Nearest<PorteScript>(0, 0, 18).open);
    }

    /// <summary>Opens nothing, and tries the door all the same.</summary>
    public void TryTheShutDoor()
    {
        Enter("Sundial");
        Walk(-3.6f, 8);
        Fly(0, 8, 10.6f);
        Shoot(Nearest<InterrupteurController>(0, 3.2f, 17.7f));
        Robot.Pass(9);
        Walk(-4, 13);
        Walk(0, 16);
        PushOn(0, 22, 3);
    }

    /// <summary>With a full tank, as far as it carries him.</summary>
    public void FlyNorthFromTheChimney()
    {
        Enter("Chimneys");
        Walk(16, -23.4f);
        Hop(3, 0, -4);
        Walk(-6.4f, -3);
        Fly(-7.3f, 4, 4);
        Fly(-4, 8, 8);
        Robot.Pass(6.5f);
        Robot.Grip.Hold(Robot.Actions.Jump, true);
        PushOn(-4, 100, 7);
        Robot.Grip.Hold(Robot.Actions.Jump, false);
    }
}

using Velorn.Engine.Interface;

namespace Velorn.Tests;

/// <summary>Somebody who knows chapter 1. What is to be done from each checkpoint to the next, with keys and a mouse.</summary>
internal sealed class Chapter1Player(World world, Robot robot)
{
    /// <summary>The checkpoints in their order.</summary>
    public static readonly (string Name, Action<Chapter1Player> Play)[] Way =
    [
        ("Start", run => run.LeaveTheCell()),
        ("Room1", run => run.PassGardenAndLeap()),
        ("Room2", run => run.CrossTheWell()),
        ("Room3", run => run.PassTheSaws()),
        ("Room4", run => run.CrossTheBridge()),
        ("Room5", run => run.FirstWeight()),
        ("Room5_1", run => run.ThreeBoxes()),
        ("Room6", run => run.Cabinet()),
        ("Room7", run => run.LightFence()),
        ("Room7_2", run => run.Sweep()),
        ("Room8", run => run.GoLeft()),
    ];

    /// <summary>Places are given in its axes.</summary>
    private SceneObject room = null!;

    private Controls Player => robot.Player;

    private void LeaveTheCell()
    {
        Enter("Cell");
        Walk(0.5f, 5);
        for (var i = 0; i < 6; i++)
            robot.LookAt(Player.Object.Position + new Vector3(i % 2 == 0 ? 3 : -3, 0.6f, 3));
        robot.Pass(3.5f);
        Walk(2.2f, 5.5f);
        Press(Player.firstDoorKeypad!);
        Type("1984");
        Walk(2, 7);
        Walk(24.2f, 7);
        Walk(24.2f, 23);
    }

    private void PassGardenAndLeap()
    {
        Enter("Crossing");
        Walk(24.2f, 44);
        Walk(22, 44);
        Walk(17, 44, 4.1f);
        Walk(12, 44);
    }

    private void CrossTheWell()
    {
        Enter("Crossing");
        Walk(11, 45);
        Walk(5.4f, 45, 3.4f);
        Walk(1.5f, 47, 3.2f);
        Walk(-2.6f, 48.8f, 3.4f);
        Walk(-6.8f, 50.8f, 3.5f);
        Walk(-11.5f, 51.5f, 3.7f);
        Walk(-12, 53);
        Walk(-15.5f, 53);
    }

    private void PassTheSaws()
    {
        Enter("Works");
        Walk(-27, 53);
        Walk(-27, 59, 3.6f);
        Walk(-27, 69.5f);
        robot.Watch = () => Assert.True(Player.GetHp() > 99, $"A blade hits at {Player.Object.Position}");
        foreach (var (before, after, saw) in (ReadOnlySpan<(float, float, float)>)[(-25.4f, -21.5f, -23.5f), (-21.5f, -17, -19.5f)])
        {
            Walk(before, 69.5f);
            var blade = world.All<ScieScript>().Single(one => MathF.Abs(one.Object.Position.X - saw) < 0.1f && one.Object.Position.Y > 5).Object;
            WaitFor(() => blade.Position.Z > 67);
            WaitFor(() => blade.Position.Z < 67);
            Walk(after, 69.5f);
        }
        robot.Watch = null;
        Walk(-4, 69.5f);
    }

    private void CrossTheBridge()
    {
        Enter("Bridge");
        Walk(-1, 70);
        Walk(0, 73);
        // The voice tells him to turn around.
        robot.Pass(6.5f);
        robot.LookAt(new Vector3(0, 9, 30));
        robot.Pass(2);
        var bridge = world.All<BridgeController>().Single();
        WaitFor(() => bridge.deployed);
        robot.Pass(4);
        Walk(3, 73);
        Walk(12, 73);
        Walk(16, 73);
    }

    private void FirstWeight()
    {
        Enter("First weight");
        var (weight, stair) = (Cube(2.8f, 4), Cube(2.6f, 8.6f));
        Walk(2.8f, 2);
        robot.Take(weight);
        Put(new(-2.8f, 0, 3.7f), -2.8f, 1);
        robot.Pass(1);
        Walk(0, 5);
        Walk(0, 7.6f);
        robot.Take(stair);
        Put(new(0, 0, 9.7f), 0, 7);
        Walk(0, 9.7f, 1.1f);
        Walk(0, 12.4f, 2.2f);
        AssertStandsAt(1.8f);
        Walk(0, 15.5f);
    }

    private void ThreeBoxes()
    {
        Enter("Three boxes");
        var (free, low, high) = (Cube(2.4f, 7.4f), Cube(-7, 6), Cube(-7, 10.4f));
        // The first cube frees the second one.
        Walk(2.4f, 5.6f);
        robot.Take(free);
        Put(new(-2.6f, 0, 6), -2.6f, 4);
        Walk(-4.2f, 4.8f);
        robot.Take(low);
        Put(new(1, 0, 4), -1, 4);

        // Now it is a step for itself: onto the balcony, where the other plate is.
        robot.Take(free);
        Put(new(2.1f, 0, 2), 0, 2);
        robot.Take(low);
        Walk(2.1f, 2, 1.1f);
        Walk(4.2f, 2, 1.6f);
        AssertStandsAt(1.8f);
        Put(new(5.2f, 1.8f, 2), 5.2f, 4);

        // The last one is free. Then all three together make a stair.
        Walk(3.8f, 4);
        Walk(3, 6.5f);
        Walk(-4.4f, 9);
        robot.Take(high);
        Put(new(0, 0, 13.9f), 0, 11);
        Walk(3, 5.4f);
        robot.LookAt(free.Object.Position);
        robot.Take(free);
        Put(new(0, 0.8f, 13.9f), 0, 11);
        // From a little farther off one sees it over the edge.
        Walk(5.2f, 6.4f);
        robot.Take(low);
        Put(new(0, 0, 12.95f), 0, 10);
        Walk(0, 12.95f, 1.1f);
        Walk(0, 13.9f, 0.9f);
        Walk(0, 16.4f, 2);
        AssertStandsAt(2.6f);
        Walk(0, 19);
        WaitForPicture();
    }

    private void Cabinet()
    {
        Enter("Cabinet of hours");
        WaitForPicture();
        Walk(1.3f, 10.8f);
        Press(room.FindChild("Keypad")!);
        Type(world.All<ClockController>().Single().clockDateLabel!.Text.Replace("/", ""));
        Walk(0, 11);
        Walk(0, 12.4f);
        Assert.True(Player.gunPickedUp, "The taser is out of reach");

        var targets = room.FindChild("Shaft")!.GetAllInChildren<InterrupteurController>().OrderBy(one => one.Object.Position.X).ToArray();
        Walk(0, 11);
        Walk(6, 7);
        Shoot(targets[0]);
        Walk(5.4f, 11);
        Walk(5.4f, 12.9f);
        Walk(5.4f, 11);
        Walk(6, 7);
        Shoot(targets[1]);
        Walk(-5, 7);
        Walk(-9, 7);
    }

    private void LightFence()
    {
        Enter("Light fence");
        Walk(0.6f, 3);
        Shoot(room.FindChild("Target")!.Get<InterrupteurController>()!);
        Walk(0, 6.6f);
        robot.Watch = () => Assert.True(Player.GetHp() > 99, $"Light hurts at {room.ToLocal(Player.Object.Position)}");
        // The three take turns: he goes behind the first.
        var first = room.GetAllInChildren<Laser_H_Controller>().Where(beam => !beam.constant).MinBy(beam => beam.Object.Position.Z)!;
        WaitFor(() => !first.tempOff);
        WaitFor(() => first.tempOff);
        robot.Pass(0.35f);
        Walk(0, 12.4f);
        robot.Watch = null;
        Walk(2.4f, 12.6f);
        Walk(2.4f, 15.5f);
        Walk(0, 17);
        Walk(0, 21);
    }

    private void Sweep()
    {
        Enter("The sweep");
        var cube = Cube(3.4f, 0.75f);
        var beam = room.GetInChildren<Laser_H_Controller>()!.Object;
        float At() => room.ToLocal(beam.Position).Z;
        Walk(1.4f, 0.6f);
        robot.Take(cube);
        WaitFor(() => At() < 2);
        WaitFor(() => At() > 7);
        robot.Watch = () => Assert.True(Player.GetHp() > 99, $"Light hurts at {room.ToLocal(Player.Object.Position)}");
        // In the first shadow it passes over him.
        Walk(-1.6f, 4.4f);
        WaitFor(() => At() < 3);
        Walk(0.6f, 6.6f);
        Walk(0.7f, 9);
        Put(new(-0.4f, 0, 11.8f), -0.4f, 9);
        robot.Watch = null;
        Walk(3, 14.5f);
        Walk(4, 15);
        Walk(4, 17.2f);
    }

    /// <summary>He has been told already that right leads back.</summary>
    private void GoLeft()
    {
        Enter("The way left");
        Walk(0, 8.8f);
        Walk(-8, 8);
        Walk(-11.8f, 7.8f);
        var lift = room.GetInChildren<MovingPlatformController>()!.Object;
        Press(lift.FindChild("Button")!);
        WaitFor(() => room.ToLocal(lift.Position).Y < -17.9f);
        robot.Pass(1);
        Walk(-15, 8.8f);
        Walk(-19.5f, 8.8f);
    }

    /// <summary>From the sweep to the terrace.</summary>
    public void GoBackToTheWell()
    {
        Enter("Light fence");
        Walk(0, 17);
        Walk(2.4f, 15.5f);
        Walk(2.4f, 12.6f);
        foreach (var beam in room.GetAllInChildren<Laser_H_Controller>().Where(beam => !beam.constant).OrderByDescending(beam => beam.Object.Position.Z))
        {
            WaitFor(() => !beam.tempOff);
            WaitFor(() => beam.tempOff);
            Walk(2.4f, room.ToLocal(beam.Object.Position).Z - 1);
        }
        Walk(0, 6.3f);
        Walk(0, 1);
        Enter("Cabinet of hours");
        Walk(-9, 7);
        Walk(-4, 7);
        Walk(0, 1);
        Enter("Three boxes");
        Walk(0, 17);
        Walk(0, 12);
        Walk(0, 1);
        Enter("First weight");
        Walk(0, 13);
        Walk(0, 9);
        Walk(0, 2);
        Enter("Bridge");
        Walk(16, 73);
        Walk(0, 73);
    }

    private void Enter(string name) => room = world.Find("LevelDesign/" + name)!;

    private BlocScript Cube(float x, float z) =>
        world.All<BlocScript>().MinBy(cube => Vector3.Distance(cube.Object.Position, room.ToWorld(new Vector3(x, 0.4f, z))))!;

    private void Walk(float x, float z, float jumpsAt = 0)
    {
        var place = room.ToWorld(new Vector3(x, 0, z));
        robot.WalkTo(place.X, place.Z, jumpsAt);
    }

    private void Put(Vector3 place, float fromX, float fromZ)
    {
        var from = room.ToWorld(new Vector3(fromX, 0, fromZ));
        robot.PutAt(room.ToWorld(place), new Vector2(from.X, from.Z));
    }

    private void Press(SceneObject thing)
    {
        robot.LookAt(thing.Position);
        robot.Press(Key.E);
        robot.Pass(1);
    }

    private void Type(string digits)
    {
        foreach (var digit in digits)
            robot.Press(Key.Key0 + (digit - '0'));
        robot.Pass(2.5f);
    }

    private void Shoot(InterrupteurController target)
    {
        var feed = world.Input.Feed;
        feed.Press(MouseButton.Right);
        robot.Pass(0.5f);
        robot.LookAt(target.Object.Position);
        feed.Press(MouseButton.Left);
        robot.Pass(0.05f);
        feed.Release(MouseButton.Left);
        robot.Pass(0.5f);
        feed.Release(MouseButton.Right);
        robot.Pass(0.8f);
        Assert.True(target.activated, $"{target.Object.Path} is missed from {Player.Object.Position}");
    }

    private void WaitForPicture()
    {
        robot.Pass(1);
        WaitFor(() => Player is { inKinematic: false, inCameraTransition: false });
        robot.Pass(0.5f);
    }

    private void WaitFor(Func<bool> hasCome)
    {
        for (var waited = 0f; !hasCome(); waited += 1 / 60f)
        {
            Assert.True(waited < 16, $"Waits in vain at {Player.Object.Position}");
            robot.Step();
        }
    }

    private void AssertStandsAt(float height) =>
        Assert.Equal(height + PlayerTemplate.Height / 2, Player.Object.Position.Y - room.Position.Y, 0.05f);
}

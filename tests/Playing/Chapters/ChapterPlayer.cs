namespace Velorn.Tests;

/// <summary>What somebody does in any chapter, with whatever his robot has in its hands. Places are given in the axes of the room he is in.</summary>
internal abstract class ChapterPlayer(World world, Robot robot)
{
    protected SceneObject Room { get; private set; } = null!;

    protected World World => world;

    internal Robot Robot => robot;

    protected Controls Player => robot.Player;

    /// <summary>For the pages of consoles.</summary>
    protected Operator Operator => new(world, robot.Grip.Hands);

    protected Vector3 Place => Room.ToLocal(Player.Object.Position);

    protected void Enter(string name) => Room = world.Find("LevelDesign/" + name)!;

    /// <summary>The nearest to a place in the room.</summary>
    protected T Nearest<T>(float x, float y, float z) where T : Component =>
        world.All<T>().MinBy(one => Vector3.Distance(one.Object.Position, Room.ToWorld(new Vector3(x, y, z))))!;

    protected void Walk(float x, float z, float jumpsAt = 0)
    {
        var place = Room.ToWorld(new Vector3(x, 0, z));
        robot.WalkTo(place.X, place.Z, jumpsAt);
    }

    protected void PushOn(float x, float z, float seconds)
    {
        Robot.Face(Flat(Room.ToWorld(new(x, 0, z))));
        Robot.Press(Robot.Actions.MoveForwards, seconds);
    }

    /// <summary>With a full tank.</summary>
    protected void Fly(float x, float y, float z)
    {
        robot.Pass(6.5f);
        robot.FlyTo(Room.ToWorld(new Vector3(x, y, z)));
    }

    /// <summary>Puts the core he carries into a socket before him.</summary>
    protected void Insert(PowerCoreController socket)
    {
        Use(socket.Object);
        Assert.True(socket.m_activePowerCore.Exists(), $"{socket.Object.Path} takes no core from {Place}");
    }

    protected void Put(Vector3 place, float fromX, float fromZ)
    {
        var from = Room.ToWorld(new Vector3(fromX, 0, fromZ));
        robot.PutAt(Room.ToWorld(place), new Vector2(from.X, from.Z));
    }

    protected void Use(SceneObject thing)
    {
        robot.LookAt(thing.Position);
        robot.Press(Robot.Actions.Interact);
        robot.Pass(1);
    }

    protected void Shoot(Component target)
    {
        if (robot.Grip.IsClumsy)
            robot.LookAt(() => target.Object.Position);
        robot.Grip.Hold(Robot.Actions.Aim, true);
        robot.Follow(() => target.Object.Position, 0.8f);
        Fire(target);
    }

    /// <summary>When he aims already.</summary>
    protected void Fire(Component target)
    {
        robot.Grip.Hold(Robot.Actions.Shoot, true);
        // The shot leaves a moment later, and he may be moving.
        robot.Follow(() => target.Object.Position, 0.1f);
        robot.Grip.Hold(Robot.Actions.Shoot, false);
        robot.Follow(() => target.Object.Position, 0.3f);
        robot.Grip.Hold(Robot.Actions.Aim, false);
        robot.Pass(0.6f);
        Assert.True(target is not InterrupteurController { activated: false }, $"{target.Object.Path} is missed from {Place}");
    }

    /// <summary>Goes on walking or rising until something has come.</summary>
    protected void HoldUntil(InputAction action, Func<bool> hasCome, float longest = 20)
    {
        robot.Grip.Hold(action, true);
        WaitFor(hasCome, longest);
        robot.Grip.Hold(action, false);
    }

    protected void WaitFor(Func<bool> hasCome, float longest = 20)
    {
        for (var waited = 0f; !hasCome(); waited += robot.Frame)
        {
            // Between two scenes there is nobody to tell the place of.
            if (waited >= longest)
                Assert.Fail($"Waits in vain at {Place} in {Room.Name}");
            robot.Step();
        }
    }

    protected static Vector2 Flat(Vector3 place) => new(place.X, place.Z);

    /// <summary>Until no cinematic holds him any more.</summary>
    protected void WaitForHands(float longest = 20)
    {
        Robot.Pass(2);
        WaitFor(() => Player.CanControlCharacter() && !Player.control.IsInCameraFlight, longest);
        Robot.Pass(0.5f);
    }
}

namespace Velorn.Tests;

/// <summary>
/// Somebody who can be told where to go and what to do there, with keys and a mouse unless he is given something else. He
/// only sees where he is and what lies in the level.
/// </summary>
internal sealed class Robot(World world, float frame = 1 / 60f)
{
    /// <summary>Where a thing is held when one looks straight ahead.</summary>
    private const float Reach = 1.75f;

    private const float Braking = 26;

    public Grip Grip { get; init; } = new KeysAndMouse(world, frame);

    /// <summary>The length of a frame, in seconds.</summary>
    public float Frame => frame;

    /// <summary>Called after each frame: for as long as somebody watches one thing, and for all that he plays.</summary>
    public Action? Watch { get; set; }
    public Action? Film { get; set; }

    public Controls Player => Controls.Instance!;

    public static PlayerActions Actions => InputActionsSingleton.Instance.playerActions;

    private Vector3 Eyes => Player.view.Head.Position;

    public void Pass(float seconds)
    {
        for (var left = seconds; left > 1e-4f; left -= frame)
            Step();
    }

    public void Step()
    {
        world.Advance(frame);
        Grip.EndFrame();
        Watch?.Invoke();
        Film?.Invoke();
    }

    public void Press(Key key, float seconds = 0.08f)
    {
        world.Input.Feed.Press(key);
        Pass(seconds);
        world.Input.Feed.Release(key);
        Step();
    }

    public void Press(InputAction action, float seconds = 0.08f)
    {
        Grip.Hold(action, true);
        Pass(seconds);
        Grip.Hold(action, false);
        Step();
    }

    /// <summary>Turns the view until that place is in its middle.</summary>
    public void LookAt(Vector3 place) => LookAt(() => place);

    /// <summary>The same for something that may move. He keeps looking at it until the game has noticed.</summary>
    public void LookAt(Func<Vector3> place)
    {
        for (var tries = 0; tries < 200 && TurnTo(place() - Eyes); tries++)
            Step();
        Follow(place, 0.15f);
    }

    /// <summary>Keeps the view on something for a while, as well as one can while one is carried along.</summary>
    public void Follow(Func<Vector3> place, float seconds)
    {
        for (var left = seconds; left > 0; left -= frame)
        {
            TurnTo(place() - Eyes);
            Step();
        }
    }

    /// <summary>Turns the view along the ground and looks straight ahead.</summary>
    public void Face(Vector2 place) => LookAt(new Vector3(place.X, Eyes.Y, place.Y));

    /// <summary>Walks there and stands still. Jumps on the way if told so, once it is that near.</summary>
    public void WalkTo(float x, float z, float jumpsAt = 0)
    {
        var place = new Vector2(x, z);
        var (waited, hasJumped) = (0f, jumpsAt == 0);
        while (true)
        {
            var way = place - Flat(Player.Object.Position);
            var speed = Flat(Player.character.Velocity).Length();
            if (way.Length() < 0.15f && speed < 0.5f && Player.character.Grounded)
                break;
            waited += frame;
            if (waited > 15)
                Assert.Fail($"Stuck at {Player.Object.Position} on the way to {place}");
            // Round a bend he stops: otherwise he would circle around a near place.
            var isAhead = Vector2.Dot(way, Flat(Player.Object.Forward)) > 0.95f * way.Length();
            TurnTo(new Vector3(way.X, 0, way.Y));
            Grip.Walk(way, isAhead && way.Length() > speed * speed / (2 * Braking) + 0.04f);
            if (!hasJumped && way.Length() < jumpsAt)
            {
                Grip.Hold(Actions.Jump, true);
                hasJumped = true;
            }
            Step();
        }
        Grip.Hold(Actions.MoveForwards, false);
        Grip.Hold(Actions.Jump, false);
        Pass(0.1f);
    }

    /// <summary>Rises beside a place until his feet are over it, goes there and sinks down on it.</summary>
    public void FlyTo(Vector3 place)
    {
        var target = Flat(place);
        for (var waited = 0f; ; waited += frame)
        {
            if (waited > 15)
                Assert.Fail($"Cannot fly from {Player.Object.Position} to {place}");
            var way = target - Flat(Player.Object.Position);
            var height = Player.Object.Position.Y - PlayerTemplate.Height / 2 - place.Y;
            var speed = Flat(Player.character.Velocity).Length();
            // In a barrel he may come to stand on its curved side.
            if (way.Length() < 0.8f && height is > -0.1f and < 0.3f && Player.character.Grounded)
                break;
            if (Player.jetpack.Tank.IsEmpty && Player.character.Grounded)
            {
                // He has come down beside it, and rests before he tries again.
                Grip.Hold(Actions.MoveForwards, false);
                Grip.Hold(Actions.Jump, false);
                Pass(6.5f);
            }
            TurnTo(new Vector3(way.X, 0, way.Y));
            var isAhead = Vector2.Dot(way, Flat(Player.Object.Forward)) > 0.95f * way.Length();
            // At its edge, from where he steps onto it.
            var hasLanded = way.Length() < 1.2f && height is > -0.1f and < 0.1f && Player.character.Grounded;
            Grip.Hold(Actions.MoveForwards, isAhead && (height > 0.3f || hasLanded) && way.Length() > speed * 0.15f + 0.2f);
            Grip.Hold(Actions.Jump, way.Length() > 0.8f && height < 0.8f);
            Step();
        }
        Grip.Hold(Actions.MoveForwards, false);
        Grip.Hold(Actions.Jump, false);
        Pass(0.3f);
    }

    public void Take(BlocScript thing)
    {
        LookAt(() => thing.Object.Position);
        Press(Actions.Interact);
        Pass(0.3f);
        Assert.True(thing.activated, $"{thing.Object.Path} at {thing.Object.Position} is not taken from {Player.Object.Position}");
    }

    /// <summary>Puts down what is carried at a place, coming from another one.</summary>
    public void PutAt(Vector3 place, Vector2 from)
    {
        var carried = Player.belongings.Cube!;
        var target = Flat(place);
        var stand = target + Vector2.Normalize(from - target) * Reach;
        WalkTo(stand.X, stand.Y);
        Face(target);
        Press(Actions.Interact);
        Pass(0.8f);
        Assert.False(carried.activated, $"{carried.Object.Path} cannot be put down at {place}");
    }

    /// <summary>As far as a hand turns in one frame.</summary>
    public void TurnTowards(Vector3 way) => TurnTo(way);

    /// <summary>False when the view is there.</summary>
    private bool TurnTo(Vector3 way)
    {
        var yaw = Angles.Difference(Player.Object.WorldAngles.Y, MathF.Atan2(way.X, way.Z) * Angles.ToDegrees);
        var pitch = (MathF.Atan2(way.Y, Flat(way).Length()) - MathF.Asin(Math.Clamp(Player.view.Head.Forward.Y, -1, 1))) * Angles.ToDegrees;
        if (MathF.Abs(yaw) < Grip.Tolerance && MathF.Abs(pitch) < Grip.Tolerance)
            return false;
        Grip.Turn(new Vector2(yaw, pitch));
        return true;
    }

    private static Vector2 Flat(Vector3 place) => new(place.X, place.Z);
}

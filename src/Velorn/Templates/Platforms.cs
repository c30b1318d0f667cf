namespace Velorn.Templates;

/// <summary>
/// Moving platforms, with an amber line around their edge. Places are given for the middle of the
/// upper surface.
/// </summary>
public static class Platforms
{
    private const float Thickness = 0.28f;

    private static readonly AudioClip halt = AudioClip.Load("Sounds/Devices/Halt.ogg");

    /// <summary>
    /// Moves between its stops, back and forth or in a circle, and waits at each. It runs from the start;
    /// set <c>activated</c> to false for one that waits for a switch.
    /// </summary>
    /// <param name="size">Its width (x) and length (z).</param>
    public static MovingPlatformController Shuttle(SceneObject parent, Vector2 size, float speed, float wait, bool round, params Vector3[] stops)
    {
        // Back and forth, the inner nodes are passed twice, so they are doubled.
        var nodes = Paths.Round(parent, wait, round || stops.Length < 3 ? stops : [.. stops, .. stops[1..^1].Reverse()]);
        return Build(parent, "Platform", "MovingPlatform", size, speed, nodes, first: 1, isRunning: true);
    }

    public static MovingPlatformController Shuttle(SceneObject parent, Vector2 size, float speed, float wait, params Vector3[] stops) =>
        Shuttle(parent, size, speed, wait, false, stops);

    /// <summary>
    /// A lift. It waits at the first place until the player enters and presses its button. At each end there is another button to call it,
    /// at the given places, facing along their yaw.
    /// </summary>
    public static MovingPlatformController Lift(SceneObject parent, Vector2 size, float speed, Vector3 from, Vector3 to,
        params (Vector3 At, float Yaw)[] callButtons)
    {
        var nodes = Paths.Round(parent, 0, from, to);
        var lift = Build(parent, "Lift", "Lift", size, speed, nodes, first: 1, isRunning: false, button: place =>
        {
            var button = Switches.Pedestal(place, new Vector3(size.X / 2 - 0.45f, 0, 0), -90, place).NeedsNoExactAim();
            button.Object.Name = "Button";
            button.Object.Loosen();
            // No baked shadows: they would be on the ground of the shaft, and disappear when the lift moves.
            button.Object.CastNoShadows();
            button.canBeUsed = false;
            return button;
        });
        lift.waitsForPlayer = true;
        // Riders look at the view, and the way out may be behind them.
        var bell = lift.Object.Group("Bell", new(0, 2, 0)).Add<AudioSource>(source =>
            (source.Clip, source.Is3D, source.MaxDistance, source.Volume) = (AudioClip.Load("Sounds/Devices/FairBell.ogg"), true, 14, 0.7f));
        lift.onDeactivate.Add(bell, nameof(AudioSource.Play));
        for (var i = 0; i < Math.Min(2, callButtons.Length); i++)
            AddCall(parent, lift, callButtons[i], here: nodes[i], there: nodes[1 - i], isHere: i == 0);
        return lift;
    }

    /// <summary>A light at the upper way out that comes on when the lift arrives, and its bell rings there, so that its riders turn round.</summary>
    public static void LightsTheWay(this MovingPlatformController lift, SceneObject room, Vector3 at)
    {
        var light = room.Group("Arrival light", at);
        light.Shine(default, Palette.AmberLight, 4.5f, 8, 0.3f).IsFixed = false;
        light.SetActive(false);
        var bell = lift.Object.FindChild("Bell")!;
        var home = bell.LocalPosition;
        lift.onDeactivate.Listen(() =>
        {
            var isUp = lift.Object.Position.Y > light.Position.Y - 4;
            light.SetActive(isUp);
            bell.Position = isUp ? light.Position : lift.Object.ToWorld(home);
        });
        lift.onActivate.Add(light, nameof(SceneObject.SetActive), false);
    }

    /// <summary>Somebody drawn on a sign, upright from his feet.</summary>
    private static readonly Mesh rider = Rider();

    private static readonly Mesh arrow = Forms.Spot(0.05f, 3);

    private static Mesh Rider()
    {
        const float Thick = 0.014f;
        var build = new MeshBuilder();
        build.Add(Forms.Disc(0.036f, Thick, 20), new(-0.05f, 0.145f, Thick / 2), Angles.FromEuler(90, 0, 0));
        build.Box(new(-0.05f, 0.03f, 0), new(0.09f, 0.13f, Thick));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            build.Box(new(-0.05f + side * 0.024f, -0.09f, 0), new(0.036f, 0.11f, Thick));
        return build.Build("Rider", isMeasured: false);
    }

    /// <summary>Sets it to its other end.</summary>
    public static void StandAtEnd(MovingPlatformController lift)
    {
        var end = lift.currentWaypoint!.Get<Waypoint>()!;
        lift.Object.Position = end.Object.Position;
        lift.SetWaypointIndex(0);
        lift.SetCurrentWaypointFromIndex();
        // The buttons for calling it: lit at the end where it is not.
        end.enableOnReach?.SetActive(true);
        end.disableWhileMoving?.SetActive(false);
    }

    /// <summary>A wall plate with a button that is lit while the lift is away.</summary>
    private static void AddCall(SceneObject parent, MovingPlatformController lift, (Vector3 At, float Yaw) place, Waypoint here, Waypoint there, bool isHere)
    {
        var plate = parent.Group("Call", place.At, place.Yaw);
        plate.Detail("Plate", Shapes.BevelledBox(0.46f, 0.58f, 0.04f, 0.015f), Palette.Steel, new Vector3(0, 0, 0.02f));
        // While the lift is here, there is nothing to press: a drawing shows that one stands on it, and where it goes.
        plate.Detail("Rider", rider, Palette.Bone, new Vector3(0, 0, 0.04f));
        plate.Fine("Lamp", Shapes.Box(0.3f, 0.02f, 0.014f), [Palette.SoftAmber], new Vector3(0, -0.16f, 0.042f));
        plate.Fine("Way", arrow, [Palette.SoftAmber], new Vector3(0.1f, 0, 0.049f), new Vector3(0, 180, there.Object.LocalPosition.Y > here.Object.LocalPosition.Y ? 0 : 180));
        var call = Switches.Button(plate, default, 0, lift.Object).NeedsNoExactAim();
        (call.Object.Name, call.prompt) = ("Lift call", "CallLift");
        call.Object.Loosen();
        // On the floor below it, its shadow would look like dirt.
        call.Object.CastNoShadows();
        // Hidden while the lift is here, visible while it is at the other end.
        (here.disableWhileMoving, there.enableOnReach) = (call.Object, call.Object);
        lift.onDeactivate.Add(call, nameof(InterrupteurController.IsNowUsable));
        if (isHere)
            call.Object.SetActive(false);
    }

    private static MovingPlatformController Build(SceneObject parent, string name, string tag, Vector2 size, float speed, Waypoint[] nodes,
        int first, bool isRunning, Func<SceneObject, InterrupteurController>? button = null)
    {
        var place = parent.Group(name, nodes[0].Object.LocalPosition);
        place.Tag = tag;
        AddPlate(place, size);
        var body = place.Add<BoxCollider>(box =>
            (box.Centre, box.Size) = (new Vector3(0, -Thickness / 2, 0), new Vector3(size.X, Thickness, size.Y)));
        // Moves things that lie on it.
        place.Trigger("ObjectsMoveTrigger", "Untagged", new(-size.X / 2, 0.02f, -size.Y / 2), new(size.X / 2, 0.5f, size.Y / 2));
        // Kills players below it when it comes down.
        var below = place.Trigger("KillZone", "Untagged", new(-size.X / 2 + 0.3f, -Thickness - 0.12f, -size.Y / 2 + 0.3f), new(size.X / 2 - 0.3f, -Thickness, size.Y / 2 - 0.3f));
        below.SetActive(false);
        place.Trigger("Push", "PushPlayer", new(-size.X / 2 - 0.1f, -Thickness, -size.Y / 2 - 0.1f), new(size.X / 2 + 0.1f, -0.05f, size.Y / 2 + 0.1f));

        var motor = place.Hum("Devices/Ride", new Vector3(0, -Thickness, 0), 18, 0.7f).OfTheRide();
        motor.SetActive(false);
        foreach (var node in nodes)
            node.enableWhileMoving = motor;
        var sounds = new AudioSource[2];
        for (var i = 0; i < sounds.Length; i++)
            sounds[i] = place.Add<AudioSource>(source => (source.Is3D, source.MaxDistance) = (true, 24));
        var inside = button?.Invoke(place);
        return place.Add<MovingPlatformController>(made =>
        {
            (made.movingSpeed, made.activated, made.platformCollider) = (speed, isRunning, body);
            (made.currentWaypoint, made.moveSoundStop) = (nodes[first].Object, halt);
            made.onEveryStopMoving.Add(sounds[1], nameof(AudioSource.PlayOnce), halt);
            if (inside != null)
                made.onActivate.Add(inside, nameof(InterrupteurController.IsNowUnusable));
        });
    }

    /// <summary>The sound of a ride follows it.</summary>
    private static SceneObject OfTheRide(this AudioSource sound) => sound.Object.Add<RideSound>(ride => ride.sound = sound).Object;

    private static void AddPlate(SceneObject place, Vector2 size)
    {
        place.Moving("Plate", Shapes.BevelledBox(size.X, Thickness, size.Y, 0.03f), Palette.Deck, new Vector3(0, -Thickness / 2, 0));
        // Only the plate casts shadows: those of the other parts would fall on it, and only at rest.
        place.Fine("Frame", Shapes.BevelledBox(size.X - 0.5f, 0.16f, size.Y - 0.5f, 0.03f), [Palette.Casing], new Vector3(0, -Thickness - 0.03f, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            place.Fine("Line", Shapes.Box(size.X - 0.08f, 0.04f, 0.02f), [Palette.Amber], new Vector3(0, -0.1f, side * (size.Y / 2 + 0.003f)));
            place.Fine("Line", Shapes.Box(0.02f, 0.04f, size.Y - 0.08f), [Palette.Amber], new Vector3(side * (size.X / 2 + 0.003f), -0.1f, 0));
            // Flat, as narrow sides would be a dashed black line, and wider from afar, where it would be dashed itself.
            var trim = new MeshBuilder().From(Seen.Near).Add(Shapes.Plane(size.X - 0.3f, 0.07f), default)
                .From(Seen.Afar, off: 0.02f).Add(Shapes.Plane(size.X - 0.3f, 0.14f), default).Build("Trim");
            place.Fine("Trim", trim, [Palette.WornBrass], new Vector3(0, 0.008f, side * (size.Y / 2 - 0.15f)));
        }
        var light = place.Shine(new Vector3(0, -Thickness - 0.4f, 0), Palette.AmberLight, 0.5f, 3.5f, 0.5f);
        light.IsFixed = false;
    }
}

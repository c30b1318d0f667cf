namespace Velorn.Tests;

/// <summary>What somebody plays with. The keys and buttons are those that he has given to the actions.</summary>
internal abstract class Grip(World world)
{
    protected InputFeed Feed => world.Input.Feed;

    protected static PlayerActions Actions => InputActionsSingleton.Instance.playerActions;

    protected World World => world;

    /// <summary>Degrees by which he may miss what he looks at.</summary>
    public virtual float Tolerance => 0.1f;

    /// <summary>With a stick or a finger one looks at a thing before one aims at it.</summary>
    public virtual bool IsClumsy => true;

    /// <summary>The same device, for pages.</summary>
    public abstract Hands Hands { get; }

    public abstract void Hold(InputAction action, bool isHeld);

    /// <param name="way">Along the ground to where he wants to be.</param>
    /// <param name="goesAhead">It lies before him, and he need not brake yet.</param>
    public virtual void Walk(Vector2 way, bool goesAhead) => Hold(Actions.MoveForwards, goesAhead);

    /// <summary>Turns the view for a frame, as far as it goes.</summary>
    public abstract void Turn(Vector2 degrees);

    /// <summary>Presses a button of a page.</summary>
    public abstract void Click(SceneObject button);

    public virtual void EndFrame() { }
}

internal sealed class KeysAndMouse(World world, float frame = 1 / 60f) : Grip(world)
{
    private const float DegreesPerPixel = 0.1f;

    public override bool IsClumsy => false;

    public override Hands Hands { get; } = new(world, "keys") { Frame = frame };

    public override void Hold(InputAction action, bool isHeld)
    {
        var binding = action.Bindings.First(one => one.Kind != BindingKind.Device);
        if (binding is MouseBinding { Control: var control })
            Hold((MouseButton)control, isHeld);
        else if (isHeld)
            Feed.Press(((KeyBinding)binding).Keys[0]);
        else
            Feed.Release(((KeyBinding)binding).Keys[0]);
    }

    public override void Turn(Vector2 degrees) =>
        Feed.MoveMouse(Vector2.Clamp(degrees, new Vector2(-12), new Vector2(12)) / DegreesPerPixel);

    public override void Click(SceneObject button) => new Hands(World, "mouse") { Frame = Hands.Frame }.Click(button);

    private void Hold(MouseButton button, bool isHeld)
    {
        if (isHeld)
            Feed.Press(button);
        else
            Feed.Release(button);
    }
}

internal sealed class PadInHands : Grip
{
    /// <summary>What the stick turns in a frame when it is pushed all the way, and where it begins to.</summary>
    private const float FastestTurn = 3, StickRest = 0.2f;

    private bool isTurning;

    public PadInHands(World world) : base(world) => Hands = new Hands(world, "gamepad");

    public override Hands Hands { get; }

    public override float Tolerance => 0.15f;

    private Gamepad Pad => Hands.Pad!;

    public override void Hold(InputAction action, bool isHeld)
    {
        if (action == Actions.MoveForwards || action == Actions.MoveBackwards)
            Feed.TiltStick(Pad, left: true, !isHeld ? default : action == Actions.MoveForwards ? Vector2.UnitY : -Vector2.UnitY);
        else
            Hold(action.Bindings.OfType<GamepadBinding>().First().Control, isHeld);
    }

    public void Press(GamepadControl control, Robot robot)
    {
        Hold(control, true);
        robot.Pass(0.08f);
        Hold(control, false);
        robot.Step();
    }

    private void Hold(GamepadControl control, bool isHeld)
    {
        if (control is GamepadControl.LeftTrigger or GamepadControl.RightTrigger)
            Feed.PullTrigger(Pad, control == GamepadControl.LeftTrigger, isHeld ? 1 : 0);
        else if (isHeld)
            Feed.Press(Pad, control);
        else
            Feed.Release(Pad, control);
    }

    public override void Turn(Vector2 degrees)
    {
        var push = degrees.Length() / FastestTurn * 0.4f;
        Feed.TiltStick(Pad, left: false, Vector2.Normalize(degrees) * (StickRest + (0.95f - StickRest) * Math.Clamp(push, 0.06f, 1)));
        isTurning = true;
    }

    public override void Click(SceneObject button) => Hands.Click(button);

    public override void EndFrame()
    {
        if (isTurning)
            Feed.TiltStick(Pad, left: false, default);
        isTurning = false;
    }
}

/// <summary>
/// One thumb walks. The other one looks, and goes on doing so when it has pressed the button for jumping. A third finger
/// taps what is in the middle of the view.
/// </summary>
internal sealed class Fingers(World world) : Grip(world)
{
    private const int Walking = 11, Looking = 12, Jumping = 13, Tapping = 14;

    /// <summary>In frames. A thumb that is lifted sooner, and has hardly moved, taps what is under it.</summary>
    private const int LongestTap = 31;

    private readonly HashSet<int> down = [];
    private Vector2 look, thumb;
    private bool wantsToJump;
    private int idleFrames, jumpFrames, restFrames, lostFrames;

    public override float Tolerance => 0.3f;

    private static Controls Player => Controls.Instance!;

    private Vector2 Screen => new(World.Display.Width, World.Display.Height);

    /// <summary>Degrees that a pixel turns.</summary>
    private float Gain => 50000 / Screen.X / 60 * Player.view.SensitivityX;

    private static Vector2 MiddleOf(Controls.ScreenZone zone) => new(zone.X + zone.Width / 2, zone.Y + zone.Height / 2);

    public override void Hold(InputAction action, bool isHeld)
    {
        if (action == Actions.MoveForwards || action == Actions.MoveBackwards)
        {
            Push(!isHeld ? default : action == Actions.MoveForwards ? Vector2.UnitY : -Vector2.UnitY);
        }
        else if (action == Actions.Jump)
        {
            wantsToJump = isHeld;
            if (!isHeld)
                Touch(Jumping, look, false);
        }
        else if (action == Actions.Shoot)
        {
            Touch(Tapping, MenuController.SelectedTaserControlType == MenuController.TaserControlType.TAP
                ? PlaceOfTaser : PlaceOf(ControlsLayoutElement.ControlType.SHOOT), isHeld);
        }
        else if (action == Actions.Interact)
        {
            // What he carries he taps where it is.
            var place = Player.belongings.Cube is { } carried && carried.Exists() ? Player.view.Camera.WorldToScreen(carried.Object.Position) : new Vector3(Screen / 2, 0);
            Touch(Tapping, new Vector2(place.X, place.Y), isHeld);
        }
    }

    /// <summary>A stick goes every way at once, and also slows a jump down.</summary>
    public override void Walk(Vector2 way, bool goesAhead)
    {
        var speed = Player.character.Velocity;
        var push = way - new Vector2(speed.X, speed.Z) * (Player.character.Grounded ? 0.08f : 0.3f);
        var (right, ahead) = (Player.Object.Right, Player.Object.Forward);
        Push(way.Length() < 0.12f ? default : new Vector2(push.X * right.X + push.Y * right.Z, push.X * ahead.X + push.Y * ahead.Z) * 3);
    }

    /// <summary>The thumb stays on the stick until he stands.</summary>
    private void Push(Vector2 way)
    {
        restFrames = way == default ? 0 : -1000;
        // Between two scenes there is no stick.
        if (way == default && !down.Contains(Walking) || Controls.Instance?.guiController is not { } overlay)
            return;
        var stick = Controls.StaticMoveJoy ? Controls.staticJoyPos
            : MiddleOf(MenuController.LeftHanded ? Player.fingers.RightPart : Player.fingers.LeftPart);
        // The game forgets all fingers when it has taken the control for a moment.
        lostFrames = Player.fingers.Walking < 0 ? lostFrames + 1 : 0;
        if (lostFrames > 10)
        {
            (lostFrames, _) = (0, Touch(Walking, stick, false));
            return;
        }
        // The stick appears under the thumb, which is pushed a frame later.
        thumb = stick + way / MathF.Max(1, way.Length()) * overlay.movementJoystick.dynamicRadius;
        if (!Touch(Walking, stick, true))
            Feed.MoveTouch(Walking, thumb);
    }

    public override void Turn(Vector2 degrees)
    {
        idleFrames = 0;
        var step = Vector2.Clamp(degrees * 0.3f, new Vector2(-8), new Vector2(8)) / Gain;
        if (down.Contains(Jumping))
        {
            look += step;
            Feed.MoveTouch(Jumping, look);
            return;
        }
        if (wantsToJump)
            return;
        var start = MiddleOf(MenuController.LeftHanded ? Player.fingers.LeftPart : Player.fingers.RightPart) + new Vector2(0, Screen.Y * 0.36f);
        if (Touch(Looking, start, true))
        {
            look = start;
            return;
        }
        look += step;
        if (Vector2.Distance(look, start) > Screen.Y * 0.25f)
            Touch(Looking, look, false);
        else
            Feed.MoveTouch(Looking, look);
    }

    public override Hands Hands { get; } = new(world, "finger");

    public override void Click(SceneObject button) => Hands.Click(button);

    public override void EndFrame()
    {
        if (++idleFrames > LongestTap)
            Touch(Looking, look, false);
        if (++restFrames > 4)
            Touch(Walking, look, false);
        else if (down.Contains(Walking))
            Feed.MoveTouch(Walking, thumb);
        if (wantsToJump)
            BringThumbToJumpButton();
    }

    private void BringThumbToJumpButton()
    {
        if (Touch(Looking, look, false))
            return;
        if (Touch(Jumping, PlaceOf(ControlsLayoutElement.ControlType.JUMP), true))
            (look, jumpFrames) = (PlaceOf(ControlsLayoutElement.ControlType.JUMP), 0);
        // It goes back to looking, unless it flies.
        if (++jumpFrames > 20 && !Player.belongings.HasJetPack)
            Hold(Actions.Jump, false);
    }

    /// <summary>Its barrel, as one sees it.</summary>
    private static Vector2 PlaceOfTaser
    {
        get
        {
            var taser = Player.gunController!.Object;
            var seen = taser.Parent!.Get<Camera>()!.WorldToScreen(taser.ToWorld(new Vector3(0.22f, -0.19f, 0.6f)));
            return new Vector2(seen.X, seen.Y);
        }
    }

    private static Vector2 PlaceOf(ControlsLayoutElement.ControlType type) =>
        Hands.PlaceOf(World.Current.All<ControlsLayoutElement>().Single(one => one.isInGameButton && one.m_controlType == type).Object);

    /// <summary>True when that changes anything.</summary>
    private bool Touch(int finger, Vector2 place, bool isDown)
    {
        if (isDown ? !down.Add(finger) : !down.Remove(finger))
            return false;
        if (isDown)
            Feed.BeginTouch(finger, place);
        else
            Feed.EndTouch(finger);
        return true;
    }
}

/*
 * Gives fingers their roles and turns their movement into walking and looking. For each touch,
 * Handle lets SteerWith assign or release the two roles, passes the touch to the taps, and has
 * Record copy its place and motion into the properties that other code reads. The two zones come
 * from DivideScreen, which Handle calls again when they no longer fit the screen. LetGo drops both
 * roles and stops the player, while Forget clears only the state kept here.
 */
namespace Velorn.Game.Player;

/// <summary>
/// Touch controls: one finger walks, one looks, and a short tap uses things. Positions are screen pixels from the bottom
/// left.
/// </summary>
internal sealed class Fingers(Controls player)
{
    /// <summary>In place of a finger's number.</summary>
    public const int None = -1000;

    /// <summary>The halves of the screen for walking and looking. They are swapped for left-handed players.</summary>
    public Controls.ScreenZone LeftPart, RightPart;

    /// <summary>The numbers of the fingers that walk and look.</summary>
    public int Walking { get; private set; } = None;

    public int Looking { get; private set; } = None;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static Fingers? Instance => Controls.Instance?.fingers;

    public Vector2 WalkPlace { get; private set; }

    public Vector2 LookPlace { get; private set; }

    public Vector2 WalkMotion { get; private set; }

    public Vector2 LookMotion { get; private set; }

    private World World => player.World;

    /// <summary>
    /// LeftPart and RightPart are sides of the screen, not roles. This property and LookZone turn
    /// one into the other, so tests for walking or looking must go through them.
    /// </summary>
    private Controls.ScreenZone WalkZone => OptionsController.isLeftHanded ? RightPart : LeftPart;

    private Controls.ScreenZone LookZone => OptionsController.isLeftHanded ? LeftPart : RightPart;

    /// <summary>
    /// The left part is rounded down to whole pixels and the right part takes the rest, so they
    /// fill the width: 1001 pixels at a share of 0.5 give 500 and 501. Handle relies on that sum to
    /// notice a new size. The joystick's place is scaled by the width on both axes: with a page
    /// 1000 wide and a screen 2000 wide, (100, 50) becomes (200, 100).
    /// </summary>
    public void DivideScreen()
    {
        float width = World.Display.Width, height = World.Display.Height;
        var walk = MathF.Floor(width * ControlPlaces.LeftPart);
        var stick = ControlPlaces.Of(ControlsLayoutElement.ControlType.STATIC_MOVE_JOY);
        Controls.staticJoyPos = stick.Middle * width / ControlPlaces.PageSize.X;
        LeftPart = new Controls.ScreenZone(0, 0, walk, height);
        RightPart = new Controls.ScreenZone(walk, 0, width - walk, height);
        player.guiController?.UpdateScreenSize();
        Controls.Hud.UpdateSafeAreaElements();
    }

    /// <summary>
    /// Can be called repeatedly: a joystick already drawn fails the last test, so one in use isn't
    /// pulled back to its centre.
    /// </summary>
    public void ShowFixedJoystick()
    {
        if (!OptionsController.isMoveStickFixed || DeviceInUse.ReplacesTouch || !player.control.MayAct || player.control.IsPaused || player.control.IsWatching
            || !player.health.Lives || player.guiController?.movementJoystick is not { drawing: false } stick)
            return;
        player.guiController.ShowJoystick(GUIController.JoystickType.Movement, Controls.staticJoyPos);
        RestFixedJoystick(stick);
    }

    private static void RestFixedJoystick(GUIController.Joystick stick)
    {
        stick.deltaFromCenter = stick.deltaFromLastDynamicPos = Vector2.Zero;
        stick.dynamicPos = Controls.staticJoyPos;
    }

    public void Handle()
    {
        // Motion counts for one call only; a finger that has gone must not keep moving him or the
        // view.
        LookMotion = WalkMotion = Vector2.Zero;
        var touches = World.Input.Touches;
        // The window's size may have changed.
        if (touches.Count > 0 && (LeftPart.Width + RightPart.Width, LeftPart.Height) != (World.Display.Width, World.Display.Height))
            DivideScreen();
        if (player.control.IsPaused || !player.control.MayAct || DeviceInUse.IsTouch && touches.Count == 0)
        {
            // Otherwise finalMovement would keep its last value after the fingers are gone.
            if (Utils.isMobilePlatform)
                player.finalMovement = Vector3.Zero;
            return;
        }
        for (var i = 0; i < touches.Count; i++)
        {
            // While another device replaces touch, no finger steers, but taps and records go on.
            if (!DeviceInUse.ReplacesTouch)
                SteerWith(touches[i]);
            player.taps.Take(touches[i]);
            Record(touches[i]);
        }
    }

    /// <summary>
    /// Walking is tried before looking, and a finger taken for it can't look as well; this matters
    /// where a fixed joystick lies in the looking zone. FlyWith comes last because it needs to know
    /// whether this touch has just become the looking finger.
    /// </summary>
    private void SteerWith(in Touch touch)
    {
        var began = touch.Phase == TouchPhase.Began;
        if (began && Walking < 0)
            StartWalking(touch);
        if (touch.IsOver && touch.Finger == Walking)
            StopWalking();
        player.taps.Age(touch);
        if (began && Looking < 0 && touch.Finger != Walking && LookZone.Contains(touch.Before))
            StartLooking(touch);
        if (touch.IsOver && touch.Finger == Looking)
            StopLooking(touch.Motion);
        if (began)
            FlyWith(touch);
    }

    private void StartWalking(in Touch touch)
    {
        if (touch.Finger != Looking && CanWalkFrom(touch.Before))
        {
            player.walk.ForgetInput();
            if (player.guiController is { activeScreenLayer: "Moving" })
                player.guiController.SetLayerScreenText("Moving2");
            Walking = touch.Finger;
            WalkPlace = touch.Position;
            if (!OptionsController.isMoveStickFixed)
                player.guiController?.ShowJoystick(GUIController.JoystickType.Movement, touch.Before);
        }
        // Outside the test above: while he is dead, a new touch counts wherever it lands, provided
        // no finger was walking before it.
        if (!player.health.Lives)
            player.respawn.TakeTap();
    }

    /// <summary>A joystick with a place of its own must be touched there. Otherwise a tap on a thing would be a step.</summary>
    private bool CanWalkFrom(Vector2 point) => OptionsController.isMoveStickFixed ? IsOnFixedJoystick(point) : WalkZone.Contains(point);

    /// <summary>It may lie on the side for looking.</summary>
    public bool IsOnFixedJoystick(Vector2 point) =>
        OptionsController.isMoveStickFixed && Vector2.Distance(point, Controls.staticJoyPos) < 2 * player.guiController?.movementJoystick.dynamicRadius;

    private void StopWalking()
    {
        player.walk.LetGo();
        if (player.guiController != null)
        {
            // A fixed joystick stays on the screen and only returns to its centre; a floating one
            // is hidden until a finger walks again.
            if (OptionsController.isMoveStickFixed)
                RestFixedJoystick(player.guiController.movementJoystick);
            else
                player.guiController.HideJoystick(GUIController.JoystickType.Movement);
            if (player.guiController.activeScreenLayer == "Moving")
                player.guiController.SetLayerScreenText("Moving");
        }
        Walking = None;
        WalkMotion = WalkPlace = Vector2.Zero;
    }

    private void StartLooking(in Touch touch)
    {
        player.view.BeginDrag();
        Looking = touch.Finger;
        LookPlace = touch.Position;
        if (player.guiController == null)
            return;
        player.guiController.cameraJoystick.ResetValuesOnDown();
        player.guiController.ShowJoystick(GUIController.JoystickType.Camera, touch.Before);
        if (player.guiController.activeScreenLayer == "Camera")
            player.guiController.SetLayerScreenText("Camera2");
    }

    /// <param name="last">How far it has gone in this frame until it was lifted: a flick may be over after two.</param>
    private void StopLooking(Vector2 last)
    {
        player.view.EndDrag();
        if (player.guiController is { } overlay)
        {
            overlay.cameraJoystick.deltaFromCenter = overlay.cameraJoystick.deltaFromLastDynamicPos = Vector2.Zero;
            if (overlay.activeScreenLayer == "Camera")
                overlay.SetLayerScreenText("Camera");
            overlay.HideJoystick(GUIController.JoystickType.Camera);
        }
        player.firstLesson.EndByTouch();
        player.jetpack.Release();
        // With None here, Record skips the lifted finger, so the motion set below survives: a last
        // move of (30, 0) can still be read from LookMotion after Handle returns.
        Looking = None;
        (LookMotion, LookPlace) = (last, Vector2.Zero);
    }

    private void FlyWith(in Touch touch)
    {
        // A new touch while jump is held and he may not jump starts the jetpack, unless it already
        // thrusts or has been asked for.
        if (player.buttons.IsJumpHeld && !player.jumpKey.MayJump && player.belongings.HasJetPack && !player.jetpack.IsThrusting && !player.jetpack.IsAskedFor)
            player.jetpack.StartSoon();
        // A new looking finger ends a thrust that is under way.
        if (player.jetpack.IsThrusting && touch.Finger == Looking)
        {
            player.jetpack.Release();
            player.jetpack.Forget();
            if (Session.IsDeveloping)
                Log.Info("Stopped using Jetpack");
        }
    }

    /// <summary>The looking finger's movement has been used up.</summary>
    public void ForgetLook() => LookMotion = Vector2.Zero;

    private void Record(in Touch touch)
    {
        if (touch.Finger == Looking)
            (LookPlace, LookMotion) = (touch.Position, touch.Motion);
        else if (touch.Finger == Walking)
            (WalkPlace, WalkMotion) = (touch.Position, touch.Motion);
    }

    /// <summary>Forgets all fingers and stops the player.</summary>
    public void LetGo()
    {
        player.guiController?.movementJoystick.Reset();
        player.guiController?.cameraJoystick.Reset();
        player.movingCharacter = false;
        player.view.EndDrag();
        player.finalMovement = Vector3.Zero;
        Forget();
    }

    public void Forget()
    {
        WalkPlace = WalkMotion = Vector2.Zero;
        LookPlace = LookMotion = Vector2.Zero;
        Walking = Looking = None;
    }
}

namespace Velorn.Game.Player;

/// <summary>A short tap on a switch, a cube or the taser uses it.</summary>
internal sealed class Taps(Controls player)
{
    /// <summary>In seconds.</summary>
    private const float Longest = 0.5f;

    /// <summary>How far the finger may move, in pixels.</summary>
    private const float Drift = 15;

    private const int NoFinger = -1000;

    /// <summary>The touched object, the position, and the time since the touch began.</summary>
    private SceneObject? target;
    private Vector2 place;
    private int finger = NoFinger;
    private float seconds;

    public void Take(in Touch touch)
    {
        // A touch on the joystick or a button doesn't count for what lies behind it.
        if (touch.Phase == TouchPhase.Began && !player.fingerWithinJumpButton && !player.fingerWithinHideTaserButton
            && !player.IsOnFixedJoystick(touch.Position) && Find(touch.Position) is { } begun)
            (target, place, finger, seconds) = (begun, touch.Position, touch.Finger, 0);
        else if (touch.IsOver && target.Exists() && !player.fingerWithinJumpButton && Vector2.Distance(touch.Position, place) < Drift
            && seconds <= Longest && !player.inKinematic && !player.inCameraTransition && player.canControl
            && Find(touch.Position) == target && target.Tag is "Interrupteur" or "Bloc" or "PlayerGun")
            Use(target);
    }

    /// <summary>A tap ends when the finger stays too long or moves.</summary>
    public void Age(in Touch touch)
    {
        if (!target.Exists() || touch.Finger != finger)
            return;
        seconds += player.World.Time.Delta;
        if (seconds > Longest || player.toggleTaserRequestTouch || Vector2.Distance(touch.Position, place) > Drift)
            Cancel();
    }

    public void Cancel() => (target, place, finger, seconds) = (null, Vector2.Zero, NoFinger, 0);

    private SceneObject? Find(Vector2 point)
    {
        if (player.activableController is not { } finder || !finder.Exists()
            || !player.World.Physics.RayCast(player.envCamera.ScreenRay(point), finder.interactionDistance, out var hit, GameLayers.Tapped))
            return null;
        if (hit.Object.Name == "AdditionalInteractionCollider")
            return hit.Object.Parent ?? hit.Object;
        // A tap may miss by as much as the crosshair. Things that only react to shots can't be tapped.
        var (lever, cube, _) = ActivableController.Resolve(hit.Object);
        return lever is { laserOnly: true } ? null : cube?.Object ?? lever?.Object ?? hit.Object;
    }

    private void Use(SceneObject tapped)
    {
        var carried = player.playerHasBloc;
        tapped.SendUpwards("FingerHit");
        if (OptionsController.autoAim && Controls.currentlyAutoAiming)
            player.OnAutoAimExit();
        if (carried)
            ActivableController.activeCube = null;
        if (player.guiController?.IsActiveTutorial("Bloc") == true)
            player.RemoveTutorialNow("Bloc");
        else if (player.guiController?.IsActiveTutorial("Bloc2") == true)
            player.RemoveTutorialNow("Bloc2");
        player.ForgetJump();
        player.currentCameraFingerTouchDelta = Vector2.Zero;
        Cancel();
    }
}

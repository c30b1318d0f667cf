/*
 * Recognises a short tap on an object and uses it on release. TapWith stores the object, place and
 * finger when a touch begins; AgeTap adds up its time and drops the tap once it lasts too long or
 * drifts; TapWith checks again when a touch ends and calls UseTapped. FindTapped names the object
 * at both ends, so that they can be compared. CancelCurrentTapRequest clears the shared state
 * after use or cancellation.
 */
namespace Velorn.Game.Player;

/// <summary>A short tap on a switch, a cube or the taser uses it.</summary>
public sealed partial class Controls
{
    /// <summary>What a tap can hit.</summary>
    private static readonly int m_mobileTouchLayer = GameLayers.Tapped;
    public ActivableController? activableController;

    internal SceneObject? objectAskedToTouch;
    internal Vector2 fingerPositionOnObjectTouch;
    internal int interactionFingerID = NoFinger;
    internal float timeSinceLastTapRequest;

    private void TapWith(in Touch touch)
    {
        // A touch on the joystick or a button doesn't count for what lies behind it.
        if (touch.Phase == TouchPhase.Began && !fingerWithinJumpButton && !fingerWithinHideTaserButton && !IsOnFixedJoystick(touch.Position)
            && FindTapped(touch.Position) is { } begun)
        {
            objectAskedToTouch = begun;
            fingerPositionOnObjectTouch = touch.Position;
            interactionFingerID = touch.Finger;
            timeSinceLastTapRequest = 0;
        }
        else if (touch.IsOver && objectAskedToTouch.Exists() && !fingerWithinJumpButton
            && Vector2.Distance(touch.Position, fingerPositionOnObjectTouch) < TapDrift
            && timeSinceLastTapRequest <= LongestTap && !inKinematic && !inCameraTransition && canControl
            && FindTapped(touch.Position) == objectAskedToTouch
            && objectAskedToTouch.Tag is "Interrupteur" or "Bloc" or "PlayerGun")
        {
            UseTapped(objectAskedToTouch);
        }
    }

    private SceneObject? FindTapped(Vector2 point)
    {
        // The ray reaches no further than activableController does, so without that component
        // nothing can be tapped.
        if (!activableController.Exists()
            || !World.Physics.RayCast(envCamera.ScreenRay(point), activableController.interactionDistance, out var hit, m_mobileTouchLayer))
            return null;
        // A hit on this collider counts as a hit on its parent, or on itself when it has none.
        if (hit.Object.Name == "AdditionalInteractionCollider")
            return hit.Object.Parent ?? hit.Object;
        // A tap may miss by as much as the crosshair. Things that only react to shots can't be tapped.
        var (lever, cube, _) = ActivableController.Resolve(hit.Object);
        // A cube comes before a lever, and any other object stands for itself. A lever with
        // laserOnly gives null, so no tap starts on it.
        return lever is { laserOnly: true } ? null : cube?.Object ?? lever?.Object ?? hit.Object;
    }

    private void UseTapped(SceneObject tapped)
    {
        // Read before the message goes out, since its receivers may change what he carries.
        var carried = playerHasBloc;
        tapped.SendUpwards("FingerHit");
        if (OptionsController.autoAim && currentlyAutoAiming)
            OnAutoAimExit();
        if (carried)
            ActivableController.activeCube = null;
        if (guiController?.IsActiveTutorial("Bloc") == true)
            RemoveTutorialNow("Bloc");
        else if (guiController?.IsActiveTutorial("Bloc2") == true)
            RemoveTutorialNow("Bloc2");
        ForgetJump();
        currentCameraFingerTouchDelta = Vector2.Zero;
        CancelCurrentTapRequest();
    }

    /// <summary>A tap ends when the finger stays too long or moves.</summary>
    private void AgeTap(in Touch touch)
    {
        if (!objectAskedToTouch.Exists() || touch.Finger != interactionFingerID)
            return;
        // Only the finger that began the tap ages it, so a second finger on the screen doesn't
        // double the time.
        timeSinceLastTapRequest += Time.Delta;
        if (timeSinceLastTapRequest > LongestTap || toggleTaserRequestTouch
            || Vector2.Distance(touch.Position, fingerPositionOnObjectTouch) > TapDrift)
            CancelCurrentTapRequest();
    }

    public void CancelCurrentTapRequest()
    {
        objectAskedToTouch = null;
        interactionFingerID = NoFinger;
        fingerPositionOnObjectTouch = Vector2.Zero;
        timeSinceLastTapRequest = 0;
    }
}

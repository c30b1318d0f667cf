/*
 * Each late frame FollowFingers passes the fingers' places to the two sticks, and DrawJoysticks
 * paints them from the same positions. A stick takes part only while its drawing flag is set: Show
 * sets it, and Hide clears it at once for the camera stick but leaves the other to fade out.
 * Follow must come before Measure, which may pull dynamicPos back to the rim; the next frame's
 * movement then counts from there.
 */
namespace Velorn.Game.Hud;

/// <summary>Draws the on-screen joysticks and moves them with the player's fingers.</summary>
public sealed partial class GUIController
{
    /// <summary>As a part of the screen's width.</summary>
    private const float JoystickSize = 0.1f;

    private static readonly Texture ring = OverlayPictures.Ring(Theme.Bone);
    private static readonly Texture knob = OverlayPictures.Disc(Theme.Bone);

    public Joystick movementJoystick = new() { type = JoystickType.Movement };
    public Joystick cameraJoystick = new() { type = JoystickType.Camera };

    public void ShowJoystick(JoystickType type, Vector2 position) => StickOf(type).Show(position);

    public void HideJoystick(JoystickType type) => StickOf(type).Hide();

    private Joystick StickOf(JoystickType type) =>
        type == JoystickType.Movement ? movementJoystick : cameraJoystick;

    private void FollowFingers()
    {
        if (Controls.Instance is not { } player)
            return;
        if (movementJoystick.drawing)
        {
            // With no walking finger the stick keeps its last place, so it fades out where it was
            // left, with no movement.
            var finger = player.fingers.Walking >= 0 ? player.fingers.WalkPlace : movementJoystick.dynamicPos;
            movementJoystick.Follow(finger);
            movementJoystick.Update();
        }
        if (cameraJoystick.drawing)
        {
            cameraJoystick.Follow(player.fingers.LookPlace);
            // Needs the new position from Follow, before Measure shortens it. At a radius of 96
            // pixels and a trigger of 0.1, an axis opens beyond 9.6.
            cameraJoystick.OpenAxes();
            cameraJoystick.Update();
        }
        if (player.control.IsInCinematic)
            return;
        if (movementJoystick.drawing)
            movementJoystick.Measure(staysInside: true);
        if (cameraJoystick.drawing)
            cameraJoystick.Measure(staysInside: OptionsController.isLookSticky);
    }

    private void DrawJoysticks(ImmediateDrawing draw)
    {
        if (Session.HidesInterface)
            return;
        Draw(draw, movementJoystick, hasRing: true);
        Draw(draw, cameraJoystick, hasRing: OptionsController.isLookSticky);
    }

    private static void Draw(ImmediateDrawing draw, Joystick stick, bool hasRing)
    {
        if (!stick.drawing)
            return;
        draw.Tint = Colour.White.WithAlpha(stick.currentAlpha);
        if (hasRing)
            Place(ring, stick.centerPos, stick.scaleCenter);
        Place(knob, stick.dynamicPos, stick.scaleDynamic * 0.5f);
        draw.Tint = Colour.White;

        // Touches have their origin at the bottom, drawings at the top.
        void Place(Texture picture, Vector2 at, float scale)
        {
            // On a screen 1920 wide, the ring is 192 across at scale 1, twice dynamicRadius, so a
            // held knob's centre stops at half the ring's width.
            var side = draw.Width * JoystickSize * scale;
            draw.Texture(new Rect(at.X - side / 2, draw.Height - at.Y - side / 2, side, side), picture);
        }
    }
}

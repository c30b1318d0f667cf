/*
 * Tilts the taser against each turn of its parent, then eases it back to rest. Every late frame
 * adds part of the latest turn to an offset in degrees, limits it and damps it towards zero;
 * enabling starts afresh from the parent's current rotation.
 */
namespace Velorn.Game.Player;

/// <summary>Makes the taser follow the view with a slight delay.</summary>
public sealed class TaserSway : Component
{
    private const float Degrees = 5, CatchUp = 0.09f;

    /// <summary>The delay, as a part of the view's rotation.</summary>
    private const float Lag = 0.25f;

    private Quaternion seen;
    private Vector2 behind, rate;

    protected override void OnEnable()
    {
        seen = Object.Parent?.Rotation ?? Quaternion.Identity;
        behind = rate = Vector2.Zero;
    }

    protected override void OnLateFrame()
    {
        if (Time.Delta <= 0 || Object.Parent is not { } eye)
            return;
        var turned = Angles.ToEuler(Quaternion.Conjugate(seen) * eye.Rotation);
        seen = eye.Rotation;
        // A turn of 8 degrees adds 2 degrees the other way; the clamp below stops fast turns at 5
        // on each axis.
        behind -= new Vector2(Angles.Difference(0, turned.X), Angles.Difference(0, turned.Y)) * Lag;
        behind = Vector2.Clamp(behind, new Vector2(-Degrees), new Vector2(Degrees));
        behind = new Vector2(Smoothing.Damp(behind.X, 0, ref rate.X, CatchUp, Time.Delta), Smoothing.Damp(behind.Y, 0, ref rate.Y, CatchUp, Time.Delta));
        Object.LocalAngles = new Vector3(behind, behind.Y * 0.4f);
    }
}

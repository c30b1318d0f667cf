/*
 * Leads from the player's eye to the cinematic's first picture. TakeView readies player and bands,
 * then FlyToFirstPicture moves the head once a frame and hands over to Begin. Both rely on the
 * start pose that OnCreate stored.
 */
namespace Velorn.Game.Narrative;

/// <summary>Moves the view from the player's eye to the first picture: half a second, in real time.</summary>
public sealed partial class KineScript
{
    private void TakeView(Controls player)
    {
        if (autoDropItem)
            player.belongings.Cube?.DeactivateBloc();
        player.SetInCameraTransition(true);
        Hud.ShowKineBands(skippable);
        if (disableCharacterController)
            player.SetCharacterControllerState(false);
    }

    private IEnumerator<Wait> FlyToFirstPicture(Controls player)
    {
        var eye = player.view.Head;
        var (from, turnedFrom) = (eye.Position, eye.Rotation);
        for (var way = 0f; way < 1; way += 2 * Time.RealDelta * transitionSpeedMultiplier)
        {
            // Eases in and out, with no speed at either end: 0.25 gives about 0.10, 0.5 gives 0.5.
            var eased = way * way * way * (10 + way * (6 * way - 15));
            if (positionTransition)
                eye.Position = AlongArc(from, initialPosition, eased);
            if (rotationTransition)
                eye.Rotation = Quaternion.Slerp(turnedFrom, initialRotation, eased);
            yield return Wait.NextFrame;
            // The cinematic may have ended or been destroyed during the wait; Begin must not start
            // it then.
            if (!playing || !this.Exists())
                yield break;
        }
        Begin(player);
    }

    /// <summary>Interpolates direction and distance separately, around the world's origin.</summary>
    private static Vector3 AlongArc(Vector3 from, Vector3 to, float part)
    {
        var (near, far) = (from.Length(), to.Length());
        if (near < 1e-4f || far < 1e-4f)
            return Vector3.Lerp(from, to, part);
        var angle = MathF.Acos(Math.Clamp(Vector3.Dot(from, to) / (near * far), -1, 1));
        var sine = MathF.Sin(angle);
        // Parallel or opposite directions would make the division below blow up, so the path is
        // straight.
        if (sine < 1e-4f)
            return Vector3.Lerp(from, to, part);
        // At a right angle, halfway, both directions weigh 0.707; distances 2 and 4 give 3.
        var direction = (MathF.Sin((1 - part) * angle) * from / near + MathF.Sin(part * angle) * to / far) / sine;
        return direction * Smoothing.Lerp(near, far, part);
    }
}

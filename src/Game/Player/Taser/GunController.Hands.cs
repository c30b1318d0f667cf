/*
 * Passes the player's movement on to the hands' animator as switches and a speed; without an
 * animator the calls do nothing.
 */
namespace Velorn.Game.Player;

/// <summary>Animates the hands with the player's movement.</summary>
public sealed partial class GunController
{
    public bool IsExaminingTaser() => animator is { State: "Examine" };

    public void PlayerIsWalking(bool state, float speed)
    {
        if (animator == null || Controls.Instance is not { } player)
            return;
        animator.SetSwitch("Walking", state);
        // Brought into the range 0 to 1 by gait: a speed of 5 gives 0.7 when walking, but 3.3, cut
        // to 1, when running.
        animator.SetNumber("Speed", Math.Clamp(speed * (player.posture.IsRunning ? 0.66f : 0.14f), 0, 1));
    }

    public void PlayerIsJumping(bool state) => animator?.SetSwitch("Jumping", state);

    public void PlayerIsFalling(bool state) => animator?.SetSwitch("Falling", state);

    public void PlayerIsReceptioning(bool state) => animator?.SetSwitch("Receptioning", state);

    public void IsUsingJetpack(bool state) => animator?.SetSwitch("Jetpack", state);
}

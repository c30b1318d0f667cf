/*
 * Accepts calls about the player's movement but does nothing with them; only StartReception acts,
 * stopping the jet pack animation if there is a player.
 */
namespace Velorn.Game.Gadgets;

/// <summary>How the hands follow the player's movement.</summary>
public sealed partial class GunController
{
    public bool IsExaminingTaser() => false;

    public void PlayerIsWalking(bool state, float speed) { }

    public void PlayerIsJumping(bool state) { }

    public void PlayerIsFalling(bool state) { }

    public void PlayerIsReceptioning(bool state) { }

    public void IsUsingJetpack(bool state) { }

    public void StartReception() => Controls.Instance?.StopJetPackAnim();
}

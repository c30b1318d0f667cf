namespace Velorn.Game.Player;

/// <summary>Access to <see cref="FloorKind"/>.</summary>
public sealed partial class Controls
{
    public FootStepController.FloorType m_floorTypeOverride => floor.Type;

    public bool playStepSound => finalMovement.Length() >= 0.5f && ground.IsGrounded();

    public void SetFloorTypeOverride(FootStepController.FloorType type) => floor.Change(type);

    /// <summary>The sound the player himself makes on landing.</summary>
    public void PlayReceptionSound()
    {
        if (canControl && jumpKey.HasEverJumped)
            m_audioSource?.PlayOnce(clips.LandingAir);
    }
}

namespace Velorn.Game.Player;

/// <summary>Access to <see cref="FloorKind"/>.</summary>
public sealed partial class Controls
{
    /// <summary>The sound the player himself makes on landing.</summary>
    public void PlayReceptionSound()
    {
        if (control.MayAct && jumpKey.HasEverJumped)
            m_audioSource?.PlayOnce(clips.LandingAir);
    }
}

namespace Velorn.Game.Player;

/// <summary>Dying, and what can cause it.</summary>
public sealed partial class Controls
{
    /// <summary>False from the moment of death; <see cref="IsAlive"/> also asks for health.</summary>
    public bool alive;

    public AudioClip[] deathSounds = [];

    /// <summary>Layers that squash the player.</summary>
    public int defaultLayer;
    public Collider? characterCapsuleCollider;

    /// <summary>Whether anything can harm the player now. Every way to harm him asks first.</summary>
    public bool CanKillPlayer => false;

    public void KillCharacter(bool _physDeath) { }

    public void KillCharacter() => KillCharacter(false);

    public void CheckIfSquashed() { }

    public float GetLevelDeathYLimit() => -15;

    private void CheckDeathHeight()
    {
        if (Object.Position.Y >= GetLevelDeathYLimit() || !CanKillPlayer)
            return;
        AchievementsController.Instance.Unlock("lostInSpace");
        KillCharacter(false);
    }

    public void SetFallableCamera() { }

    public void DiscardFallableCamera() { }

    public AudioClip? GetRandomDeathSound() => null;
}

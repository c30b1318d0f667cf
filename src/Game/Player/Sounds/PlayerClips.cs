namespace Velorn.Game.Player;

/// <summary>What the player is heard with, apart from his steps.</summary>
public sealed class PlayerClips
{
    public AudioClip[] Hurt { get; set; } = [];

    /// <summary>Heard on top of a cry that a beam caused.</summary>
    public AudioClip[] Burn { get; set; } = [];

    public AudioClip[] Death { get; set; } = [];

    public AudioClip? Squash { get; set; }

    public AudioClip? SlowHeartbeat { get; set; }

    public AudioClip? FastHeartbeat { get; set; }

    public AudioClip? Heal { get; set; }

    public AudioClip? HealthPickup { get; set; }

    public AudioClip? AmmoPickup { get; set; }

    public AudioClip? TaserPickup { get; set; }

    public AudioClip[] Reload { get; set; } = [];

    public AudioClip[] Jump { get; set; } = [];

    /// <summary>The air of a jump, as it begins and as it ends.</summary>
    public AudioClip? JumpAir { get; set; }

    public AudioClip? LandingAir { get; set; }

    public AudioClip? Crouch { get; set; }

    public AudioClip? StandUp { get; set; }

    public AudioClip? SprintStart { get; set; }

    public AudioClip? SprintLoop { get; set; }

    public AudioClip? SprintStop { get; set; }

    public AudioClip? JetPackPickup { get; set; }

    public AudioClip? JetPackStart { get; set; }

    /// <summary>When it starts again before he has landed.</summary>
    public AudioClip? JetPackRestart { get; set; }

    public AudioClip? JetPackLoop { get; set; }

    public AudioClip? JetPackStop { get; set; }

    public AudioClip? JetPackOverheated { get; set; }

    public AudioClip? JetPackLowFuel { get; set; }
}

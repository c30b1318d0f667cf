namespace Velorn.Game.Player;

/// <summary>The player's sounds, except his steps.</summary>
public sealed class PlayerClips
{
    public AudioClip[] Hurt { get; set; } = [];

    /// <summary>Played in addition to a cry when a laser hurts him.</summary>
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

    /// <summary>The rush of air at the start and the end of a jump.</summary>
    public AudioClip? JumpAir { get; set; }

    public AudioClip? LandingAir { get; set; }

    public AudioClip? Crouch { get; set; }

    public AudioClip? StandUp { get; set; }

    public AudioClip? SprintStart { get; set; }

    public AudioClip? SprintLoop { get; set; }

    public AudioClip? SprintStop { get; set; }

    public AudioClip? JetPackPickup { get; set; }

    public AudioClip? JetPackStart { get; set; }

    /// <summary>For starting the jetpack again before landing.</summary>
    public AudioClip? JetPackRestart { get; set; }

    public AudioClip? JetPackLoop { get; set; }

    public AudioClip? JetPackStop { get; set; }

    public AudioClip? JetPackOverheated { get; set; }

    public AudioClip? JetPackLowFuel { get; set; }
}

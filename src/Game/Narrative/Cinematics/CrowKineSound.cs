/*
 * Plays the assigned clip through the assigned source, and does nothing without a source; the
 * sealed types add no behaviour.
 */
namespace Velorn.Game.Narrative;

/// <summary>Plays a crow's sound during a cinematic.</summary>
public abstract class CrowKineSound : Component
{
    public AudioClip? cry;
    public AudioSource? source;

    public void PlayCrowKineSound() => source?.Play(cry);
}

public sealed class Crows1KKineSound : CrowKineSound;

public sealed class Crows2KineSound : CrowKineSound;

public sealed class Crows3KineSound : CrowKineSound;

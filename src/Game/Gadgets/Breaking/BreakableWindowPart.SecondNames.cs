namespace Velorn.Game.Gadgets;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class BreakableWindowPart
{
    public AudioClip[] m_impactSounds = [];
    public void SetAsBroken(bool _state) => m_associatedWindow?.SetAsBroken(_state);
    public void PlayCollisionSound() => Rubble.PlayOne(m_audioSource, m_collisionSounds);
    public void PlayImpactSound() => Rubble.PlayOne(m_audioSource, m_impactSounds);
}

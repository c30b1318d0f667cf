/*
 * Puts a generator straight into a given state, without the timed switching routines.
 * SetupFromSave first returns it to a whole, running one, then explodes it or turns it off, and
 * finally restores its hp.
 */
namespace Velorn.Game.Gadgets;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class GeneratorController
{
    public bool IsExploded() => isExploded;
    public void DestroyMe() => Object.Destroy();

    public void SetupFromSave(bool _exploded, bool _isOn, float _hp)
    {
        ResetBeforeLoadInstant();
        if (_exploded)
            ExplodeInstant();
        else if (!_isOn)
            TurnOffInstant();
        // Set after the reset, which puts hp back to WholeHp. With a saved 1 of 2, ShowDamage
        // leaves lamp 0 dark, as 0 < 2 - 1.
        hp = _hp;
        ShowDamage();
    }

    public void TurnOffInstant()
    {
        m_isOn = false;
        Dress(offMaterials);
        m_vfxHolder?.SetActive(false);
        StopSounds();
    }

    public void ResetBeforeLoadInstant()
    {
        // Comes first, or a half-finished switching routine could still change materials, effects
        // and sound afterwards.
        StopAllRoutines();
        hp = WholeHp;
        StopSounds();
        RemoveImpacts();
        SetHitColliders(true);
        RemoveExplosion();
        m_isOn = true;
        isExploding = broken = isExploded = false;
        Dress(onMaterials);
        m_vfxHolder?.SetActive(true);
        Hum();
        ShowDamage();
        foreach (var window in m_breakableWindows)
        {
            if (window.Exists())
                window.UnbreakInstant();
        }
    }

    private void StopSounds()
    {
        idleAudioSource?.Stop();
        hitAudioSource?.Stop();
        explosionAudioSource?.Stop();
    }
}

namespace Velorn.Game.Gadgets;

/// <summary>
/// A machine that hums and feeds others, can be switched off and on, and explodes when it has been shot often enough.
/// What the explosion does stands beside this file.
/// </summary>
public sealed partial class GeneratorController : KineEventTarget, IShotTarget
{
    private const float WholeHp = 2;

    /// <summary>Hears of the explosion.</summary>
    public GeneratorGroupController? group;
    public bool m_isOn = true;

    /// <summary>What feels the shots.</summary>
    public Collider? hitCollider1, hitCollider2;

    /// <summary>Its effects are hidden while the game stands still.</summary>
    public bool m_paused;

    public AudioSource? idleAudioSource, hitAudioSource, explosionAudioSource;
    public AudioClip? turnOnSound, turnOffSound, loopIdleSound, hitSound, explosionSound;
    public Material[] offMaterials = [], onMaterials = [], explodedMaterials = [];

    /// <summary>Each hit takes one.</summary>
    public float hp = WholeHp;
    public MeshRenderer? m_renderer;

    /// <summary>Holds what shows that it runs.</summary>
    public SceneObject? m_vfxHolder;

    private Routine? switching;

    protected override void OnEnable()
    {
        Dress(m_isOn ? onMaterials : offMaterials);
        m_vfxHolder?.SetActive(m_isOn);
        if (m_isOn)
            Hum();
    }

    protected override void OnFrame()
    {
        if (!m_isOn)
            return;
        var standsStill = Time.Scale == 0;
        if (standsStill == m_paused)
            return;
        m_paused = standsStill;
        m_vfxHolder?.SetActive(!standsStill);
    }

    /// <summary>Switches it off or on.</summary>
    public override void Activate()
    {
        if (m_isOn)
            TurnOffNow();
        else
            TurnOnNow();
        ReportToKine();
    }

    public void TurnOnNow() => Switch(true, TurnOnRoutine());

    public void TurnOffNow() => Switch(false, TurnOffRoutine());

    void IShotTarget.OnShot(Vector3 point, Vector3 direction) => OnHit();

    public void OnHit()
    {
        hp--;
        hitAudioSource?.PlayOnce(hitSound);
        if (hp <= 0 && !isExploding && !broken)
            Explode();
    }

    public void DestroyMe() => Object.Destroy();

    public void SetupFromSave(bool _exploded, bool _isOn, float _hp)
    {
        ResetBeforeLoadInstant();
        if (_exploded)
            ExplodeInstant();
        else if (!_isOn)
            TurnOffInstant();
        hp = _hp;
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
        foreach (var window in m_breakableWindows)
        {
            if (window.Exists())
                window.UnbreakInstant();
        }
    }

    private void Switch(bool isOn, IEnumerator<Wait> routine)
    {
        // What has exploded does not run again.
        if (isExploding || broken)
            return;
        m_isOn = isOn;
        StopRoutine(switching);
        switching = StartRoutine(routine);
    }

    private IEnumerator<Wait> TurnOnRoutine()
    {
        Dress(onMaterials);
        Sound(turnOnSound);
        yield return Wait.RealSeconds(0.2f);
        m_vfxHolder?.SetActive(true);
        yield return Wait.RealSeconds(0.8f);
        Hum();
    }

    private IEnumerator<Wait> TurnOffRoutine()
    {
        Dress(offMaterials);
        Sound(turnOffSound);
        yield return Wait.RealSeconds(0.2f);
        m_vfxHolder?.SetActive(false);
    }

    private void Hum()
    {
        if (idleAudioSource == null)
            return;
        idleAudioSource.Loop = true;
        idleAudioSource.Play(loopIdleSound);
    }

    private void Sound(AudioClip? clip)
    {
        if (idleAudioSource == null)
            return;
        idleAudioSource.Stop();
        idleAudioSource.Loop = false;
        idleAudioSource.Play(clip);
    }

    private void StopSounds()
    {
        idleAudioSource?.Stop();
        hitAudioSource?.Stop();
        explosionAudioSource?.Stop();
    }

    private void Dress(Material[] materials)
    {
        if (m_renderer.Exists() && materials.Length > 0)
            m_renderer.Materials = materials;
    }
}

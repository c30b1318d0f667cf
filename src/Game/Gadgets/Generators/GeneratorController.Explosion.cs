/*
 * Breaks the generator, either with a timed explosion or at once. Explode starts a routine that
 * copies the blast, breaks the windows and puts the machine into its broken state, then runs
 * OnExplode for the consequences and EndExplosion to close. ExplodeInstant reaches the same broken
 * state but sends no consequences. Both stop running routines first, and hasTold keeps one
 * explosion from sending its consequences twice.
 */
namespace Velorn.Game.Gadgets;

public sealed partial class GeneratorController
{
    private const float Force = 60;

    /// <summary>Copied for each explosion. Its parent's position is the centre.</summary>
    public SceneObject? explosion1;
    public SceneObject? m_explosionHolder;

    /// <summary>The explosion throws the windows' shards; otherwise they break quietly.</summary>
    public bool usePhysics = true;
    public BreakableWindowController?[] m_breakableWindows = [];

    public Messenger[] onExplodeElements = [];
    public SceneObject?[] activateOnExplode = [], destroyOnExplode = [], enableOnExplode = [];
    public EventList m_onExplode = new();

    /// <summary>Send the messages in real time.</summary>
    public bool explodeMessagesIgnoreTimeScale;

    /// <summary>True as soon as the explosion starts.</summary>
    public bool broken;
    public bool isExploding;

    /// <summary>True when the explosion and its consequences are over.</summary>
    public bool isExploded;

    /// <summary>
    /// True once OnExplode has run for the present explosion; Explode clears it, so a further
    /// explosion sends everything again.
    /// </summary>
    private bool hasTold;

    public void Explode()
    {
        isExploding = true;
        hasTold = false;
        StopAllRoutines();
        StartRoutine(ExplodeRoutine());
    }

    /// <summary>Sets the exploded state without an explosion.</summary>
    public void ExplodeInstant()
    {
        // An explosion under way is cut off here, and this method does not send what it had still
        // to send.
        StopAllRoutines();
        foreach (var window in m_breakableWindows)
        {
            if (window.Exists())
                window.FakeBreak();
        }
        Break();
        idleAudioSource?.Stop();
        // The stopped routine can no longer clear its copy of the blast, so that is done here.
        RemoveExplosion();
        (isExploding, isExploded) = (false, true);
    }

    private IEnumerator<Wait> ExplodeRoutine()
    {
        if (m_explosionHolder.Exists() && explosion1.Exists())
        {
            var blast = explosion1.Copy(m_explosionHolder);
            (blast.LocalPosition, blast.LocalScale) = (Vector3.Zero, Vector3.One);
            blast.SetActive(true);
        }
        foreach (var window in m_breakableWindows)
        {
            if (!window.Exists())
                continue;
            if (usePhysics)
                window.ExplosionOccured(m_explosionHolder?.Position ?? Object.Position, Force);
            else
                window.FakeBreak();
        }
        Break();
        explosionAudioSource?.PlayOnce(explosionSound);
        idleAudioSource?.Stop();
        idleAudioSource?.PlayOnce(turnOffSound);
        // The look changes at 0 seconds, the consequences follow at 0.5 and the explosion counts
        // as over at 0.6. The copy goes 5 seconds later, in game time whatever
        // explodeMessagesIgnoreTimeScale says.
        yield return Pause(0.5f);
        OnExplode();
        yield return Pause(0.1f);
        EndExplosion();
        yield return Wait.Seconds(5);
        RemoveExplosion();
    }

    /// <summary>If it is disabled during the explosion, the consequences follow at once.</summary>
    protected override void OnDisable()
    {
        // Disabling only this component, with its object still active, does not count. After
        // EndExplosion isExploding is false, so a later disabling does nothing.
        if (isExploding && !Object.ActiveInHierarchy)
            CallLater(nameof(EndExplosion), 0);
    }

    public void EndExplosion()
    {
        // In the routine's normal course OnExplode has already run; a call that comes sooner, as
        // from OnDisable, must still send the consequences.
        if (!hasTold)
            OnExplode();
        (isExploding, isExploded) = (false, true);
    }

    /// <summary>
    /// At half game speed a pause of 0.5 seconds takes one real second, unless real time is asked
    /// for.
    /// </summary>
    private Wait Pause(float seconds) => explodeMessagesIgnoreTimeScale ? Wait.RealSeconds(seconds) : Wait.Seconds(seconds);

    private void Break()
    {
        m_isOn = m_paused = false;
        broken = true;
        m_vfxHolder?.SetActive(false);
        Dress(explodedMaterials);
        ShowDamage();
        RemoveImpacts();
        SetHitColliders(false);
    }

    private void OnExplode()
    {
        // Set before anything is sent: if a consequence disables this object, the EndExplosion
        // that follows will not send them again.
        hasTold = true;
        foreach (var one in activateOnExplode)
        {
            // Cinematics are activated by message, like other devices.
            if (one.Exists())
                one.Send(nameof(Activate));
        }
        foreach (var one in destroyOnExplode)
        {
            if (one.Exists())
                one.Destroy();
        }
        foreach (var one in enableOnExplode)
        {
            if (one.Exists())
                one.SetActive(true);
        }
        foreach (var message in onExplodeElements)
            message.Send();
        m_onExplode.Fire();
        group?.OnGeneratorExplode(this);
        Dress(explodedMaterials);
    }

    private void RemoveImpacts()
    {
        if (!hitCollider1.Exists())
            return;
        Impact.RemoveFrom(hitCollider1.Object);
        if (hitCollider2.Exists())
            Impact.RemoveFrom(hitCollider2.Object);
    }

    private void SetHitColliders(bool state)
    {
        if (hitCollider1.Exists())
            hitCollider1.Object.SetActive(state);
        if (hitCollider2.Exists())
            hitCollider2.Object.SetActive(state);
    }

    private void RemoveExplosion()
    {
        // Takes whatever child stands first under the holder; an empty holder is left alone.
        if (m_explosionHolder.Exists() && m_explosionHolder.Children.Count > 0)
            m_explosionHolder.Children[0].Destroy();
    }
}

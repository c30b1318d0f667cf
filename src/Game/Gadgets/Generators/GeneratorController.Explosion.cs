namespace Velorn.Game.Gadgets;

public sealed partial class GeneratorController
{
    private const float Force = 60;

    /// <summary>Made anew below its holder for each explosion. The holder's place is the middle of the blast.</summary>
    public SceneObject? explosion1;
    public SceneObject? m_explosionHolder;

    /// <summary>The blast throws the windows' shards; otherwise they just break.</summary>
    public bool usePhysics = true;
    public BreakableWindowController?[] m_breakableWindows = [];

    public Messenger[] onExplodeElements = [];
    public SceneObject?[] activateOnExplode = [], destroyOnExplode = [], enableOnExplode = [];
    public EventList m_onExplode = new();

    /// <summary>What follows the explosion also comes while the game stands still.</summary>
    public bool explodeMessagesIgnoreTimeScale;

    /// <summary>From the first moment of its explosion on.</summary>
    public bool broken;
    public bool isExploding;

    /// <summary>All that follows the explosion has happened.</summary>
    public bool isExploded;

    private bool hasTold;

    public bool IsExploded() => isExploded;

    public void Explode()
    {
        isExploding = true;
        hasTold = false;
        StopAllRoutines();
        StartRoutine(ExplodeRoutine());
    }

    /// <summary>As it looks after an explosion, without one.</summary>
    public void ExplodeInstant()
    {
        StopAllRoutines();
        foreach (var window in m_breakableWindows)
        {
            if (window.Exists())
                window.FakeBreak();
        }
        Break();
        idleAudioSource?.Stop();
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
        yield return Pause(0.5f);
        OnExplode();
        yield return Pause(0.1f);
        EndExplosion();
        yield return Wait.Seconds(5);
        RemoveExplosion();
    }

    /// <summary>What follows the explosion also comes when the generator is put away before.</summary>
    protected override void OnDisable()
    {
        if (isExploding && !Object.ActiveInHierarchy)
            CallLater(nameof(EndExplosion), 0);
    }

    public void EndExplosion()
    {
        if (!hasTold)
            OnExplode();
        (isExploding, isExploded) = (false, true);
    }

    private Wait Pause(float seconds) => explodeMessagesIgnoreTimeScale ? Wait.RealSeconds(seconds) : Wait.Seconds(seconds);

    private void Break()
    {
        m_isOn = m_paused = false;
        broken = true;
        m_vfxHolder?.SetActive(false);
        Dress(explodedMaterials);
        RemoveImpacts();
        SetHitColliders(false);
    }

    private void OnExplode()
    {
        hasTold = true;
        foreach (var one in activateOnExplode)
        {
            // A cinematic answers the message like any other device.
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
        if (m_explosionHolder.Exists() && m_explosionHolder.Children.Count > 0)
            m_explosionHolder.Children[0].Destroy();
    }
}

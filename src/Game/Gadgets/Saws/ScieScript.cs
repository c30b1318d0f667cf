namespace Velorn.Game.Gadgets;

/// <summary>
/// A hazard that goes to and fro and hurts whom it touches: a saw's blade, which spins, or a wooden horse, which rides
/// up and down. Off, it only stands in the way.
/// </summary>
public sealed partial class ScieScript : KineEventTarget, IRemembersStart
{
    private const int Damage = 50;

    /// <summary>Seconds before it hurts again.</summary>
    private const float HitPause = 1;

    /// <summary>A saw that was not there grows to its size in this time.</summary>
    private const float GrowTime = 0.4f;

    private bool isSetUp;

    public bool activated;
    public bool doesDamage = true;

    /// <summary>It may hurt now.</summary>
    public bool canHit;

    /// <summary>Told whenever it has hurt a player who lives on.</summary>
    public EventList onHit = new();

    /// <summary>Whoever is in here is hurt.</summary>
    public BoxCollider? m_boxCollider;

    protected override void OnStart()
    {
        SetUp();
        canHit = true;
        if (activated)
            RunUp();
        else
            Enabled = false;
    }

    protected override void OnFrame()
    {
        if (activated && movingSaw)
            Travel();
    }

    public void TurnOn()
    {
        if (!activated)
            Activate();
    }

    public void TurnOff()
    {
        if (activated)
            Deactivate();
    }

    public override void Activate()
    {
        if (activated)
        {
            Stop();
        }
        else
        {
            SetUp();
            Appear();
            RunUp();
        }
        ReportToKine();
    }

    public override void Deactivate()
    {
        if (activated)
            Stop();
        else
            Activate();
    }

    /// <summary>The player ran into it.</summary>
    public void HitPlayerNow()
    {
        if (!canHit || !doesDamage || Controls.Instance is not { inKinematic: false } player || !player.IsAlive())
            return;
        player.DamageCharacter(Damage);
        canHit = false;
        CallLater(nameof(CanHitNow), HitPause);
        if (player.IsAlive())
            onHit.Fire();
        else
            AchievementsController.Instance.Unlock(isHorse ? "horseRider" : "sawMassacre");
    }

    public void CanHitNow() => canHit = true;

    /// <summary>Who stays in it is hurt again and again.</summary>
    protected override void OnTriggerStay(Collider other)
    {
        if (activated && other.Object.Tag == "Player")
            HitPlayerNow();
    }

    protected override void OnTriggerEnter(Collider other) => OnTriggerStay(other);

    protected override void OnDisable()
    {
        if (activated)
            Stop();
    }

    private void RunUp()
    {
        deactivateOnNextWaypoint = false;
        canHit = Enabled = activated = true;
        ShowRunning();
        SetBodies(isRunning: true);
    }

    private void Stop()
    {
        deactivateOnNextWaypoint = Enabled = canHit = activated = false;
        ShowStopped();
        SetBodies(isRunning: false);
    }

    /// <summary>A saw that stands still can be touched and climbed.</summary>
    private void SetBodies(bool isRunning)
    {
        if (m_collision != null)
            m_collision.Enabled = !isRunning;
        if (additionalOffCollider != null)
            additionalOffCollider.Enabled = !isRunning;
        if (m_boxCollider != null)
            m_boxCollider.Enabled = isRunning || isHorse;
    }

    private void Appear()
    {
        if (Object.ActiveInHierarchy)
            return;
        var size = Object.LocalScale;
        Object.LocalScale = new Vector3(0.01f);
        Object.SetActive(true);
        Object.TweenScale(size, GrowTime);
    }
}

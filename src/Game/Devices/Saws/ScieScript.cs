namespace Velorn.Game.Devices;

/// <summary>
/// A moving hazard: a saw with a rotating blade, or a wooden horse that rocks. While
/// off, it is just an obstacle.
/// </summary>
public sealed partial class ScieScript : KineEventTarget, IRemembersStart
{
    /// <summary>Seconds between two damages.</summary>
    private const float HitPause = 1;

    /// <summary>Seconds in which an inactive saw grows to its size.</summary>
    private const float GrowTime = 0.4f;

    private bool isSetUp;

    public bool activated;
    public bool doesDamage = true;
    public int damage = 50;

    /// <summary>It can damage the player now.</summary>
    public bool canHit;

    /// <summary>Fired when it has hurt the player without killing him.</summary>
    public EventList onHit = new();

    /// <summary>The damage zone.</summary>
    public BoxCollider? m_boxCollider;

    private HarmKind Kind => isHorse ? HarmKind.Horse : HarmKind.Saw;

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

    protected override bool ActsByRecord => true;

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

    /// <summary>Called when the player runs into it.</summary>
    public void HitPlayerNow()
    {
        if (!canHit || !doesDamage || Controls.Instance is not { control.IsInCinematic: false } player || !player.health.IsAlive)
            return;
        player.health.Damage(damage, m_boxCollider is { } danger ? Harm.Within(Kind, danger.Bounds) : new Harm(Kind, Object.Position));
        PauseHitting();
        if (player.health.IsAlive)
        {
            if (!isHorse)
                ThrowBack(player);
            onHit.Fire();
        }
        else
        {
            AchievementsController.Instance.Unlock(isHorse ? "horseRider" : "sawMassacre");
        }
    }

    /// <summary>To the side he came from: there he sees what it was, and nobody walks through a blade.</summary>
    private void ThrowBack(Controls player)
    {
        const float Walks = 1;
        var side = Controls.Unit(Object.Right with { Y = 0 });
        var way = Vector3.Dot(player.walk.OwnMovement, side);
        if (MathF.Abs(way) < Walks)
            way = Vector3.Dot(Object.Position - player.Object.Position, side);
        player.walk.ThrowBack(way > 0 ? -side : side);
    }

    public void PauseHitting()
    {
        canHit = false;
        CancelCalls(nameof(CanHitNow));
        CallLater(nameof(CanHitNow), HitPause);
    }

    public void CanHitNow() => canHit = true;

    /// <summary>Repeats the damage while the player stays inside.</summary>
    protected override void OnTriggerStay(Collider other)
    {
        if (activated && other.Object.Tag == "Player")
            HitPlayerNow();
    }

    protected override void OnTriggerEnter(Collider other) => OnTriggerStay(other);

    /// <summary>Hidden while it ran, it runs on.</summary>
    protected override void OnEnable()
    {
        if (activated && isSetUp)
            ShowRunning();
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

    /// <summary>Solid while it is off, so that it can be climbed.</summary>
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

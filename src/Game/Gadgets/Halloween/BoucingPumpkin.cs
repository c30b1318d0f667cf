namespace Velorn.Game.Gadgets;

/// <summary>A pumpkin that hops towards the player and is destroyed by shots.</summary>
public sealed class BoucingPumpkin : Component
{
    private const float Lowest = -5;
    private const int Bite = 20;

    /// <summary>The remains, which stay.</summary>
    public SceneObject? explosion;
    public RigidBody? rb;
    public SceneObject? targetT;
    public float moveForce = 1;
    public float moveToTargetForce = 10;
    public Light? dynamicLight;
    public float maxVelocity = 30;

    /// <summary>Seconds between two looks at how far it came, and for which it then goes round what is in its way.</summary>
    private const float Patience = 0.6f, Detour = 1.5f;

    /// <summary>The part of its greatest speed below which it is stuck.</summary>
    private const float Stuck = 0.25f;

    private bool isGone;
    private Vector3 lastPlace;
    private float untilLook = Patience, detourLeft;
    private int side = 1;

    protected override void OnStart()
    {
        rb ??= Get<RigidBody>();
        targetT = Controls.Instance?.Object;
    }

    public void OnSpawn(float _generalSpeed, float _toPlayerSpeed, float _maxVel)
    {
        (moveForce, moveToTargetForce, maxVelocity) = (_generalSpeed, _toPlayerSpeed, _maxVel);
        rb ??= Get<RigidBody>();
        if (rb != null)
            rb.IsKinematic = false;
        if (dynamicLight != null)
        {
            dynamicLight.Enabled = OptionsController.m_lightingLevel > 0;
            dynamicLight.Mode = OptionsController.m_lightingLevel > 1 ? LightMode.Pixel : LightMode.Automatic;
        }
        Object.SetActive(true);
        rb?.AddImpulse(new Vector3(30 * Any(), -3, 30 * Any()));
    }

    protected override void OnFrame()
    {
        if (rb != null && rb.Velocity.Length() > maxVelocity)
            rb.Velocity = Vector3.Normalize(rb.Velocity) * maxVelocity;
        if (Object.Position.Y < Lowest)
            LaserHit();
        else
            GoRoundObstacles();
    }

    /// <summary>At rest against something it touches nothing new, and would never hop again.</summary>
    private void GoRoundObstacles()
    {
        detourLeft -= Time.Delta;
        untilLook -= Time.Delta;
        if (untilLook > 0)
            return;
        untilLook = Patience;
        var moved = (Object.Position - lastPlace) * new Vector3(1, 0, 1);
        lastPlace = Object.Position;
        if (moved.Length() > Stuck * maxVelocity * Patience)
            return;
        // The other way, if this one did not help.
        side = -side;
        detourLeft = Detour;
        rb?.AddImpulse(Vector3.UnitY * moveForce);
        ImpulseTowardsTarget(moveToTargetForce);
    }

    protected override void OnContactEnter(Contact contact)
    {
        if (isGone)
            return;
        if (contact.Object.Tag == "Player")
        {
            PlayerHealth.Instance?.Damage(Bite, new Harm(HarmKind.Pumpkin, Object.Position));
            isGone = true;
            HalloweenManager.OnPumpkinDestroyedByTouchingPlayer(this);
            Object.Destroy();
            return;
        }
        rb?.AddImpulseAt(contact.Normal * moveForce, contact.Point);
        ImpulseTowardsTarget(moveToTargetForce);
        if (contact.Object.Name == KillZones.Name)
            LaserHit();
    }

    public void ImpulseTowardsTarget(float _force)
    {
        if (!targetT.Exists())
            return;
        var way = Vector3.Normalize(targetT.Position - Object.Position);
        if (detourLeft > 0)
            way = Vector3.Transform(way, Angles.FromEuler(0, side * 80, 0));
        rb?.AddImpulse(way * moveToTargetForce);
    }

    /// <summary>Shot, or out of the level.</summary>
    public void LaserHit() => Burst(HalloweenManager.OnPumpkinDestroyedByPlayer);

    /// <summary>It ran into a beam.</summary>
    public void BurnAway() => Burst(HalloweenManager.OnPumpkinBurnt);

    private void Burst(Action<BoucingPumpkin> tell)
    {
        if (isGone)
            return;
        isGone = true;
        tell(this);
        if (explosion.Exists())
        {
            explosion.SetParent(null);
            explosion.SetActive(true);
        }
        Object.Destroy();
    }

    protected override void OnDestroy()
    {
        if (AimAssist.Instance is { } aimAssist && aimAssist.Target == Object)
            aimAssist.Leave();
    }

    private static float Any() => Random.Shared.NextSingle() * 2 - 1;
}

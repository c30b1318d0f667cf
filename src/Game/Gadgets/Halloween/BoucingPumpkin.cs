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

    private bool isGone;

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
    }

    protected override void OnContactEnter(Contact contact)
    {
        if (isGone)
            return;
        if (contact.Object.Tag == "Player")
        {
            Controls.Instance?.DamageCharacter(Bite);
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
        if (targetT.Exists())
            rb?.AddImpulse(Vector3.Normalize(targetT.Position - Object.Position) * moveToTargetForce);
    }

    /// <summary>Shot, burnt by a laser, or out of the level: destroys it.</summary>
    public void LaserHit()
    {
        if (isGone)
            return;
        isGone = true;
        HalloweenManager.OnPumpkinDestroyedByPlayer(this);
        if (explosion.Exists())
        {
            explosion.SetParent(null);
            explosion.SetActive(true);
        }
        Object.Destroy();
    }

    protected override void OnDestroy()
    {
        if (Controls.Instance is { } player && player.autoAimObject == Object)
            player.OnAutoAimExit();
    }

    private static float Any() => Random.Shared.NextSingle() * 2 - 1;
}

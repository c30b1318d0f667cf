namespace Velorn.Game.Devices;

/// <summary>A platform, lift or smasher on its way from one path node to the next.</summary>
public sealed class MovingPlatformController : KineEventTarget
{
    /// <summary>How far it went in its last step; zero when standing.</summary>
    public Vector3 currentVelocity;

    public bool currentlyMoving;
    public Collider? platformCollider;

    /// <summary>Metres a second.</summary>
    public float movingSpeed;

    /// <summary>The speed with the factors of the path node and of speed-run mode.</summary>
    public float rawUnitsPerSecond;

    public float accelerationMultiplier = 1;
    public float verticalBoostMultiplier = 1;

    /// <summary>-1 or less: no cap.</summary>
    public float maxVerticalJumpPositiveBoost = -1;

    public float speedrunModeMultiplier = 1;

    /// <summary>The path node it moves to.</summary>
    public SceneObject? currentWaypoint;

    /// <summary>Written by the player.</summary>
    public bool playerOnThisPlatform;

    public bool IsActivated { get; private set; }

    public float GetRemainingDistance() =>
        currentWaypoint.Exists() ? Vector3.Distance(Object.Position, currentWaypoint.Position) : 0;

    /// <summary>Lifts come when they are called, not for a cinematic.</summary>
    public override bool ActsInKine => Object.Tag != "Lift";

    public override void Activate()
    {
        IsActivated = !IsActivated;
        ReportToKine();
    }
}

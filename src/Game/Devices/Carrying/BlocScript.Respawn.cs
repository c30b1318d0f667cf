namespace Velorn.Game.Devices;

/// <summary>What is lost comes back: to the last plate it lay on, or to where it stood at first.</summary>
public sealed partial class BlocScript
{
    private const float HeightCheckInterval = 2;
    private static readonly Vector3 smallest = new(0.01f);

    /// <summary>Below this it is lost.</summary>
    public float respawnHeight = -15;

    /// <summary>Otherwise it is gone for good when it is lost.</summary>
    public bool m_authorizeRespawn = true;

    public bool m_ignoresKillZones;
    public List<SceneObject> killZonesToIgnore = [];

    public Vector3 respawnPosition;
    public Vector3 respawEulerAngles;
    public Vector3 respawnPosOffsetFromInitialPos;

    /// <summary>It goes back to its last plate.</summary>
    public bool useSwitchPosRespawn = true;

    /// <summary>It goes back to a place above that plate.</summary>
    public bool useSafeSwitchPos;
    public Vector3 respawnPosOffsetFromSafeSwitchPos = new(0, 1.8f, 0);

    /// <summary>Where and how it last pressed a plate; zero while it has not pressed any.</summary>
    public Vector3 lastBlocSwitchActivatedPosition;
    public Vector3 lastBlocSwitchActivatedRotation;
    public Vector3 lastBlocSwitchSafePosition;

    /// <summary>Goes before every other place.</summary>
    public SceneObject? m_overrideRespawnPoint;

    public bool isRespawning;

    private bool firstInitSinceLevelLoad = true;
    private Vector3 targetScale = Vector3.One;

    private BlocSwitchScript? restsOn;

    private bool HasPlate => lastBlocSwitchActivatedPosition != Vector3.Zero;

    /// <summary>Once a level load, remembers where the object comes back.</summary>
    public void FirstInitAfterLevelLoad()
    {
        if (!firstInitSinceLevelLoad)
            return;
        firstInitSinceLevelLoad = false;
        (respawnPosition, respawEulerAngles) = (Object.Position, Object.WorldAngles);
    }

    /// <summary>A plate went down under it.</summary>
    internal void RestOn(BlocSwitchScript plate) => restsOn = plate;

    internal void RememberPlate(Vector3 plate)
    {
        if (activated)
            return;
        (lastBlocSwitchActivatedPosition, lastBlocSwitchActivatedRotation) = (Object.Position, Object.WorldAngles);
        lastBlocSwitchSafePosition = plate + new Vector3(0, respawnPosOffsetFromSafeSwitchPos.Y, 0);
    }

    /// <summary>Nothing else tells a plate that its weight is no more.</summary>
    private void LeavePlate()
    {
        if (restsOn.Exists())
            restsOn.Leave(this);
        restsOn = null;
    }

    private void WatchHeight()
    {
        CancelCalls(nameof(CheckForRespawn));
        CallRepeatedly(nameof(CheckForRespawn), HeightCheckInterval, HeightCheckInterval);
    }

    public void CheckForRespawn()
    {
        if (!activated && Object.Position.Y < respawnHeight)
            RespawnOrEnd();
    }

    private void RespawnOrEnd()
    {
        StuckWatch.SeeHimFail();
        if (m_authorizeRespawn)
            RespawnCubeNow();
        else
            DestroyMe();
    }

    /// <summary>Brings it back, out of the player's hands too. It grows into view.</summary>
    public void RespawnCubeNow()
    {
        if (isRespawning || m_isDisappearing || Player is not { } player || !player.IsAlive())
            return;
        isRespawning = true;
        Impact.RemoveFrom(Object);
        if (IsOffered)
            ActivableController.Instance?.RemoveActivationIconFromCurrentObject();
        var (place, angles) = RespawnPose();
        DeactivateBloc(false);
        PutAt(AboveOthers(place), angles);
        // Nothing touches it before it has its size.
        if (m_rigidbody.Exists())
            m_rigidbody.IsKinematic = true;
        targetScale = Object.LocalScale;
        Object.LocalScale = smallest;
        Object.TweenScale(targetScale, 0.2f).InGameTime().Then(EndRespawn);
        if (!isLog && !isPandora)
            Notify(ReturnNotice, InGameUIManager.NotificationColor.Blue, 3);
    }

    private void EndRespawn()
    {
        isRespawning = false;
        Object.LocalScale = targetScale;
        if (m_rigidbody.Exists())
            m_rigidbody.IsKinematic = false;
    }

    /// <summary>Someone may have put another one there meanwhile.</summary>
    private Vector3 AboveOthers(Vector3 place)
    {
        var half = HalfSize * 0.95f;
        Span<Collider> found = new Collider[8];
        for (var tries = 0; tries < 4; tries++)
        {
            var count = World.Physics.BoxOverlaps(place, half, Quaternion.Identity, found, GameLayers.Ground, hitTriggers: false);
            var isTaken = false;
            foreach (var other in found[..count])
                isTaken |= other.Object != Object && other.Object.Get<BlocScript>() != null;
            if (!isTaken)
                break;
            place.Y += half.Y * 2.2f;
        }
        return place;
    }

    private (Vector3 Place, Vector3 Angles) RespawnPose()
    {
        var little = new Vector3(0, 0.1f, 0);
        if (m_overrideRespawnPoint.Exists())
            return (m_overrideRespawnPoint.Position, m_overrideRespawnPoint.WorldAngles);
        if (!HasPlate || !useSwitchPosRespawn || FitsSlots)
            return (respawnPosition + little + respawnPosOffsetFromInitialPos, respawEulerAngles);
        return (useSafeSwitchPos ? lastBlocSwitchSafePosition : lastBlocSwitchActivatedPosition + little,
            lastBlocSwitchActivatedRotation);
    }

    /// <summary>Stands it somewhere, at rest.</summary>
    private void PutAt(Vector3 place, Vector3 angles)
    {
        LeavePlatform();
        Object.SetPose(place, Angles.FromEuler(angles));
        if (m_rigidbody.Exists())
            m_rigidbody.Velocity = m_rigidbody.AngularVelocity = Vector3.Zero;
    }

    private InGameUIManager.NotificationType ReturnNotice =>
        isPowerCore ? InGameUIManager.NotificationType.PowerCoreRespawned
        : isTablet && isEncryptionKey ? InGameUIManager.NotificationType.EncKeyRespawned
        : isTablet ? InGameUIManager.NotificationType.TabletRespawned
        : isMirror ? InGameUIManager.NotificationType.MirrorRespawned
        : InGameUIManager.NotificationType.CubeRespawned;

    public void RespawnIfInHands()
    {
        if (activated)
            RespawnCubeNow();
    }

    public void RespawnToDefaultPosIfNotHere()
    {
        if (Vector3.Distance(Object.Position, respawnPosition) > 0.5f)
            RespawnCubeNow();
    }

    /// <summary>The same, and says why it left the player's hands.</summary>
    public void RespawnToDefaultPosIfNotHereSafe()
    {
        if (Vector3.Distance(Object.Position, respawnPosition) <= 0.25f)
            return;
        var wasCarried = activated;
        RespawnCubeNow();
        if (wasCarried)
            SayUnauthorized();
    }

    /// <summary>Puts it back on its last plate at once.</summary>
    public void ResetToLastBlocSwitchPos()
    {
        if (!HasPlate)
            return;
        if (activated)
        {
            m_validPosition = true;
            DeactivateBloc(false);
            SayUnauthorized();
        }
        PutAt(useSafeSwitchPos ? lastBlocSwitchSafePosition : lastBlocSwitchActivatedPosition, lastBlocSwitchActivatedRotation);
    }

    public void ResetToLastBlocSwitchPosOrDefaultPos()
    {
        if (HasPlate)
            ResetToLastBlocSwitchPos();
        else
            RespawnToDefaultPosIfNotHere();
    }

    public void CheckSafeBlocSwitchPlace()
    {
        if (activated)
            ResetToLastBlocSwitchPos();
    }

    public void CheckSafeBlocSwitchPlaceEvenIfNotInHands() => ResetToLastBlocSwitchPos();

    public void CheckSafeBlocSwitchPlaceEvenIfNotInHandsWithNotification()
    {
        if (!HasPlate || Vector3.Distance(Object.Position, lastBlocSwitchActivatedPosition) <= 0.2f)
            return;
        ResetToLastBlocSwitchPos();
        Notify(isPowerCore ? InGameUIManager.NotificationType.PowerCoreRespawned : InGameUIManager.NotificationType.CubeRespawned,
            InGameUIManager.NotificationColor.Blue, 3);
    }

    public void SaveCurrentPosAsRespawnPoint()
    {
        if (isRespawning)
            return;
        respawnPosition = lastBlocSwitchActivatedPosition = lastBlocSwitchSafePosition = Object.Position;
        respawEulerAngles = lastBlocSwitchActivatedRotation = Object.WorldAngles;
    }

    public void ClearAnySwitchRespawnPos()
    {
        if (!isRespawning)
            lastBlocSwitchActivatedPosition = lastBlocSwitchActivatedRotation = lastBlocSwitchSafePosition = Vector3.Zero;
    }

    public void UseSafeBlocSwitchPos(bool _newState) => useSafeSwitchPos = _newState;

    public void OverrideRespawnPosition(SceneObject? transformRef)
    {
        if (transformRef.Exists())
            respawnPosition = transformRef.Position;
    }

    /// <summary>Stands the object there, at rest, also when it is in the player's hands.</summary>
    public void TeleportToPosition(Vector3 _newPosition)
    {
        if (activated)
            Release();
        PutAt(_newPosition, Object.WorldAngles);
    }
}

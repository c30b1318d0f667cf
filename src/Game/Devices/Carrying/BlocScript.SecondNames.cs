/*
 * Lets callers stop a disappearance, bring the thing back, change its stored places and read its
 * state. It comes back in two ways: RespawnCubeNow picks the place through RespawnPose and lets it
 * grow there, while ResetToLastBlocSwitchPos moves it at once to the last plate, at its present
 * size. HasPlate decides whether there is such a plate: a zero position means none.
 */
namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class BlocScript
{
    public void CancelDisappear()
    {
        if (!m_isDisappearing)
            return;
        m_isDisappearing = false;
        StopRoutine(nameof(DisappearRoutine));
        // The tween must go first, or it would go on shrinking the scale that is restored below.
        Object.RemoveTween<ScaleTween>();
        Object.LocalScale = targetScale;
        if (m_boxCollider.Exists())
            m_boxCollider.Enabled = true;
        if (m_rigidbody.Exists())
            m_rigidbody.IsKinematic = false;
        // StartDisappear stopped the height check, so it has to be started again.
        WatchHeight();
    }

    public bool IsDisappearing() => m_isDisappearing;
    public string GetLocalizedInteractionString() => localizedInteractionString;

    public void RespawnIfInHands()
    {
        if (activated)
            RespawnCubeNow();
    }

    public void RespawnToDefaultPosIfNotHere()
    {
        // The distance only decides whether to respawn; the place itself is chosen by RespawnPose.
        if (Vector3.Distance(Object.Position, respawnPosition) > 0.5f)
            RespawnCubeNow();
    }

    /// <summary>The same, with a notice for the player.</summary>
    public void RespawnToDefaultPosIfNotHereSafe()
    {
        // Stricter than RespawnToDefaultPosIfNotHere: 0.3 m away, it respawns here but not there.
        if (Vector3.Distance(Object.Position, respawnPosition) <= 0.25f)
            return;
        // Read before the respawn, which takes it out of the hands. The red notice then replaces
        // the blue one.
        var wasCarried = activated;
        RespawnCubeNow();
        if (wasCarried)
            SayUnauthorized();
    }

    /// <summary>Moves it back to its last plate at once.</summary>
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
        // Uses the plate's stored place as it is, without the 0.1 that RespawnPose adds to it.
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
        // Overwrites the plate's places too; otherwise an earlier plate could still win over
        // respawnPosition in RespawnPose.
        respawnPosition = lastBlocSwitchActivatedPosition = lastBlocSwitchSafePosition = Object.Position;
        respawEulerAngles = lastBlocSwitchActivatedRotation = Object.WorldAngles;
    }

    public void ClearAnySwitchRespawnPos()
    {
        // Zero makes HasPlate false, so RespawnPose can no longer choose the plate.
        if (!isRespawning)
            lastBlocSwitchActivatedPosition = lastBlocSwitchActivatedRotation = lastBlocSwitchSafePosition = Vector3.Zero;
    }

    public void UseSafeBlocSwitchPos(bool _newState) => useSafeSwitchPos = _newState;
    public void AutoInsertOnNextArrivalToPowerCoreSlot(bool _newState) => autoInsertOnNextCoreArrival = _newState;
    public PowerCoreController? GetTargetPowerCoreSlot() => m_targetPowerCore;
    public bool m_activateSwitchesWhileZeroG = true;
    public bool IsInHands() => activated;
    public bool IsInTransition() => inTransition;
    public bool IsInValidPosition() => m_validPosition;
    public bool GetCanBeUsed() => canBeUsed;
    /// <summary>
    /// Without a rigidbody the answer is true, as null doesn't match the inner pattern either.
    /// </summary>
    public bool IsKinematic() => m_rigidbody is not { IsKinematic: false };
    public bool CanActivateSwitchesInZeroG() => m_activateSwitchesWhileZeroG;
}

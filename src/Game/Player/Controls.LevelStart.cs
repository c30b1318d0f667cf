namespace Velorn.Game.Player;

/// <summary>Puts the level into playing order: place, inventory, settings and the chapter's own set-up.</summary>
public sealed partial class Controls
{
    /// <summary>A change of chapter is under way.</summary>
    public static bool isLoadingNextChapter;
    public static bool isFinishingChapter;
    public static bool justRestartedLevel;

    /// <summary>The trigger gates: volumes answer only once the player stands where the save puts him.</summary>
    public static bool QuickloadFinished = true;
    public static bool PlayerAtFinalSavedPos;

    /// <summary>The last ground probe below a spawn point found ground.</summary>
    public static bool RespawnGroundStickFound;

    public static bool notAnEncKeyHintDialogPlayed;
    public static bool firstEncKeyPickupPlayed;
    public static bool firstActiveKeyPlayed;
    public static bool firstInsertWrongKeyPlayed;

    public SceneObject? firstDoor;
    public SceneObject? firstDoorKeypad;

    internal int currentDialogID;
    internal bool m_zeroGTutorial1_viewed;
    internal bool m_zeroGTutorial2_viewed;

    /// <summary>The first level's first door was asked to unlock.</summary>
    internal bool firstDoorUnlockRequested;

    private void StartLevel()
    {
        ResetForLevel();
        PlayerAtFinalSavedPos = QuickloadFinished = true;
        CallLater(nameof(OnInitialized), 0.2f);
    }

    /// <summary>The player as every level finds him: alive, unhurt, standing still with empty hands.</summary>
    private void ResetForLevel()
    {
        m_originalJumpForce = m_jumpForce;
        m_requestedToRespawn = m_crouched = false;
        inMiniGame = dialogOnPause = inCameraTransition = pause = inKinematic = false;
        gunPickedUp = gunActivated = playerHasBloc = false;
        m_isUsingJetPack = askToUseJetPack = isDraggingCamera = askedToJump = jumpRequested = false;
        movingCharacter = playerOnMovingPlatform = false;
        alive = canJump = canPlayJetPackWarningSound = showHealthBar = canMove = canControl = true;
        triggerToActivate = objectAskedToTouch = kineToActivate = null;
        scieToActivateScript = null;
        porteToActivateScript = activeDoorScript = null;
        laserToActivateScript = null;
        timeSinceLastTapRequest = currentDialogID = 0;
        healthBarTimer = healthBarDuration;
        Time.Scale = 1;
        m_defaultGravity = m_defaultGravityToUse = new Vector3(0, worldGravity, 0);
        tank.Remaining = tank.Capacity = m_defaultJetpackDuration;
        m_hpToShow = currentHP = currentMaxHP;
        velocity = finalMovement = Vector3.Zero;
        fingerPositionOnObjectTouch = Vector2.Zero;
        characterMoveFingerId = cameraControlFingerId = NoFinger;
        jumpSpeed = defaultJumpSpeed;
        SetAllSpeeds(WalkingSpeed);
        UpdateControlRects();
    }

    internal void InitializeLevel() { }

    internal void InitializeLevel5() { }

    internal void OnInitialized() => m_initializing = false;

    public void InitializeSaveObjectsAfterLevelLoad() { }

    public Vector3 GetGroundPositionBelowPoint(Vector3 _refPos, float _rayDistance) => _refPos;

    public void RestoreHealthFromPreviousLevelSave() { }

    public void RestoreHealthFromSave() { }

    public void RestoreAmmoFromSave() { }

    public void RestoreAmmoFromPreviousLevelSave() { }

    public void RestoreAimingTaserToggleFromSave() { }

    public void UpdateVolumesFromSave() { }

    public void CheckMusicParameters() { }

    public void DestroyPreviousCheckpoints() { }

    public bool IsPlayingNewGamePlus() => false;

    public void OpenCH2FirstDoor() { }

    public void UnlockFirstDoor() { }

    public void OnNewSpeedrunModeChangedNowInGame() { }

    internal void Level5StartDialogs() { }
}

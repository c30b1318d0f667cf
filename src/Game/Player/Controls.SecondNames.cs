/*
 * Gives the player's state and actions flat names, and passes nearly each call on to the part that
 * owns the matter: control for holds, belongings for what he carries, health, view, posture, walk,
 * ground, ride, jetpack, loudness, lessons and others. Forwarding properties store nothing here,
 * so a read asks the owner at that moment and a setter writes straight to it. Static members go to
 * shared services, or through Instance with a fallback for when there is no player. Logic of its
 * own lies in the developer's healing and reloading, the particles, the laser's light, the
 * platform speeds and the squash test.
 */
namespace Velorn.Game.Player;

using Card = InGameUIManager.Tutorials;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class Controls
{
    /// <summary>
    /// Read-only, because it follows from the holds on control: to stop or free him, Take or Give a
    /// hold, as CanMove does.
    /// </summary>
    public bool canMove => control.MayMove;
    public bool canControl => control.MayAct;
    public bool inKinematic => control.IsInCinematic;
    public bool inCameraTransition => control.IsInCameraFlight;
    public bool IsWatching => control.IsWatching;
    public bool inMiniGame => control.IsInMiniGame;
    public bool IsHeldBy(HeldBy any) => control.IsHeldBy(any);
    public bool pause { get => control.IsPaused; set => control.IsPaused = value; }
    /// <summary>
    /// Goes to health.Lives and can be set, whereas IsAlive() reads health.IsAlive; the two names
    /// do not share a member.
    /// </summary>
    public bool alive { get => health.Lives; set => health.Lives = value; }
    public bool IsAlive() => health.IsAlive;
    /// <summary>
    /// Reads health.Whole, the figure that HealRequested compares with health.Full, while currentHP
    /// reads and writes health.Points.
    /// </summary>
    public float GetHp() => health.Whole;
    public SceneObject gameCamera { get => view.Head; set => view.Head = value; }
    public Camera envCamera { get => view.Camera; set => view.Camera = value; }
    public float m_defaultFOV { get => view.FieldOfView; set => view.FieldOfView = value; }
    public BlocScript? currentActiveBloc { get => belongings.Cube; set => belongings.Cube = value; }
    public bool playerHasBloc { get => belongings.HoldsCube; set => belongings.HoldsCube = value; }
    public bool hasLog { get => belongings.HasLog; set => belongings.HasLog = value; }
    public bool hasPandoraBox { get => belongings.HasPandoraBox; set => belongings.HasPandoraBox = value; }
    public bool hasBlowTorch { get => belongings.HasBlowTorch; set => belongings.HasBlowTorch = value; }
    public bool hasJetPack { get => belongings.HasJetPack; set => belongings.HasJetPack = value; }
    /// <summary>
    /// Possession of the taser, as against gunActivated, which tells whether it is out.
    /// </summary>
    public bool gunPickedUp { get => belongings.HasTaser; set => belongings.HasTaser = value; }
    public bool gunActivated { get => belongings.IsTaserOut; set => belongings.IsTaserOut = value; }

    /// <summary>Always: there is no quick load in this edition.</summary>
    public static bool QuickloadFinished => true;
    /// <summary>
    /// The pattern also fails when Instance is null, so without a player the answer is false.
    /// </summary>
    public static bool PlayerAtFinalSavedPos => Instance is { hasArrived: true };
    public static bool gameInFocus => World.Current.Display.IsFocused;
    public bool GetIsUsingJetpack() => jetpack.IsThrusting;
    public bool IsCrouched() => posture.IsCrouched;
    public bool IsSprinting() => posture.IsRunning;
    /// <summary>
    /// Tells whether the taser is out, the same as GetGunStatus; gunPickedUp is the one that tells
    /// of possession.
    /// </summary>
    public bool HasTaser() => belongings.IsTaserOut;
    public bool GetGunStatus() => belongings.IsTaserOut;
    public bool GetPlayerBlocState() => belongings.HoldsCube;
    public int GetCurrentLevel() => currentLevel;
    public bool GetPause() => control.IsPaused;
    public bool HasJetpackPack() => belongings.HasJetPack;
    public bool HasLog() => belongings.HasLog;
    public bool HasPandoraBox() => belongings.HasPandoraBox;
    public bool GetMovingPlatformState() => ride.IsOn;
    public bool GetMovingCharacter() => movingCharacter;
    public bool IsInCameraTransition() => control.IsInCameraFlight;
    public bool GetCameraTransitionState() => control.IsInCameraFlight;
    public bool GetInMiniGame() => control.IsInMiniGame;
    public BlocScript? GetActiveBloc() => belongings.Cube;
    public bool GetJetPackPosession() => belongings.HasJetPack;
    /// <summary>
    /// Follows jetpack.IsFlying, while GetIsUsingJetpack follows IsThrusting, so the two ask for
    /// different things.
    /// </summary>
    public bool IsInJetpackSequence() => jetpack.IsFlying;

    public void UpdateVolumesFromSave() => VolumeSetting.ApplyAll(World);
    public void CheckMusicParameters() => BeginMusic();

    // Carrying
    public void SetHasPandoraBox(bool state) => belongings.HasPandoraBox = state;
    public void SetHasLog(bool state) => belongings.HasLog = state;
    public void HasBlowTorch(bool state) => belongings.HasBlowTorch = state;

    // Collectibles
    public static void ForceUnlockColor(ColorPack.ColorPackType _typeToUnlock) => Finds.Take(_typeToUnlock, "Menu");

    // Upgrades
    public static int m_currentHealthUpgradeLevel => Upgrades.LevelOf(Upgrade.Health);
    /// <summary>
    /// Looked up at each read, so a newly bought level counts at the next question without any
    /// refresh here.
    /// </summary>
    public static int m_currentSpeedUpgradeLevel => Upgrades.LevelOf(Upgrade.Speed);
    public static int m_currentTaserCapacityUpgradeLevel => Upgrades.LevelOf(Upgrade.TaserClip);
    public static int m_currentJetpackUpgradeLevel => Upgrades.LevelOf(Upgrade.JetPack);
    public static int m_currentTaserPowerUpgradeLevel => Upgrades.LevelOf(Upgrade.TaserPower);
    public static int m_currentHealthBackpackLevel => Upgrades.LevelOf(Upgrade.HealthBackpack);
    public static int m_currentAimStabilizerLevel => Upgrades.LevelOf(Upgrade.AimStabilizer);
    public static int m_currentTaserBackpackLevel => Upgrades.LevelOf(Upgrade.TaserBackpack);
    public static int m_currentStealthUpgradeLevel => Upgrades.LevelOf(Upgrade.Stealth);
    public static int m_currentSafeLandingLevel => Upgrades.LevelOf(Upgrade.SafeLanding);
    public static int m_currentScannerLevel => Upgrades.LevelOf(Upgrade.Scanner);

    public static void ResetAllUpgradeComputerUseStates() => VelornSave.ResetAllUpgradeComputerUseStates();
    /// <summary>
    /// Upgrades.Choose picks one of the three factors by the Hover upgrade; they rise from 0.25 to
    /// 0.55, and those for the recharge below from 0.5 to 1.4.
    /// </summary>
    public float GetHoverAirControlMultiplier() => Upgrades.Choose(Upgrade.Hover, 0.25f, 0.35f, 0.55f);
    public float GetHoverRechargeMultiplier() => Upgrades.Choose(Upgrade.Hover, 0.5f, 0.8f, 1.4f);
    /// <summary>
    /// Levels 0 and 1 leave the stun as it is, and from level 2 on it lasts 1.6 times as long: 5
    /// seconds become 8.
    /// </summary>
    public static float GetStunDurationMultiplier() => m_currentTaserPowerUpgradeLevel > 1 ? 1.6f : 1;
    /// <summary>
    /// Level 0 counts as locked, and each level above it as unlocked.
    /// </summary>
    public static bool AimStabilizerUnlocked() => m_currentAimStabilizerLevel > 0;
    public static bool HasSafeLandingUnlocked() => m_currentSafeLandingLevel > 0;

    /// <summary>Seconds that a watchful device needs longer to notice him.</summary>
    public static float currentDetectionAdditionalDelay => Upgrades.Choose(Upgrade.Stealth, 0, 1, 2);

    // Control
    /// <summary>For a scene's events.</summary>
    public void CanMove(bool state)
    {
        // Touches just the Scene hold, so a scene that gives it back does not lift the pause's own
        // hold, HeldBy.Pause.
        if (state)
            control.Give(HeldBy.Scene);
        else
            control.Take(HeldBy.Scene);
    }

    // DeveloperMode
    public void ToggleGodMode() => developerMode.BecomeGhost(!m_godMode);

    // Pause
    /// <summary>Closes settings that were opened during the game, without an animation.</summary>
    public void FakeHideOptionsNow() => FrontEnd?.HideSettings();

    /// <summary>
    /// Sent by name to the front-end's object; nameof keeps the message in step when PlayPressed is
    /// renamed, and without a guiController nothing is sent.
    /// </summary>
    public void PressPlayNow() => guiController?.Object.Send(nameof(GUIController.PlayPressed));
    public void SetOptionsMenu(bool state) => GUIController.onOptionsMenu = state;

    // Queries
    /// <summary>Where the player looks: yaw, and pitch as a camera angle (down is positive).</summary>
    public Vector2 Angle
    {
        get => new(view.Yaw, view.Pitch);
        set
        {
            view.Yaw = value.X;
            // An angle above 90 is taken as a turn short of the full circle: 350 becomes -10 and
            // is stored as 10, while 30 is stored as -30.
            view.Pitch = -(value.Y > 90 ? value.Y - 360 : value.Y);
        }
    }

    public float GetDefaultFOV() => view.FieldOfView;
    public float GetTimeInAir() => landing.SecondsInAir;
    public RigidBody? GetRigidbody() => m_zeroGRigidBody;
    public string GetCurrentLanguage() => World.Texts.Language;
    public bool GetJump() => jumpKey.MayJump;
    public bool GetShowHealthBar() => health.IsBarShown;

    // InputDevices
    public static bool ShouldUseGamepadModuleSystem() =>
        DeviceInUse.ReplacesTouch && DeviceInUse.IsAttached;

    // ScreenButtons
    public void CreatePauseButton() => buttons.FindPause();
    public void AllowPauseButton() => buttons.MayPause = true;

    // Touch
    public ScreenZone characterControlRect => fingers.LeftPart;
    public ScreenZone cameraControlRect => fingers.RightPart;
    public void ResetTouchPositions() => fingers.Forget();

    public void SaveScreenOrientation()
    {
        // A desktop window has no orientation, so it counts as the usual one.
        if (DeviceInUse.IsTouch)
            GameSettings.Orientation.Value = "Left";
    }

    // Death
    /// <summary>Something presses against the player from the front.</summary>
    public void CheckIfSquashed()
    {
        // The cheap tests come first, so the capsule is not cast on a mobile platform or while he
        // cannot be killed.
        if (Utils.isMobilePlatform || !CanKillPlayer)
            return;
        // The cast needs the capsule in world space: the controller's centre is added to the
        // object's position, and half the height is laid off up and down from there. A height of
        // 1.8 gives points 0.9 above and below the middle.
        var middle = Object.Position + character.Centre;
        var half = Vector3.UnitY * (character.Height / 2);
        // The distance of 0.00001 is next to nothing, so a hit means something right at his front
        // rather than some way ahead of him. The mask has bit 0 alone set, which limits the test
        // to that one layer.
        if (World.Physics.CapsuleCast(middle - half, middle + half, character.Radius, player.Forward, 0.00001f, out _,
            1 << 0))
            KillCharacter(false);
    }

    public void DiscardFallableCamera()
    {
        SetCharacterControllerState(true);
        // A local that hides the view field: from here on, view is the camera's own scene object.
        var view = this.view.Camera.Object;
        // The body and the collider must go, or physics would go on moving the camera away from
        // its place on the parent; either may be absent.
        view.Get<RigidBody>()?.Destroy();
        view.Get<BoxCollider>()?.Destroy();
        // Zero and identity put the camera exactly on its parent, wherever the fall had left it.
        view.LocalPosition = Vector3.Zero;
        view.LocalRotation = Quaternion.Identity;
    }

    // Healing
    public void RemoveHealthPackFromInventory() => ChangeHealthPacks(-1);
    public void RemoveTaserClipToInventory() => availableTaserClips--;

    /// <summary>Heals for the developer mode, without using a health pack.</summary>
    public void HealRequested()
    {
        // Without developer mode the request ends here, before the notification, the healing and
        // the hiding of the card.
        if (!developerMode.IsOn)
            return;
        if (health.Whole < health.Full)
        {
            // && binds first: a carried cube alone forces the instant heal, and so does a scope
            // that is both unlocked and in use.
            forceInstantHeal = belongings.HoldsCube || HasScopeUnlocked() && IsUsingScope();
            // The notice waits 0.6 seconds just for a heal that is not forced to be instant; a
            // mobile platform shows it at once.
            var delay = Utils.isMobilePlatform || forceInstantHeal ? 0 : 0.6f;
            Hud.ShowNotification(InGameUIManager.NotificationType.HealthCollected, InGameUIManager.NotificationColor.Green, delay, 1.4f);
            // Asks for the full amount however little is missing, cut to a whole number.
            HealCharacter((int)health.Full);
        }
        else
        {
            Hud.ShowNotification(InGameUIManager.NotificationType.HealthFull, InGameUIManager.NotificationColor.Red, 0, 1.4f);
            // With nothing to heal, the bar appears so that he can see that it is full.
            health.ShowBarForAWhile();
        }
        // Reached by a heal and by a refusal alike, as the card has done its work once the request
        // is made.
        lessons.Hide(InGameUIManager.Tutorials.UPGRADE_HEALTHBACKPACK);
    }

    /// <summary>Reloads for the developer mode, without using a clip.</summary>
    public void ReloadTaserRequested()
    {
        // Besides the developer mode, this needs a taser: the pattern puts it into a local that is
        // known not to be null.
        if (!developerMode.IsOn || gunController is not { } taser)
            return;
        if (taser.CurrentClipIsFull())
        {
            Hud.ShowNotification(InGameUIManager.NotificationType.AmmoFull, InGameUIManager.NotificationColor.Red, 0, 1.3f);
        }
        else
        {
            Hud.ShowNotification(InGameUIManager.NotificationType.TaserRecharged, InGameUIManager.NotificationColor.Green, 0, 1.3f);
            ReloadTaserClip();
        }
        // Hidden for a full clip as well as after a reload.
        lessons.Hide(InGameUIManager.Tutorials.UPGRADE_TASERBACKPACK);
    }

    public AudioClip? GetRandomHealSound() => clips.Heal;

    public void RestoreAmmoFromPreviousLevelSave()
    {
        // Both values must have been saved: with one of them missing, the taser keeps the
        // ammunition it has.
        if (GameProgress.Ammo.IsSet && GameProgress.MostAmmo.IsSet)
        {
            gunController?.SetAmmos(GameProgress.Ammo.Value, GameProgress.MostAmmo.Value);
        }
    }

    // Health
    public void OnHasLowHealth() => health.BeatHeart();
    public void PlayDamageAdditionalSound(AudioClip? clip) => health.PlayPain(clip);

    // AimAssist
    public static void UpdateAutoAimState() => Instance?.aimAssist.Leave();
    public float GetStabilizationProgress() => aimAssist.Progress;
    public float GetAutoAimCancelDelay() => AimAssist.HoldTime;

    // Camera
    public void EnableMainCamera() => cinematics.ReturnCamera();

    /// <summary>Where others aim to hit the player.</summary>
    public Vector3 GetShootTargetPosition() => player.Position + new Vector3(0, 0.3f * posture.Height, 0);

    // Look
    public float sensitivityX => view.SensitivityX;
    public float sensitivityY => view.SensitivityY;
    /// <summary>
    /// The same conversion as WrapAngleForCamPitch: both go to PlayerView.PitchOf, so a change
    /// there reaches both.
    /// </summary>
    public static float WrapAngle(float angle) => PlayerView.PitchOf(angle);
    public static float WrapAngleForCamPitch(float angle) => PlayerView.PitchOf(angle);
    public void AdjustYawPitchBasedOnCurrent() => view.TakeAngles();

    // Place
    public bool RespawnGroundStickFound => place.HasFoundGround;
    public Vector3 GetGroundPositionBelowPoint(Vector3 _refPos, float _rayDistance) => place.OnGroundBelow(_refPos, _rayDistance);

    // MiniGame
    public void SetInMinigame(bool state)
    {
        if (state)
            miniGame.Begin();
        else
            miniGame.End();
    }

    // Fades
    internal bool m_widgetFadeOutInProgress => ScreenFade.IsUnderWay;
    public static void StartWidgetFadeOut(float duration, bool ignoreTimeScale) => ScreenFade.Begin(duration, ignoreTimeScale);
    public static void RemoveWidgetFadeOut(float duration) => ScreenFade.End(duration);
    public static void DeleteWidgetFade() => ScreenFade.Clear();
    public static void CancelAllFades() => ScreenFade.Clear();

    // VideoSettings
    public Material? m_laserMaterial;

    public void UpdateParticlesState(bool newState)
    {
        // A mobile platform returns before the setting is written, so the saved choice stays as it
        // was.
        if (Utils.isMobilePlatform)
            return;
        GameSettings.Particles.Value = newState;
        // The refresh reads particlesEnabled, not newState, so it belongs after the setting is
        // written.
        UpdateAllParticleObjects();
    }

    public void UpdateAllParticleObjects()
    {
        // Inactive objects are included, since one that is switched on later would otherwise come
        // back with the old state.
        foreach (var laser in World.All<Laser_H_Controller>(includeInactive: true))
            laser.UpdateParticlesAllowed(particlesEnabled);
        // The vents below are refreshed off mobile platforms, while the lasers above are refreshed
        // everywhere.
        if (Utils.isMobilePlatform)
            return;
        foreach (var vent in World.All<VentWithSmokeController>(includeInactive: true))
            vent.UpdateParticlesAllowed(particlesEnabled);
    }

    public static void SetLensFlareState(bool newFlareState) => World.Current.Stage.Quality.HasFlares = newFlareState;

    public void SetFarClipPlane(float newValue)
    {
        view.Camera.FarPlane = newValue;
        // Kept in step with the camera's plane; writing just one would leave the setting and the
        // picture apart.
        GameSettings.FarthestSight.Value = newValue;
    }

    /// <summary>
    /// Overwrites the setting too, because it goes through SetFarClipPlane.
    /// </summary>
    public void ResetFarClipPlaneToDefault() => SetFarClipPlane(defaultFarClipValue);

    /// <summary>Animates the light of the lasers.</summary>
    public void UpdateLaserMaterialOffset()
    {
        if (m_laserMaterial == null)
            return;
        // A new value between 1 and 1.2 at each call, which makes the light flicker in width.
        var unrest = 1 + 0.2f * Random.Shared.NextSingle();
        var along = m_laserMaterial.TextureOffset.X - 6 * Time.Delta;
        // The texture slides by 6 a second and jumps forward by 3 on reaching 3 or less: 3.05 less
        // 0.12 is 2.93, which becomes 5.93. Three is a whole number of repeats, so the jump does
        // not show on a repeating texture. The Y offset balances the scale: at 1.2 it is -0.1, so
        // the strip runs from -0.1 to 1.1 around the same middle.
        m_laserMaterial.TextureOffset = new Vector2(along <= 3 ? along + 3 : along, (1 - unrest) * 0.5f);
        m_laserMaterial.TextureScale = new Vector2(5, unrest);
    }

    // Contacts
    public void SubstractFromWalkingMovement(Vector3 _toSubstract)
    {
        // Adds the opposite as a push on his walking, so taking away a forward vector slows him or
        // drives him back; a dead player is left alone.
        if (health.IsAlive)
            walk.Push(-_toSubstract);
    }

    // Geometry
    internal RigidBody? m_zeroGRigidBody;
    internal const float m_initialMassValue = 60;
    internal const float m_initialDragValue = 2;
    internal const float m_initialAngularDragValue = 2;
    /// <summary>
    /// Made at the first CheckPlayerInsideGeometry and kept for the later ones.
    /// </summary>
    private InsideWalls? walls;

    public void CheckPlayerInsideGeometry() => (walls ??= new InsideWalls(this)).Check();
    /// <summary>
    /// Works with an InsideWalls of its own, so pushing out leaves whatever the kept one in walls
    /// holds untouched.
    /// </summary>
    public void ForceCollisionCheck(Collider _objectToCheck, SceneObject? _desiredPoint) => new InsideWalls(this).PushOut(_objectToCheck, _desiredPoint);

    public void AddMissingRigidBodyForPC()
    {
        // A second call adds nothing while the first body still exists.
        if (Utils.isMobilePlatform || m_zeroGRigidBody.Exists())
            return;
        m_zeroGRigidBody = Object.Add<RigidBody>(body =>
        {
            // Kinematic, so physics forces do not move him: the mass and drag set below have no
            // effect until the body is made dynamic.
            body.IsKinematic = true;
            body.Mass = m_initialMassValue;
            body.Drag = m_initialDragValue;
            body.AngularDrag = m_initialAngularDragValue;
            body.FreezesRotation = true;
        });
    }

    /// <summary>
    /// x is a distance and not a fraction of the way: from 0 to 10 on one axis, an x of 2 gives 2,
    /// not 20. The points must differ, as a zero vector has no direction to normalise, and an x
    /// beyond the gap passes the end.
    /// </summary>
    public static Vector3 GetPointOfVector(Vector3 start, Vector3 end, float x) =>
        start + x * Vector3.Normalize(end - start);

    // Hover
    public static bool userDesiredHover => Skills.Present.WantsHover;
    public void EnableHoverModule_User() => hover.SwitchOn();
    public void DisableHoverModule_User() => hover.SwitchOff();
    /// <summary>
    /// Zero stands both for nothing left and for no player at all.
    /// </summary>
    public static float GetHoverSliderValue() => Instance?.hover.Left ?? 0;
    public IEnumerator<Wait> StartHoverModeRoutine(float delay) => hover.Run(delay);

    public void StartZeroGBoost()
    {
        // The boost comes before the card is hidden and does not depend on it.
        hover.Boost();
        if (Hud.IsTutorialActive(InGameUIManager.Tutorials.ZERO_G_BOOST))
            Hud.HideTutorial(InGameUIManager.Tutorials.ZERO_G_BOOST, true);
    }

    // Jetpack
    public float currentJetpackRechargeCooldown => jetpack.Tank.Cooldown;

    public void BreakJetpackPC()
    {
        // Two marks: the progress records the break, and belongings loses the pack at once.
        GameProgress.IsJetPackBroken.Value = true;
        belongings.HasJetPack = false;
        // Clears the waiting notices first, so that the broken jetpack's own is neither queued
        // behind them nor cancelled with them.
        Hud.CancelNotifications();
        ShowBrokenJetpack(4);
    }

    public void ResetJetpack() => jetpack.End();

    public void CancelAnyJetpack()
    {
        jetpack.CutOff();
        // The jump request goes too, or a press made during the thrust could still be answered
        // afterwards.
        jumpKey.Forget();
    }

    public float GetJetPackFuel() => jetpack.Tank.Remaining;
    public float GetMaxJetPackFuel() => jetpack.Tank.Capacity;

    // Jumping
    public bool jumpRequestedAtLeastOnce => jumpKey.HasEverJumped;
    public void SetJumpRequestConsumed(bool _state) => jumpKey.Use(_state);
    public void StopJumpProcess() => jump.Stop();
    public bool IsEarlyJump() => jump.IsEarly();
    public bool CanPerformDoubleJump() => jump.Double();

    // Moving
    public bool IsCustomGrounded() => ground.IsGrounded();
    public bool IsCustomBlockedAbove() => ground.IsBlockedAbove();

    /// <summary>
    /// Some contact is needed first, be it near ground, a ground object or a platform; the
    /// parentheses keep the slope test in force for all three.
    /// </summary>
    public bool IsValidSlopeAngle() =>
        (ground.IsNear || ground.Object.Exists() || ride.Platform.Exists()) && ground.IsStandableSlope;

    public bool CheckBlockedAboveRaycast() => ground.LookUp();
    public void OnGroundedFirstFrame() => landing.Arrive();
    public void OnUngroundedFirstFrame() => landing.WaitAnew();
    public void GroundInstantly(bool _considerTolerantAsGround = false) => landing.LandNow(_considerTolerantAsGround);
    public void UngroundInstantly() => landing.LeaveNow();
    public void SetGroundedValues(bool newState) => landing.Set(newState);
    public float GetOriginalGravityMultiplier() => originalGravityMultiplier;
    /// <summary>
    /// The same value as GetOriginalGravityMultiplier; the one that can be set is
    /// m_gravityMultiplier.
    /// </summary>
    public float GetVerticalMovementMultiplier() => originalGravityMultiplier;

    /// <summary>
    /// All must hold: he stands, his walk is running out, and neither a jump, a jetpack, a hover
    /// nor an input is at work. One failing condition turns the answer to false.
    /// </summary>
    public bool ShouldIgnoreGravityInInvertedGrav() =>
        ground.IsGrounded() && !jump.HasJustBegun && !jetpack.IsThrusting && !jetpack.IsAskedFor && !hover.IsOn
        && !PlayerIsRequestingMovement() && walk.IsStopping();

    public Vector3 CurrentPlayerInducedMovement => walk.OwnMovement;

    /// <summary>
    /// Beyond the tolerance, an input of -50 with a maximum of 100 reads the curve at 0.5 and takes
    /// its sign back afterwards, so the curve need not cover negative values. The maximum must not
    /// be zero, as it divides.
    /// </summary>
    public static float GetJoystickPixelValueWithTolerance(float _pixelInputValue, float _pixelTolerance,
        float _pixelMaxValue, Curve _curveToUse) =>
        MathF.Abs(_pixelInputValue) >= _pixelTolerance
            ? _curveToUse.At(MathF.Abs(_pixelInputValue / _pixelMaxValue)) * MathF.Sign(_pixelInputValue)
            : _pixelInputValue;

    /// <summary>
    /// Compares squares to save the root: 1e-10 is 0.00001 squared, so a push shorter than that
    /// counts as none.
    /// </summary>
    public bool PlayerIsRequestingMovement() => Actions.Move.Value.LengthSquared() >= 1e-10f;
    public bool PlayerIsCurrentlyStopping() => walk.IsStopping();
    public float GetCurrentMaxForwardSpeed() => walk.Speed;
    public bool m_crouched => posture.IsCrouched;
    public bool IsInProcessOfCrouching() => posture.IsGoingDown();
    public bool IsInProcessOfStandingUp() => posture.IsGettingUp();
    public void SetNormalSpeed() => walk.TakeNormalSpeed();
    public void SetCrouchSpeed() => walk.TakeCrouchSpeed();
    public void SetCrouch(bool newCrouchState, bool force, bool _instant, bool _jumpAtEnd) => posture.Crouch(newCrouchState, force, _instant);
    public bool playerOnMovingPlatform => ride.IsOn;
    public void SetAsMovingPlatform(MovingPlatformController? _newPlatform) => ride.Change(_newPlatform);
    /// <summary>
    /// Each rise counts, however slow, and a missing or destroyed platform does not.
    /// </summary>
    public bool IsGoingUpFastOnMovingPlatform() => ride.Platform.Exists() && ride.Velocity.Y > 0;
    public bool IsMovignUpFastOnPlatform() => IsGoingUpFastOnMovingPlatform();
    public bool IsGoingDownFastOnMovingPlatform() => ride.Platform.Exists() && ride.Velocity.Y < 0.15f;

    /// <summary>
    /// Worth something just on a platform that moves and rises, with no jump begun or under way and
    /// gravity at work: a gravity speed of -5 gives 4.999, which is 0.001 short of cancelling the
    /// fall. Each other case gives 0.
    /// </summary>
    public float GetMovingPlatformVerticalDifferential() =>
        ride.Platform is { currentlyMoving: true } && ride.Velocity.Y > 0 && !jump.IsUnderWay
        && !jump.HasJustBegun && gravity.Speed != 0
            ? MathF.Abs(gravity.Speed) - 0.001f
            : 0;

    public Vector3 GetCurrentPlatformTheoreticalVelocity()
    {
        // A platform that waits has no speed, whatever its settings say.
        if (ride.Platform is not { currentlyMoving: true } platform)
            return Vector3.Zero;
        // Without a waypoint, or with one that lacks a Waypoint component, the multiplier is 1 and
        // the platform's own speed stands.
        var speed = platform.movingSpeed * (platform.currentWaypoint?.Get<Waypoint>()?.speedMultiplier ?? 1);
        // The direction comes from the ride's velocity and the speed from the platform's settings,
        // so an uneven ride.Velocity does not change the speed.
        var theoretical = Unit(ride.Velocity) * speed;
        // A fall is cut to zero and the sideways part kept: 3 downwards gives 0, while 3 upwards
        // stays 3.
        return theoretical with { Y = MathF.Max(theoretical.Y, 0) };
    }

    // Sprint
    public bool IsAllowedToSprint() =>
        m_hasSprintSkill && (landing.IsDone || ground.IsGrounded()) && !jump.IsUnderWay && !jetpack.IsThrusting && !posture.IsRunning;

    public void StartSprint(bool _playSprintSound) => posture.StartRunning(_playSprintSound);
    public void StopSprint(bool forcePlayStopSound) => posture.StopRunning(forcePlayStopSound);
    public void ResumeSprintIfDesired() => posture.ResumeRunning();

    // Endings
    public string currentEndLevelAchievementID = "";
    public string currentEndLevelPerfectAchievementID = "";

    public void UnlockEndTreeAchievement()
    {
        // The plain achievement is unlocked in each case, the perfect one just when DeathsIn(5)
        // holds zero; both IDs have to be set for this ending before the call.
        AchievementsController.Instance.Unlock(currentEndLevelAchievementID);
        if (GameProgress.DeathsIn(5).Value == 0)
            AchievementsController.Instance.Unlock(currentEndLevelPerfectAchievementID);
    }

    public void UnlockAchievement(string _achievement) => AchievementsController.Instance.Unlock(_achievement);

    // LastChapter
    /// <summary>Grows the flower in front of the player. False when there is no free ground around him.</summary>
    public bool SpawnFlower() => flower.Grow();

    // PlayTimers
    public static bool isFinishingChapter => PlayTimes.Current.AreFinal;
    public void AllowResumeCountingSeconds(bool _newState) => PlayTimes.Current.MayResume = _newState;

    public void ShowTimers()
    {
        Hud.ShowTimers();
        // The delayed call is placed on Hud, not on the player, because HideTimers is a method of
        // Hud.
        Hud.CallLater(nameof(InGameUIManager.HideTimers), 4);
    }

    /// <summary>
    /// The chapter's time depends on the player's Journey, so without a player the text is "Invalid
    /// Time", even when the whole game's is asked for.
    /// </summary>
    public static string GetFormattedElapsedTime(bool _forEntireGame) =>
        Instance is { } player ? PlayTimes.Show(_forEntireGame ? PlayTimes.Current.Game : PlayTimes.Current.InChapter(player.Journey.Level)) : "Invalid Time";

    public static string GetFormattedElapsedTimeFromSeconds(float secondsAsInt) => PlayTimes.Show(secondsAsInt);

    // QuickSave
    public void EarlyQuickSave() => new QuickSave(this).Save();
    /// <summary>
    /// Each call makes its own QuickSave, so nothing passes from EarlyQuickSave to here through the
    /// helper object.
    /// </summary>
    public void QuickLoadPositionNow(bool _isQuickSave) => new QuickSave(this).Load(_isQuickSave);

    // Services
    public static InGameUIManager inGameUI => InGameUIManager.Instance;
    public static InputActionsSingleton inputActionsSingleton => InputActionsSingleton.Instance;

    // StoryProgress
    public void SetBonusRoomCompletedForCurrentLevel(int _id) => SetBonusRoomCompletedState(currentLevel, _id, true);
    public void SetBonusRoomNotCompletedForCurrentLevel(int _id) => SetBonusRoomCompletedState(currentLevel, _id, false);

    // SoundLevels
    internal bool isFirstQuickLoadAfterLevelLoad = true;
    public void SetMusicVolumeToNothingInstantly() => loudness.SilenceMusic();

    public void CheckToRestoreSFX()
    {
        // The first call merely lowers the flag; later ones restore the effects at once, and
        // cancel the waiting AllowSFXToRestore so that it does not run a second time.
        if (!isFirstQuickLoadAfterLevelLoad)
        {
            CancelCalls(nameof(AllowSFXToRestore));
            AllowSFXToRestore();
        }
        isFirstQuickLoadAfterLevelLoad = false;
    }

    // Cinematics
    public Routine? skippingCutsceneRoutine => cinematics.Skipping;

    // Dialogs
    public void ShowSubtitle(string key, float duration)
    {
        // A key without text shows nothing, rather than an empty subtitle. The duration handed on
        // is 0.3 shorter than the given one, so 3 becomes 2.7.
        if (World.Texts.Get(key).Length > 0)
            Hud.ShowSubtitle(key, duration - 0.3f, false, false);
    }

    // Taser
    public void DeactivateWeaponInstant()
    {
        HideLaser();
        // Vanish instead of the PutAway of DeactivateWeapon; IsTaserOut is then cleared here
        // directly, which happens even without a gunController.
        gunController?.Vanish();
        belongings.IsTaserOut = false;
    }

    public void HideWeapon()
    {
        // Ends the aim and hides the line and its dot, but, unlike DeactivateWeaponInstant, does
        // not itself clear belongings.IsTaserOut.
        if (gunController is not { } taser)
            return;
        HideLaser();
        taser.SetAimingTazer(false, true);
        taser.laserDotT?.SetActive(false);
    }

    // Containment
    public void InterruptContainmentProcess(ContainmentBox box) => containment.Stop(box);
    public bool HasContainmentInProgress() => containment.IsRunning;

    // FloorTypes
    public FootStepController.FloorType m_floorTypeOverride => floor.Type;
    /// <summary>
    /// Both are needed: on the ground he can stand or barely move, and in the air he can be fast,
    /// and neither should sound like a step.
    /// </summary>
    public bool playStepSound => finalMovement.Length() >= 0.5f && ground.IsGrounded();
    public void SetFloorTypeOverride(FootStepController.FloorType type) => floor.Change(type);

    // DeveloperMode
    public bool debug => developerMode.IsOn;
    public void ToggleDevMode() => developerMode.Toggle();
    public void ForceGodMode(bool _newState) => developerMode.BecomeGhost(_newState);

    // Queries
    public FootStepController.FloorType GetFloorType() => floor.Type;

    // ScreenButtons
    public bool pauseButtonAllowed
    {
        get => buttons.MayPause;
        set => buttons.MayPause = value;
    }

    public bool toggleTaserRequestTouch => buttons.TogglesTaser;
    public void ToggleTaser() => buttons.ToggleTaser();
    public void TouchToggleTaserApplied() => buttons.OnTaserToggled();

    // Touch
    public Vector2 currentMovementFingerTouchPosition => fingers.WalkPlace;
    public Vector2 currentCameraFingerTouchPosition => fingers.LookPlace;

    // Healing
    public void SmallHeal(int _healVal) => health.HealLittle(_healVal);

    // Health
    public void DisplayHealthBar(bool state) => health.ShowBar(state);
    public void ResetHealthbarTimer() => health.KeepBar();
    public bool ShouldDisplayHealthBar() => health.MustShowBar();
    public bool HealthBelowThreshold() => health.IsLow();

    // Respawning
    public bool canRequestToRespawn
    {
        get => respawn.IsOffered;
        set => respawn.IsOffered = value;
    }

    // SoulEffects
    public bool soulEffectsActive => soulEffects.IsActive;

    // AimAssist
    public SceneObject? autoAimObject => aimAssist.Target;
    public void OnAutoAimEnter(SceneObject? target, Vector3 origin) => aimAssist.Offer(target, origin);
    public void OnAutoAimExit() => aimAssist.Leave();
    /// <summary>
    /// Same as OnAutoAimExit: a shot and a lost target both end in Leave.
    /// </summary>
    public void OnAutoAimExitAfterShooting() => aimAssist.Leave();

    // Camera
    public void DisableMainCamera() => cinematics.TakeCamera();
    public void ApplyDesiredTaserAimState() => buttons.MoveTaser();

    // Look
    public float m_Yaw
    {
        get => view.Yaw;
        set => view.Yaw = value;
    }

    public float m_Pitch
    {
        get => view.Pitch;
        set => view.Pitch = value;
    }

    public void UpdateSensitivity() => view.TakeSensitivity();

    // Jetpack
    public bool m_isUsingJetPack => jetpack.IsThrusting;
    public bool m_isInJetpackSequence => jetpack.IsFlying;
    public float currentJetpackRemainingDuration => jetpack.Tank.Remaining;
    public float currentMaxJetpackDuration => jetpack.Tank.Capacity;
    public void StopJetPack() => jetpack.Stop();
    public bool JetpackFuelIsLow() => jetpack.Tank.IsLow;

    // Moving
    public SceneObject? currentGround => ground.Object;
    public bool GetGroundedValues() => landing.IsDone;

    public float m_gravityMultiplier
    {
        get => gravity.Multiplier;
        set => gravity.Multiplier = value;
    }

    public float GetPlayerInducedHorizontalSpeed() => walk.ReachedSpeed();
    public MovingPlatformController? currentMovingPlatform => ride.Platform;

    public Vector3 CurrentPlatformVelocity
    {
        get => ride.Velocity;
        set => ride.Velocity = value;
    }

    public Vector3 m_currentMovingPlatformMovement
    {
        get => ride.Movement;
        set => ride.Movement = value;
    }

    public Vector3 m_movingPlatformMomentumMovement
    {
        get => ride.Momentum;
        set => ride.Momentum = value;
    }

    public void PushPlayerIfValid() => push.PushAside();

    // Sprint
    public bool m_sprinting => posture.IsRunning;
    public void CancelAnySprintRequests() => posture.ForgetRunning();

    // Endings
    public void UpdateLevelLeaderboard() => levelEnd.Report();
    public void UnlockEndAchievement() => levelEnd.Unlock();

    // SoundLevels
    public Routine? m_currentReduceMusicRoutine => loudness.MusicIsLowered;
    public Routine? m_currentReduceSFXRoutine => loudness.EffectsAreLowered;

    public void ReduceMusicVolume(float newVolume, float duration, float transitionMultiplier) =>
        loudness.LowerMusic(newVolume, duration, transitionMultiplier);

    public void RestoreMusicVolume(float _transitionSpeedMultiplier) => loudness.RestoreMusic(_transitionSpeedMultiplier);
    public void ReduceSFXVolume(float newVolume, float duration) => loudness.LowerEffects(newVolume, duration);
    public void RestoreSFXVolume() => loudness.RestoreEffects();
    public void TurnSFXDownToZero() => loudness.SilenceEffects();

    // Cinematics
    public SceneObject? currentlyPlayingKinematic => cinematics.Object;
    public void PlayKinematic(SceneObject? kinematic) => cinematics.Play(kinematic);
    public void SkipCurrentCutscene() => cinematics.Skip();
    public bool NotInCutsceneOrIsSkipped() => cinematics.LetsPlay();

    // Hints
    public void SetHelpOverrde(string url) => hints.SetHelpPage(url);
    public void RemoveHelpOverride() => hints.RemoveHelpPage();

    // Lessons
    public void AccomplishMoveCameraObjectiveNow() => firstLesson.Accomplish();

    // Activation
    public void StopAllDelayedTriggerRoutines() => longLists.Stop();

    // Containment
    public void StartContainment(ContainmentBox box) => containment.Start(box);
    /// <summary>
    /// Without a box it goes to the parameterless Stop, whereas the other overload and
    /// OnContainmentDisabled name the box concerned.
    /// </summary>
    public void InterruptContainmentProcess() => containment.Stop();
    public void OnContainmentDisabled(ContainmentBox box) => containment.Stop(box);

    public void UpdateControlRects() => fingers.DivideScreen();
    public void CancelCurrentTapRequest() => taps.Cancel();
    public void ResetTouches() => fingers.LetGo();

    public float currentHP
    {
        // Setting this writes Points and does not pass through health.Damage; to hurt him, call
        // DamageCharacter.
        get => health.Points;
        set => health.Points = value;
    }

    public float currentMaxHP => health.Full;
    public float m_lowHealthThreshold => health.Low;
    public float healthBarTimer => health.BarSeconds;
    public void DamageCharacter(int damage, bool _authorizePhysDeathCam, bool notifyPlayer) => health.Damage(damage, _authorizePhysDeathCam, notifyPlayer);
    public void DamageCharacter(int damage) => health.Damage(damage);
    public void ResetAutoAimPreviousObject() => aimAssist.ForgetRefused();
    public void StartedAimingTaser() => aimAssist.OnTaserRaised();
    public void StoppedAimingTaser() => aimAssist.OnTaserLowered();
    public static bool particlesEnabled => OptionsController.showsParticles;
    public void RemoveDynamicHints() => hints.Clear();

    /// <summary>Does nothing in the touch edition, where every level starts with full health.</summary>
    public void RestoreHealthFromPreviousLevelSave() => RestoreHealthFromSave();

    // Others
    public void DamageCharacter(int damage, Harm by, bool cries = true) => health.Damage(damage, by, cries);
    /// <summary>
    /// The damage may be a fraction and goes to Burn, while the DamageCharacter overloads take
    /// whole points to Damage; by may be left null.
    /// </summary>
    public void OnHitByLaser(float _damage, Harm? by = null) => health.Burn(_damage, by);
    public void ActivateJetPack(bool sound, bool saveIt) => jetpack.Receive(sound, saveIt);
    public void BreakJetPack() => jetpack.Break();

    public void DeactivateJetPack()
    {
        // Changes the saved ownership, and just in the story; the pack in belongings is left as it
        // is.
        if (IsInStory)
            GameProgress.HasJetPack.Value = false;
    }

    public void SetPlayerMustLookDown(bool newState) => flower.Begin();
    public void StopCountingSeconds() => PlayTimes.Current.Stop();
    public void ResumeCountingSeconds() => PlayTimes.Current.Resume();

    public static float timeElapsedEntireGame
    {
        get => PlayTimes.Current.Game;
        set => PlayTimes.Current.Game = value;
    }

    public static float timeElapsedDuringCurrentLevelOnly
    {
        get => PlayTimes.Current.Level;
        set => PlayTimes.Current.Level = value;
    }

    /// <summary>
    /// The normal pace: the same restoring as the overload above, with a multiplier of 1.
    /// </summary>
    public void RestoreMusicVolume() => loudness.RestoreMusic(1);
    public float GetDefaultMusicVolume() => Loudness.SavedMusic;
    public float GetDefaultSFXVolume() => Loudness.SavedEffects;
    public void SetPreviousMusicVolume(float _newPreviousVolume) => loudness.FullMusic = _newPreviousVolume;
    public void SetPreviousSFXVolume(float _newPreviousVolume) => loudness.FullEffects = _newPreviousVolume;
    public bool HasSoulEffects() => soulEffects.GoOn();

    // Lessons
    public void ShowTutorialNow(string type) => lessons.Begin(type);
    public void RemoveTutorialNow(string type) => lessons.End(type);
    /// <summary>
    /// The layer is named by plain text, so renaming it elsewhere gives no compile error here.
    /// </summary>
    public void HideMovingLayer() => guiController?.HideScreenLayer("Moving");
    public void ShowMovingTutorial() => lessons.BeginMoving();
    public void CanNowMove() => lessons.LetMove();
    public void ShowCameraTutorial() => lessons.BeginLooking();
    public void RemoveCameraTutorialNow() => lessons.EndLooking();
    public void ShowGunTutorial() => lessons.ShowTaser();
    public void FirstSwitchTazed() => lessons.EndShooting();
    public void SetTazerInTutorialMode(bool state) => gunController?.SetTutorialMode(state);
    public void BonusInfoClicked() => FrontEnd?.PauseForHelp();
    public void RequestBonusHelp() => FrontEnd?.ShowHelp();
    public void OnBirthYearChanged() => BirthYearCombination.ReadAgain(World);
    public void ShowHintTutorial() => lessons.ShowHint();
    public void HideHintTutorial() => lessons.HideHint();
    /// <summary>
    /// Undoes what ShowHintTutorialDelayed set waiting. Both use lessons and the same method name,
    /// and the cancel would miss the call if either differed.
    /// </summary>
    public void CancelHintTutorialRequests() => lessons.CancelCalls(nameof(Lessons.ShowHint));
    public void CancelAllTutorialRequests() => lessons.CallOff();
    public void HideMoveTutorial() => lessons.Hide(Card.Moving);
    public void ShowCycleCount() => lessons.ShowRound();
    public void HideCycleCount() => lessons.HideRound();
    public void RequestToShowObjectives(float _duration) => Hud.ShowAllObjectiveEntries(0, _duration);
    public void ShowCrouchTutorial() => lessons.ShowCrouching();
    public void HideCrouchTutorial() => lessons.Hide(Card.CROUCH);
    public void ShowJumpCustomizationTutrial() => lessons.ShowJumpButton();
    public void HideJumpCustomizationTutrial() => lessons.Hide(Card.CUSTOMIZE_JUMP);
    public void ShowTaserCustomizationTutrial() => lessons.ShowTaserButton();
    public void HideTaserCustomizationTutrial() => lessons.Hide(Card.CUSTOMIZE_TASER);
    public void HideHoverLevel1Tutorial() => lessons.EndHovering();
    /// <summary>
    /// A Show and its Hide must name the same Card; otherwise the card shown would not be the one
    /// taken down.
    /// </summary>
    public void ShowStatsTutorial() => lessons.Show(Card.SHOW_STATS, 10);
    public void HideStatsTutorial() => lessons.Hide(Card.SHOW_STATS);
    public void ShowFlashlightTutorial() => lessons.Show(Card.FLASHLIGHT);
    public void HideFlashlightTutorial() => lessons.Hide(Card.FLASHLIGHT);
    public void ShowSprintTutorial() => lessons.Show(Card.SPRINT);
    public void HideSprintTutorial() => lessons.Hide(Card.SPRINT);
    public void ShowSensitivityTutorial() => lessons.Show(Card.SENSITIVITY, 6);
    public void HideSensitivityTutorial() => lessons.Hide(Card.SENSITIVITY);
    public void ShowDodgeTutorial() => lessons.Show(Card.DODGE);
    public void HideDodgeTutorial() => lessons.Hide(Card.DODGE);
    public void ShowDodgeTutorialPart2() => lessons.Show(Card.DODGE2);
    public void HideDodgeTutorialPart2() => lessons.Hide(Card.DODGE2);
    public void ShowInfraredFlashlightTutorial() => lessons.Show(Card.UVFLASHLIGHT);
    public void HideInfraredFlashlightTutorial() => lessons.Hide(Card.UVFLASHLIGHT);
    public void ShowInfraredFlashlightTutorial2() => lessons.Show(Card.UVFLASHLIGHT2, 7);
    public void HideInfraredFlashlightTutorial2() => lessons.Hide(Card.UVFLASHLIGHT2);
    public void ShowHoverLevel1Tutorial2() => lessons.Show(Card.HOVER2, 5);
    public void HideHoverLevel1Tutorial2() => lessons.Hide(Card.HOVER2);
    public void ShowFirstCamerasTutorial() => lessons.Show(Card.FIRST_CAMERA, 10);
    public void HideFirstCamerasTutorial() => lessons.Hide(Card.FIRST_CAMERA);
    public void ShowJetPackTutorial() => lessons.Show(Card.JETPACK);
    public void ShowHealthBackpackUpgradedTutorial() => lessons.Show(Card.UPGRADE_HEALTHBACKPACK, 10);
    public void HideHealthBackpackUpgradedTutorial() => lessons.Hide(Card.UPGRADE_HEALTHBACKPACK);
    public void ShowTaserBackpackUpgradedTutorial() => lessons.Show(Card.UPGRADE_TASERBACKPACK, 10);
    public void HideTaserBackpackUpgradedTutorial() => lessons.Hide(Card.UPGRADE_TASERBACKPACK);
    public void ShowStealthUpgradedTutorial() => lessons.Show(Card.UPGRADE_STEALTH, 8);
    public void HideStealthUpgradedTutorial() => lessons.Hide(Card.UPGRADE_STEALTH);
    public void ShowTaserPowerUpgraded2Tutorial() => lessons.Show(Card.UPGRADE_TASER_POWER_LEVEL2, 8);
    public void HideTaserPowerUpgraded2Tutorial() => lessons.Hide(Card.UPGRADE_TASER_POWER_LEVEL2);
    public void ShowTaserPowerUpgraded3Tutorial() => lessons.Show(Card.UPGRADE_TASER_POWER_LEVEL3, 8);
    public void HideTaserPowerUpgraded3Tutorial() => lessons.Hide(Card.UPGRADE_TASER_POWER_LEVEL3);
    public void ShowTimeManipulatorTutorial2() => lessons.Show(Card.TIME_MANIPULATOR_PART2, 6);
    public void HideTimeManipulatorTutorial2() => lessons.Hide(Card.TIME_MANIPULATOR_PART2);
    public void HideJetpackTutorial() => lessons.Hide(Card.JETPACK);
    public void ShowHoverLevel1Tutorial() => lessons.Show(Card.HOVER1);
    public void ShowTimeManipulatorTutorial() => lessons.Show(Card.TIME_MANIPULATOR);
    public void ShowHintTutorialDelayed(float delay) => lessons.CallLater(nameof(Lessons.ShowHint), delay);

    public void HideTimeManipulatorTutorial()
    {
        lessons.Hide(Card.TIME_MANIPULATOR);
        // The second card follows half a second after the first is taken down. CallLater gets the
        // method by name, so ShowTimeManipulatorTutorial2 has to stay callable on this class
        // without arguments.
        CallLater(nameof(ShowTimeManipulatorTutorial2), 0.5f);
    }

    public void ShowZeroGBoostTutorial()
    {
        // Marked as known when the card is shown, not when the boost is used.
        GameProgress.KnowsFloatingBoost.Value = true;
        lessons.Show(Card.ZERO_G_BOOST);
    }

    // Hints and dialogs
    public void SetDynamicHint(string _newHintID) => hints.Set(_newHintID);
    public static void DynamicHintViewed() => Instance?.hints.OnRead();
    /// <summary>
    /// Without a player these questions about hints get an empty answer, be it no text, false or 0,
    /// so the caller needs no test of its own.
    /// </summary>
    public static string GetDynamicHintID() => Instance?.hints.NextText ?? "";
    public static bool HasDynamicHint() => Instance is { hints.HasNext: true };
    public static int GetCurrentHintsCounterVal() => Instance?.hints.Left ?? 0;
    public static string GetHelpLinkOverride() => Instance?.hints.HelpPage ?? "";

    public void PlayDialog(string[] clipNames, float delay = 0, bool canRepeat = false, bool interrupt = false) =>
        Hud.PlayDialog(clipNames, delay, canRepeat, interrupt);

    // His taser and his health
    public SceneObject? gun => gunController?.Object;
    public LineRenderer? gunLineRenderer => gunController?.laser;
    public void ActivateWeapon() => gunController?.TakeOut();
    public void DeactivateWeapon() => gunController?.PutAway();
    public void LooseTazer() => gunController?.Lose();
    public void HideLaser() => gunController?.HideLine();
    public void ShowLaser() => gunController?.ShowLine();
    /// <summary>
    /// The pattern makes a missing taser count as no line.
    /// </summary>
    public bool LaserState() => gunController is { HasLine: true };
    public void PlayTaserPickupSound() => m_audioSource?.Play(clips.TaserPickup);

    /// <summary>The displayed health, 1 for 100 points.</summary>
    public float hpToShow
    {
        get => health.Shown * 0.01f;
        set => health.Shown = value;
    }

    // What he finds and wins
    public static bool endlessMode => EndlessMode.IsOn;

    public static ColorPack.ColorPackType lastColorPackPickedUp
    {
        get => Experience.Current.LastColour;
        set => Experience.Current.LastColour = value;
    }

    public void SetEndlessMode(bool _newState)
    {
        if (_newState)
            EndlessMode.Begin();
        else
            EndlessMode.End();
    }

    public void OnSecretPumpkingPickup(SecretPumpkin _pickedUp) => Finds.TakePumpkin();
    public void OnSecretSantaPickup(SecretSanta _pickedUp) => Finds.TakeSanta();
    /// <summary>
    /// The second argument tells where the colour was found: the level's number as text here, and
    /// "Menu" in ForceUnlockColor.
    /// </summary>
    public void OnColorPackPickup(ColorPack _collectedPack) => Finds.Take(_collectedPack.colorType, currentLevel.ToString());
    public void ShowHalloweenLB() => roundScores.Show();
    public void ShowXmasLB() => roundScores.Show();
    public void BonusRecording1() => Rewards.Hear(1);
    public void BonusRecording2() => Rewards.Hear(2);
    public void SaveWallpaperToGallery() => Rewards.SavePicture(1);
    public void SaveWallpaper2ToGallery() => Rewards.SavePicture(2);
    public void SaveWallpaper3ToGallery() => Rewards.SavePicture(3);
    public void SaveWallpaper4ToGallery() => Rewards.SavePicture(4);
    public void DownloadSoundtrack() => Rewards.DownloadMusic();
    public void OnKickCardboardBox(string _id) => CardboardBoxes.OnKicked(_id);
    public void OnCardboardBoxDestroyedByLaser(string _id) => CardboardBoxes.OnShot(_id);

    // Bonus rooms
    public void SetBonusRoomCompletedState(int _level, int _id, bool _completedState) => BonusRooms.Mark(_level, _id, _completedState);

    // Both endings
    public void FinishedGameLoopEnding() => levelEnd.FinishLoop();
    public void FinishedGameTreeEnding() => levelEnd.FinishTree();

    /// <summary>
    /// Each ending reports whether the other one was seen, so the flags stand crosswise; naming the
    /// same ending twice would ask about the one being unlocked.
    /// </summary>
    public void UnlockLoopEndGameAchievement() => Results.UnlockEnding("loopEnding", wasOtherSeen: GameProgress.HasSeenTreeEnding.Value);

    public void UnlockTreeEndGameAchievement() => Results.UnlockEnding("treeEnding", wasOtherSeen: GameProgress.HasSeenLoopEnding.Value);

    // Upgrades of health, and the pause
    public void PauseButtonPressed() => FrontEnd?.PauseButtonPressed();

    public void OnNewHealthUpgradeLevel()
    {
        // Set before the heal, so that it is in force when HealCharacter runs.
        forceInstantHeal = true;
        HealCharacter((int)health.Full);
    }

    public void OnNewHealthBackpackUpgradeLevel()
    {
        health.ShowBar(true);
        // Written after ShowBar, so that 12 is the value that stays whatever ShowBar sets.
        health.BarSeconds = 12;
        health.EaseWait = PlayerHealth.EaseDelay;
    }

    public void ShowPauseButton(bool state) => buttons.ShowPause(state);
}

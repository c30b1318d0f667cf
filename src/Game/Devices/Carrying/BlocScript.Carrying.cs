namespace Velorn.Game.Devices;

/// <summary>Picking up, carrying and putting down.</summary>
public sealed partial class BlocScript
{
    /// <summary>The part of the player's speed that a thrown thing gets.</summary>
    private const float ThrownShare = 0.85f;

    /// <summary>It is being carried.</summary>
    public bool activated;

    /// <summary>Moving into the player's hands, or into or out of a slot.</summary>
    public bool inTransition;

    /// <summary>It can be put down here.</summary>
    public bool m_validPosition = true;

    /// <summary>Seconds for moving into the hands.</summary>
    public float pickupLerpTotalDuration = 0.2f;

    public AudioClip? cubePickupSound;
    public SceneObject? disableWhenInHands;
    public SceneObject[] moreDisableWhenInHands = [];

    internal bool isFirstPickupEver = true;

    /// <summary>Its rotation relative to the hand.</summary>
    private Quaternion grip = Quaternion.Identity;
    private Vector3 glideStart;
    private Quaternion glideStartRotation;
    private float glided;

    /// <summary>The last pose in which it could have been put down.</summary>
    private (Vector3 Position, Quaternion Rotation) lastRoom;

    public void ActivateBloc() => ActivateBloc(false);

    /// <summary>Picks it up, if the player's hands are free.</summary>
    public void ActivateBloc(bool _fromSave)
    {
        if (Player is not { belongings.HoldsCube: false } player || !Object.ActiveInHierarchy || m_isDisappearing)
            return;
        player.ForceHideTaser();
        Hud.HideTaserHideButton();
        SetDisabledWhileInHands(false);
        LeaveConveyors();
        LeavePlatform();
        CancelCalls(nameof(CheckForRespawn));
        Object.RemoveTween<ScaleTween>();
        Object.RemoveTween<PositionTween>();
        Object.RemoveTween<RotationTween>();
        if (isRespawning)
            EndRespawn();

        activated = activationIcon = m_validPosition = Enabled = true;
        heldBy = null;
        // At once, as it may still be held above the plate.
        LeavePlate();
        // So that the next key press puts it down.
        ActivableController.activeCube = this;
        if (m_rigidbody.Exists())
            m_rigidbody.IsKinematic = true;
        if (m_boxCollider.Exists())
            m_boxCollider.IsTrigger = true;
        player.SetPlayerHasBloc(true);
        player.SetActiveBloc(this);
        lastRoom = (Object.Position, Object.Rotation);
        grip = FindGrip();
        BeginGlide();
        player.belongings.HasLog = isLog;
        player.belongings.HasPandoraBox = isPandora;
        SetDefaultTransparentMaterials();
        SpeakOnPickup(player);
        if (isPandora && m_avoidPlayer.Exists())
            m_avoidPlayer.OnPickup();
        if (IsInsertedInPowerCoreSlot())
            TakeOutOfSlot(_fromSave);
        if (_fromSave)
            return;
        onPickup.Fire();
        if (!isFirstPickupEver)
            return;
        isFirstPickupEver = false;
        onFirstPickup.Fire();
    }

    /// <summary>Keeps the side towards the player that is already nearest, instead of spinning round.</summary>
    private Quaternion FindGrip()
    {
        if (isLog)
            return Angles.FromEuler(90, 0, 0);
        if (isPandora)
            return Angles.FromEuler(0, 90, 0);
        if (!IsPlainCube || HandController.Instance is not { } hand)
            return Quaternion.Identity;
        var turned = Quaternion.Conjugate(hand.Object.Rotation) * Object.Rotation;
        var forward = NearestAxis(Vector3.Transform(Vector3.UnitZ, turned));
        var up = Vector3.Transform(Vector3.UnitY, turned);
        return Angles.Look(forward, NearestAxis(up - forward * Vector3.Dot(up, forward)));
    }

    private static Vector3 NearestAxis(Vector3 way)
    {
        var size = Vector3.Abs(way);
        return size.X >= size.Y && size.X >= size.Z ? new Vector3(MathF.Sign(way.X), 0, 0)
            : size.Y >= size.Z ? new Vector3(0, MathF.Sign(way.Y), 0)
            : new Vector3(0, 0, MathF.Sign(way.Z));
    }

    private void SpeakOnPickup(Controls player)
    {
        if (isLog)
        {
            InGameUIManager.Instance.PlayDialog(player.Journey.Level.LogWords);
        }
        else if (isBook)
        {
            InGameUIManager.Instance.PlayDialog([$"Pickup{Object.Name}1"], delay: 0.5f);
        }
    }

    private void BeginGlide()
    {
        (glideStart, glideStartRotation) = (Object.Position, Object.Rotation);
        glided = 0;
        inTransition = true;
    }

    /// <summary>Moves it with the hand. Called by the hand every frame.</summary>
    internal void Follow(HandController hand)
    {
        if (FitsSlots && !inTransition)
            LookForSlot();
        var (place, rotation) = HeldAt(hand);
        if (inTransition)
        {
            glided += Time.Delta;
            var way = Smoothing.SmoothStep(0, pickupLerpTotalDuration, glided);
            place = Vector3.Lerp(glideStart, place, way);
            rotation = Quaternion.Slerp(glideStartRotation, rotation, way);
        }
        Object.SetPose(place, rotation);
        ShowSize(m_targetPowerCore.Exists() ? 1 : hand.HeldSize);
        if (isTablet)
            Show(isHeld: true);
        if (inTransition && glided >= pickupLerpTotalDuration)
            OnCubeInHands();
    }

    private (Vector3 Place, Quaternion Rotation) HeldAt(HandController hand)
    {
        var (place, rotation) = m_targetPowerCore?.m_powerCoreHolder is { } holder ? (holder.Position, holder.Rotation) : hand.PoseOf(this);
        return (place, rotation * grip);
    }

    /// <summary>It has reached the hand.</summary>
    public void OnCubeInHands()
    {
        inTransition = false;
        glided = pickupLerpTotalDuration;
        if (activated && m_targetPowerCore.Exists())
            ArriveAtSlot();
    }

    /// <summary>
    /// Forces the player to drop it, for a cinematic or a death. If it can't stand here, it goes to the last
    /// place where it could.
    /// </summary>
    public void DeactivateBloc()
    {
        if (!activated || m_validPosition)
        {
            DeactivateBloc(false);
            return;
        }
        var (place, rotation) = lastRoom;
        Release();
        Object.SetPose(place, rotation);
        onDrop.Fire();
    }

    internal void RememberRoom((Vector3 Position, Quaternion Rotation) held) =>
        lastRoom = (held.Position, held.Rotation * grip);

    /// <summary>Puts it down, if it can stand here.</summary>
    public void DeactivateBloc(bool _fromSave)
    {
        if (!m_validPosition && !isRespawning && !(isPandora && _fromSave))
        {
            RefuseDrop();
            return;
        }
        var wasCarried = activated;
        var slot = isAtPowerCoreInsertPosition ? m_targetPowerCore : null;
        Release();
        if (wasCarried && slot == null && !isRespawning)
            LetFly(_fromSave);
        if (!_fromSave)
            onDrop.Fire();
        if (slot.Exists())
            ForceInsert(slot, _fromSave);
    }

    /// <summary>Restores the hands and the object to their state before the pickup.</summary>
    private void Release()
    {
        if (IsInsertedInPowerCoreSlot())
            TakeOutOfSlot(false);
        if (Player is { } player && player.belongings.Cube == this)
        {
            player.SetPlayerHasBloc(false);
            player.SetActiveBloc(null);
            player.belongings.HasLog = player.belongings.HasPandoraBox = false;
            Hud.ShowTaserHideButton();
            player.buttons.MoveTaser();
        }
        activated = inTransition = isAtPowerCoreInsertPosition = autoInsertOnNextCoreArrival = false;
        heldBy = null;
        activationIcon = Enabled = false;
        m_validPosition = true;
        m_targetPowerCore = null;
        farSign = null;
        slots = null;
        delayBeforePowerCoreReinsert = 0;
        LeaveConveyors();
        SetDisabledWhileInHands(true);
        ReturnToPicture();
        SetNormalMaterials();
        ShowSize(1);
        Object.Layer = isMirror ? GameLayers.Glass : 0;
        if (m_rigidbody.Exists())
            m_rigidbody.IsKinematic = false;
        if (m_boxCollider.Exists())
            m_boxCollider.IsTrigger = false;
        if (m_avoidPlayer.Exists())
            m_avoidPlayer.OnDrop();
        if (IsOffered)
            Hud.HideInteractionSign(hasSound: true);
        ForgetOffer();
        WatchHeight();
    }

    /// <summary>It keeps the speed of the player and of the platform under him.</summary>
    private void LetFly(bool fromSave)
    {
        if (m_rigidbody is not { } body || Player is not { character.Enabled: true } player)
            return;
        var carried = player.ride.Platform.Exists() ? player.ride.Platform.Speed : Vector3.Zero;
        // Without movement keys, the player wants to put it down and not throw it.
        var isStopping = player is { character.Grounded: true, walk.IsLeftAlone: true };
        var own = isStopping || HandController.Instance is { IsStandingAside: true } ? Vector3.Zero : player.character.Velocity - carried;
        if (HandController.Instance is { } hand && !isBook && !isTablet && !isMirror)
            Object.SetPose(hand.DropPose.Position, hand.DropPose.Rotation * grip);
        body.AngularVelocity = Vector3.Zero;
        body.Velocity = carried + own * ThrownShare;
        if (!fromSave && !FitsSlots && HandController.Instance is { IsStacking: false })
            body.Velocity += World.Physics.Gravity * 0.25f;
        if (isMirror && HandController.Instance?.PlaceBeside(this) is { } place)
            SlideInto(place, body);
        if (isBook && !fromSave)
            LayOpen(player, body);
    }

    /// <summary>On the ground before him, face up, and turned so that he can read it from where he stands.</summary>
    private void LayOpen(Controls player, RigidBody body)
    {
        const float Above = 0.5f, Deep = 3;
        if (HandController.Instance is not { } hand
            || !World.Physics.RayCast(hand.DropPose.Position + new Vector3(0, Above, 0), -Vector3.UnitY, Deep, out var ground, GameLayers.Ground, hitTriggers: false))
            return;
        var ahead = player.player.Forward;
        SlideTo(ground.Point + ground.Normal * (HalfSize.Y + 0.01f), Angles.Look(ahead - ground.Normal * Vector3.Dot(ahead, ground.Normal), ground.Normal), body);
    }

    /// <summary>It falls from there, unless something holds it.</summary>
    private void SlideTo(Vector3 place, Quaternion rotation, RigidBody body, float seconds = 0.2f)
    {
        body.Velocity = Vector3.Zero;
        body.IsKinematic = true;
        var parent = Object.Parent;
        Object.TweenPosition(parent?.ToLocal(place) ?? place, seconds).InGameTime();
        Object.TweenRotation(parent == null ? rotation : Quaternion.Conjugate(parent.Rotation) * rotation, seconds).InGameTime().Then(() => body.IsKinematic = activated || heldBy.Exists());
    }

    private void SlideInto(SceneObject place, RigidBody body)
    {
        heldBy = place;
        SlideTo(place.Position, RotationIn(place), body, 0.35f);
    }

    /// <summary>The empty place looks as the player should, and a mirror's glass along its x axis.</summary>
    private Quaternion RotationIn(SceneObject place) => place == emptyPlace ? HandController.HeldIn(place) : place.Rotation;

    /// <summary>It stands there at once.</summary>
    public void StandIn(SceneObject place)
    {
        if (activated)
            Release();
        heldBy = place;
        Object.SetPose(place.Position, RotationIn(place));
        m_rigidbody?.IsKinematic = true;
    }

    /// <summary>From the player's hands into the empty place, if it is not there already. Nobody takes it any more.</summary>
    public void StayInPlace()
    {
        canBeUsed = false;
        if (!emptyPlace.Exists() || IsInPlace)
            return;
        if (activated)
        {
            Release();
            SlideInto(emptyPlace, m_rigidbody!);
        }
        else
        {
            StandIn(emptyPlace);
        }
    }

    /// <summary>Shows or hides objects that would be in the way while it is carried.</summary>
    public void SetDisabledWhileInHands(bool _newState)
    {
        disableWhenInHands?.SetActive(_newState);
        foreach (var one in moreDisableWhenInHands)
            one?.SetActive(_newState);
    }
}

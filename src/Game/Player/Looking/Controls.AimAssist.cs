namespace Velorn.Game.Player;

/// <summary>
/// Aim assist: a target near the taser's sight waits for a still view, then pulls the view onto itself until the
/// player looks away or shoots.
/// </summary>
public sealed partial class Controls
{
    /// <summary>Once the view is held this long, turning away ends it.</summary>
    private const float HoldTime = 0.6f;

    /// <summary>The view is being pulled onto a target.</summary>
    public static bool currentlyAutoAiming;

    public SceneObject? autoAimObject;
    public float autoAimDelay = 0.3f;
    public const float defaultAutoAimDelay = 0.3f;
    internal const float autoAimDelayLevel1 = 0.65f;
    internal const float autoAimDelayLevel2 = 0.5f;
    internal float autoAimLerpDuration = 1;

    /// <summary>The last target, refused until the sight has left it.</summary>
    internal SceneObject? previousAutoAimObject;

    /// <summary>A target is accepted and the delay runs.</summary>
    internal bool awaitingAutoAim;
    internal bool shouldInstantlyAutoAimSnap;
    internal float currentAutoAimTime;
    internal float currentAutoAimLerpVal;

    private bool IsSnapping =>
        OptionsController.autoAim && currentlyAutoAiming && !awaitingAutoAim && autoAimObject.Exists();

    /// <summary>The taser's sight has found a target.</summary>
    public void OnAutoAimEnter(SceneObject? target, Vector3 origin)
    {
        if (target.Exists() && target != autoAimObject && target != previousAutoAimObject && gunController.Exists()
            && World.Physics.RayCast(origin, target.Position - origin, 1000, out var hit, gunController.shootLayer, hitTriggers: false)
            && hit.Object == target)
        {
            currentAutoAimLerpVal = 0;
            autoAimObject = target;
            currentAutoAimTime = 0;
            awaitingAutoAim = true;
        }
    }

    /// <summary>Counts how long the view has been still, and starts the pull.</summary>
    public void HandleAutoAim()
    {
        if (!autoAimObject.Exists())
            return;
        if (awaitingAutoAim ? AutoAimCameraMovementCondition() : currentlyAutoAiming)
            currentAutoAimTime += OwnDelta;
        else
            currentAutoAimTime = 0;
        if (!awaitingAutoAim || currentlyAutoAiming || !AutoAimDelayPassed())
            return;
        currentAutoAimLerpVal = 0;
        awaitingAutoAim = false;
        currentlyAutoAiming = true;
    }

    public bool AutoAimDelayPassed()
    {
        autoAimDelay = defaultAutoAimDelay;
        var isPumpkin = IsInHalloweenEvent() && autoAimObject?.Tag == "Pumpkin";
        return shouldInstantlyAutoAimSnap
            || currentAutoAimTime > (isPumpkin ? MathF.Min(0.1f, defaultAutoAimDelay) : defaultAutoAimDelay);
    }

    /// <summary>The player holds the view still.</summary>
    public bool AutoAimCameraMovementCondition() => MenuController.controllerConnected
        ? Actions.Look.Value.Length() <= 0.4f
        : Utils.isMobilePlatform
            ? currentCameraFingerTouchDelta.Length() <= 1
            : !Utils.isConsolePlatform && !MenuController.UsingAttachedController && Actions.MouseOnly.Value.Length() <= 0.05f;

    private void LookAtTarget()
    {
        var target = autoAimObject!;
        var aim = target.Tag == "Pumpkin" ? target.FindChild("AutoAimOverridePoint") ?? target : target;
        var look = Angles.Look(aim.Position - gameCamera.Position, player.Up);
        var part = currentAutoAimLerpVal / autoAimLerpDuration;
        var yaw = Angles.ToEuler(Smoothing.Slerp(player.Rotation, look, part)).Y;
        var view = Smoothing.Slerp(gameCamera.Rotation, look, part);
        currentAutoAimLerpVal = Math.Clamp(currentAutoAimLerpVal + Time.Delta, 0, 1);
        if (Time.Scale <= 0)
            return;
        player.WorldAngles = player.WorldAngles with { Y = yaw };
        gameCamera.Rotation = view;
        gameCamera.LocalAngles = new Vector3(gameCamera.LocalAngles.X, 0, 0);
    }

    private void LeaveAimAssistWhenLookingAway()
    {
        if (!currentlyAutoAiming || currentAutoAimTime <= HoldTime || !autoAimObject.Exists())
            return;
        if (currentCameraFingerTouchDelta.Length() > 1.1f
            || MenuController.controllerConnected && Actions.Look.Value.Length() > 0.4f
            || !Utils.isConsolePlatform && !Utils.isMobilePlatform && Actions.MouseOnly.Value.Length() > 0.08f)
            OnAutoAimExit();
    }

    public void OnAutoAimExit()
    {
        AdjustYawPitchBasedOnCurrent();
        currentlyAutoAiming = awaitingAutoAim = false;
        previousAutoAimObject = autoAimObject;
        autoAimObject = null;
        currentAutoAimTime = 0;
        currentCameraFingerTouchDelta = Vector2.Zero;
        StopAutoAimSnapping();
    }

    public void OnAutoAimExitAfterShooting() => OnAutoAimExit();

    public void StopAutoAimSnapping() => shouldInstantlyAutoAimSnap &= currentlyAutoAiming;

    public void ResetAutoAimPreviousObject() => previousAutoAimObject = null;

    public static void UpdateAutoAimState() => Instance?.OnAutoAimExit();

    /// <summary>The taser was raised: with a stick or mouse the first target is taken at once.</summary>
    public void StartedAimingTaser() => shouldInstantlyAutoAimSnap = MenuController.controllerConnected;

    public void StoppedAimingTaser()
    {
        if (currentlyAutoAiming || awaitingAutoAim)
            OnAutoAimExit();
        previousAutoAimObject = null;
        shouldInstantlyAutoAimSnap = false;
    }

    public float GetStabilizationProgress() =>
        AutoAimDelayPassed() ? 1 : awaitingAutoAim ? currentAutoAimTime / autoAimDelay : 0;

    public float GetAutoAimCancelDelay() => HoldTime;

    /// <summary>Playing with the assist once rules out the achievement for playing without.</summary>
    public void CheckAutoAimAchievementEligibility()
    {
        if (OptionsController.autoAim && IsInStory && !Journey.Level.BeginsStory)
            GameProgress.WasAssisted.Value = true;
    }
}

/*
 * Turns a press, tap or auto-shoot call into a shot and carries it through to its target. Requests
 * pass through ShootOncePerPress to Shoot, which casts the ray at once, draws the bolt and uses up
 * ammo. The result stays in shotHasTouchedSomething, lastShootTarget, shotPoint and shotDirection
 * until the delayed CheckActivation reads them, so Hit has to run first.
 */
namespace Velorn.Game.Player;

using Notice = InGameUIManager.NotificationType;

/// <summary>Shooting, from the input to the hit.</summary>
public sealed partial class GunController
{
    /// <summary>Seconds between a shot and its effect.</summary>
    private const float HitDelay = 0.2f, PumpkinHitDelay = 0.01f;

    /// <summary>Seconds until the laser line reappears.</summary>
    private const float LineReturns = 0.3f;

    private const float LightningTime = 0.4f;

    /// <summary>Ignored by shots.</summary>
    public SceneObject? destination;

    public AudioClip[] shootSounds = [];
    public AudioClip? emptySound;
    public AudioSource? m_shootAudioSource1;
    public AudioSource? m_shootAudioSource2;

    /// <summary>The lightning bolt, and its animation.</summary>
    public LineRenderer? lightning;
    public ClipPlayer? lightningAnimation;

    /// <summary>Fired when a shot has emptied the clip.</summary>
    public EventList onNoAmmo = new();

    /// <summary>
    /// Indexes into shootSounds that may be picked next. With several sounds, the last one picked
    /// is held out.
    /// </summary>
    private readonly List<int> m_validSoundIndexes = [];
    private int m_previousSoundIndex = -1;

    /// <summary>A shot was requested while the hand was still rising.</summary>
    private bool shootWhenReady;

    /// <summary>The button was released since the last shot.</summary>
    private bool triggerReleased = true;

    private bool shotHasTouchedSomething;
    /// <summary>
    /// OpenScreen compares this with the aimed target, so that auto-shoot does not fire again at
    /// what was just shot.
    /// </summary>
    internal SceneObject? lastShootTarget;
    private Vector3 shotPoint, shotDirection;

    private bool IsShooting => animator is { State: "Shoot" };

    private void TakeShootInput(Controls? player)
    {
        if (!DeviceInUse.ReplacesTouch && Utils.isMobilePlatform)
            return;
        if (player is not { control.IsInCinematic: false, control.MayAct: true } || !InputActionsSingleton.Instance.playerActions.Shoot.WasPressed)
        {
            // Every frame without a usable press arms the trigger again.
            triggerReleased = true;
            return;
        }
        // While ShowLaserNow is pending the line is not out yet, so the press is kept for later
        // instead of being lost.
        if (m_isAiming && IsCallPending(nameof(ShowLaserNow)))
            shootWhenReady = true;
        else
            FingerHit();
    }

    /// <summary>Requests a shot: by button, by tap, or by auto-shoot.</summary>
    public void FingerHit()
    {
        if (!m_isAiming || Controls.Instance is not { buttons.TogglesTaser: false } player)
            return;
        if (Controls.IsAimHelped && Controls.currentlyAutoAiming)
            player.aimAssist.Leave();
        // Drops a waiting auto-shoot, or this shot would be followed by a second one.
        CancelCalls(nameof(FingerHit));
        // Here taps on the picture don't fire; ShootVirtualButtonPressed does.
        if (DeviceInUse.IsTouch && OptionsController.shootsByButton)
            return;
        ShootOncePerPress();
    }

    public void ShootVirtualButtonPressed()
    {
        if (!isPreviewTaser && OptionsController.shootsByButton)
            ShootOncePerPress();
    }

    private void ShootOncePerPress()
    {
        // On mobile touch, TakeShootInput returns before it can set triggerReleased again. The
        // flag therefore counts just for devices that replace touch; otherwise touch players would
        // be stuck after one shot.
        if (IsShooting || !triggerReleased && DeviceInUse.ReplacesTouch)
            return;
        triggerReleased = false;
        Shoot();
    }

    public void Shoot()
    {
        if (Controls.Instance is not { } player)
            return;
        if (currentAmmo <= 0 && !m_tutorialMode)
        {
            TellEmpty();
            return;
        }
        if (!HasLine)
            return;
        EndLesson(player);
        StuckWatch.PlayerTried();
        Utils.instance?.RumbleSequence(0.35f, 200, 240, 0, 0, 0.6f, 0.8f);
        // UseUpShot runs last, so currentAmmo still includes this shot. With 2 left the line
        // returns after 0.3 seconds; with 1 it stays hidden, except in tutorial mode.
        if (currentAmmo > 1 || m_tutorialMode)
            CallLater(nameof(ShowLine), LineReturns);
        HideLine();
        ShowGunScreen(false, true);
        Hit(player.view.Camera);
        // The delay depends on the target that Hit has just stored.
        CallLater(nameof(CheckActivation), lastShootTarget.Exists() && lastShootTarget.Tag == "Pumpkin" ? PumpkinHitDelay : HitDelay);
        (m_shootAudioSource1 is { IsPlaying: true } ? m_shootAudioSource2 : m_shootAudioSource1)?.Play(GetRandomShootSound());
        if (!IsShooting)
            animator?.SetTrigger("Shoot");
        UseUpShot();
    }

    private void TellEmpty()
    {
        m_showTaserAudioSource?.Play(emptySound);
        InGameUIManager.Instance.ShowNotification(Notice.NoAmmo, InGameUIManager.NotificationColor.Red, 0, 1.5f);
        Utils.instance?.RumbleSequence(0.35f, 120, 110, 0, 0.2f, 0.3f, 0.4f);
    }

    /// <summary>Hits what is in the middle of the picture, or the bell that glows beside it.</summary>
    private void Hit(Camera view)
    {
        var eye = view.Object;
        shotDirection = XmasManager.Instance?.WayOfShot(eye) ?? eye.Forward;
        // A ray that ends on the destination object counts as a miss, so the bolt is drawn to the
        // free length of 30.
        shotHasTouchedSomething = World.Physics.RayCast(eye.Position, shotDirection, SightLength, out var hit, shootLayer, hitTriggers: false)
            && hit.Object != destination;
        shotPoint = shotHasTouchedSomething ? hit.Point : eye.Position + shotDirection * FreeLineLength;
        ShowLightning(FindMuzzle(view), shotPoint);
        if (!shotHasTouchedSomething)
            return;
        lastShootTarget = hit.Object;
        LeaveImpact(hit);
    }

    /// <summary>Activates what was hit.</summary>
    public void CheckActivation()
    {
        // After a miss lastShootTarget may still hold an earlier target, and a target that was hit
        // can vanish during the delay.
        if (!shotHasTouchedSomething || !lastShootTarget.Exists())
            return;
        if (lastShootTarget.Tag == "Interrupteur" && lastShootTarget.Name != "Button_Keypad" || IsCameraBody(lastShootTarget)
            || lastShootTarget.Tag == "Pumpkin")
            lastShootTarget.SendUpwards("LaserHit");
        // Runs for whatever was hit, also after LaserHit was sent.
        lastShootTarget.GetInParents<IShotTarget>()?.OnShot(shotPoint, shotDirection);
    }

    public AudioClip? GetRandomShootSound() => shootSounds.Length == 0 ? null : shootSounds[GetValidRandomSoundIndex()];

    /// <summary>Never the same twice in a row, if there are two.</summary>
    public int GetValidRandomSoundIndex()
    {
        if (m_validSoundIndexes.Count == 0)
            return 0;
        var at = Random.Shared.Next(m_validSoundIndexes.Count);
        var picked = m_validSoundIndexes[at];
        if (shootSounds.Length > 1)
        {
            // The picked index leaves the list and the previous one returns. From [0, 1, 2],
            // picking 1 leaves [0, 2]; picking 0 next gives [2, 1].
            m_validSoundIndexes.RemoveAt(at);
            if (m_previousSoundIndex >= 0)
                m_validSoundIndexes.Add(m_previousSoundIndex);
        }
        return m_previousSoundIndex = picked;
    }

    /// <summary>
    /// Has to run again if shootSounds is replaced, as the stored indexes would no longer fit the
    /// array.
    /// </summary>
    private void FillShotSounds()
    {
        m_previousSoundIndex = -1;
        m_validSoundIndexes.Clear();
        for (var i = 0; i < shootSounds.Length; i++)
            m_validSoundIndexes.Add(i);
    }

    /// <summary>With a new random path each time.</summary>
    private void ShowLightning(Vector3 from, Vector3 to)
    {
        const int Corners = 16;
        if (lightning == null)
            return;
        var way = to - from;
        // The cross product with the Y axis shrinks to nothing for a vertical shot, so steep ones
        // use the X axis.
        var side = Vector3.Normalize(Vector3.Cross(way, MathF.Abs(way.Y) > way.Length() * 0.9f ? Vector3.UnitX : Vector3.UnitY));
        var up = Vector3.Normalize(Vector3.Cross(side, way));
        // The bolt strays by 3% of its length, at most 0.25: a length of 5 gives 0.15, and the cap
        // takes over from about 8.3.
        var stray = MathF.Min(way.Length() * 0.03f, 0.25f);
        for (var i = 0; i <= Corners; i++)
        {
            var part = i / (float)Corners;
            // The sine is zero at both ends and 1 at the middle corner, 8, which pins the bolt to
            // muzzle and hit point.
            var off = stray * MathF.Sin(part * MathF.PI);
            lightning.SetPoint(i, from + way * part + (side * Stray() + up * Stray()) * off);
        }
        lightning.Object.SetActive(true);
        lightningAnimation?.Play();
        // A stop left over from the previous shot would cut this bolt short.
        CancelCalls(nameof(StopLightning));
        CallLater(nameof(StopLightning), LightningTime);

        static float Stray() => Random.Shared.NextSingle() * 2 - 1;
    }

    public void StopLightning()
    {
        lightningAnimation?.Stop();
        lightning?.Object.SetActive(false);
    }
}

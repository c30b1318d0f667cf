/*
 * Turns the player's aim input into a raised or lowered taser. TakeAimInput writes the request,
 * RaiseOrLower compares it with m_isAiming, and SetAimingTazer changes the state and starts Raise
 * or Lower. The laser line and the hiding of the mesh follow by delayed calls, so each direction
 * has to cancel what the other has left pending. The Force methods only set or clear the request,
 * except for ForceHideTaserInstant, which also hides the mesh.
 */
namespace Velorn.Game.Player;

/// <summary>Raising and lowering the taser.</summary>
public sealed partial class GunController
{
    /// <summary>Seconds until the laser line appears.</summary>
    private const float RaiseTime = 0.22f;

    /// <summary>
    /// Seconds from the start of lowering until the mesh is hidden, which leaves the animation time
    /// to be seen.
    /// </summary>
    private const float LowerTime = 0.4f;

    /// <summary>The taser is raised.</summary>
    public bool m_isAiming;

    /// <summary>It stays raised without holding the button.</summary>
    public bool aimingToggleOn;

    public AudioClip? showTaserSound;
    public AudioClip? hideTaserSound;
    public AudioSource? m_showTaserAudioSource;
    public AudioSource? m_hideTaserAudioSource;

    /// <summary>Aiming was requested in this frame.</summary>
    private bool m_aimRequested;

    public bool IsRequestingToAim() => m_aimRequested || aimingToggleOn;

    private void TakeAimInput(Controls player)
    {
        var actions = InputActionsSingleton.Instance.playerActions;
        var isToggled = actions.ToggleAim.WasPressed || player.buttons.TogglesTaser;
        // Both hands are free, and nothing else is to be seen.
        var mayAim = player.cinematics.LetsPlay() && !player.control.IsInCameraFlight && player.control.MayAim
            && !player.belongings.HoldsCube && player.belongings.IsTaserOut;
        m_aimRequested = mayAim && (actions.Aim.IsHeld || isToggled) && !player.control.IsPaused;
        // Pressing the toggle flips it, but a held aim button still counts: if the toggle goes off
        // while Aim is held, the taser stays up until Aim is released, too.
        if (m_aimRequested && isToggled)
        {
            aimingToggleOn = !aimingToggleOn;
            m_aimRequested = aimingToggleOn || actions.Aim.IsHeld;
            player.buttons.OnTaserToggled();
        }
        else if (DeviceInUse.IsTouch && mayAim && aimingToggleOn)
        {
            m_aimRequested = true;
        }
    }

    private void RaiseOrLower(Controls? player)
    {
        // Lowering needs no player and works in a cinematic, too; raising needs a player who is
        // not in one.
        if (m_isAiming && !IsRequestingToAim())
            SetAimingTazer(false, playSound: true);
        else if (!m_isAiming && IsRequestingToAim() && player is { control.IsInCinematic: false })
            SetAimingTazer(true, playSound: true);
    }

    public void SetAimingTazer(bool newAimState, bool playSound)
    {
        m_isAiming = newAimState;
        // The request is used up. While the button is held, TakeAimInput makes a new one.
        m_aimRequested = false;
        if (newAimState)
            Raise(playSound);
        else
            Lower(playSound);
    }

    private void Raise(bool playSound)
    {
        CancelCalls(nameof(HideTaserMesh));
        ShowTaserMesh();
        animator?.SetSwitch("Aiming", true);
        CallLater(nameof(ShowLaserNow), RaiseTime);
        if (playSound)
            m_showTaserAudioSource?.Play(showTaserSound);
        AimAssist.Instance?.OnTaserRaised();
    }

    private void Lower(bool playSound)
    {
        // If the toggle stayed on, RaiseOrLower would raise the taser again. A shot still waiting
        // for the hand to rise is dropped.
        aimingToggleOn = shootWhenReady = false;
        ShowGunScreen(false, playSound);
        // If he lowers it within 0.22 seconds of raising it, the line would otherwise appear on a
        // lowered taser.
        CancelCalls(nameof(ShowLaserNow));
        animator?.SetSwitch("Aiming", false);
        Instance?.HideLine();
        Instance?.CancelCalls(nameof(ShowLine));
        AimAssist.Instance?.OnTaserLowered();
        if (playSound)
            m_hideTaserAudioSource?.Play(hideTaserSound);
        currentAimedAtPoint = Vector3.Zero;
        laserDotT?.SetActive(false);
        // The preview taser stays in sight when lowered.
        if (!isPreviewTaser)
            CallLater(nameof(HideTaserMesh), LowerTime);
    }

    public void ShowTaserMesh()
    {
        CancelCalls(nameof(ShowTaserMesh));
        // Lower may have a hide pending: raised again 0.1 seconds after lowering, the taser would
        // otherwise vanish 0.3 seconds later.
        CancelCalls(nameof(HideTaserMesh));
        mesh?.SetActive(true);
    }

    public void HideTaserMesh()
    {
        CancelCalls(nameof(ShowTaserMesh));
        CancelCalls(nameof(HideTaserMesh));
        if (!isPreviewTaser)
            mesh?.SetActive(false);
    }

    /// <summary>Shows the laser line, and fires a shot that was requested while the hand was rising.</summary>
    public void ShowLaserNow()
    {
        // With an empty clip the line stays away, but a waiting shot still goes on to FingerHit.
        if (currentAmmo > 0)
            Instance?.ShowLine();
        if (!shootWhenReady || isPreviewTaser)
            return;
        // Cleared before firing, so that one request gives one shot.
        shootWhenReady = false;
        FingerHit();
    }

    /// <summary>Raises the taser in the next frame.</summary>
    public void ForceAimTaser() => m_aimRequested = aimingToggleOn = true;

    /// <summary>Lowers the taser in the next frame.</summary>
    public void ForceHideTaser() => m_aimRequested = aimingToggleOn = false;

    /// <summary>Hides it without the animation.</summary>
    public void ForceHideTaserInstant()
    {
        // m_isAiming is left as it is: if the taser was raised, RaiseOrLower still runs Lower
        // afterwards, unless aiming is requested again.
        ForceHideTaser();
        animator?.SetSwitch("Aiming", false);
        HideTaserMesh();
    }
}

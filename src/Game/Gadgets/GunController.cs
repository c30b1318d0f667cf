/*
 * Runs the taser from aiming to shooting. In each late frame it reads the input, raises or lowers
 * the taser if the request differs from m_isAiming, follows the sight, and then shoots if asked.
 * That order lets a shot use the target found in the same frame. A held button lives in
 * aimRequested, a toggle in aimingToggleOn, and either one keeps the taser raised. Preview copies
 * skip all of this.
 */
namespace Velorn.Game.Gadgets;

/// <summary>The taser in the player's hand, one in a level.</summary>
public sealed partial class GunController : Component
{
    /// <summary>
    /// Set in OnCreate by a taser that is no preview. Read it through Instance, which gives null
    /// once the object no longer exists.
    /// </summary>
    private static GunController? instance;

    private bool aimRequested;

    public float maxAmmo = 6;
    public float currentAmmo;

    /// <summary>The taser is raised.</summary>
    public bool m_isAiming;

    public bool aimingToggleOn;

    /// <summary>Where the sight ray hits; zero while lowered.</summary>
    public Vector3 currentAimedAtPoint;

    /// <summary>Added to the aim assist's target while the view is pulled to it.</summary>
    public Vector3 currentWorldOffsetBetweenCenterAndAimedPoint;

    /// <summary>The layers a shot hits.</summary>
    public int shootLayer = Layers.Hittable;

    public bool showLaserPoint;
    public SceneObject? laserDotT;

    /// <summary>The player plays the reload sound on it.</summary>
    public AudioSource? m_shootAudioSource1;

    /// <summary>This copy belongs to the customisation page.</summary>
    public bool isPreviewTaser;

    /// <summary>The level's taser, or none.</summary>
    public static GunController? Instance => instance.Exists() ? instance : null;

    public bool IsInTutorialMode { get; private set; }

    protected override void OnCreate()
    {
        // An origin that is already set is kept. If the child is not found either, the sight
        // starts at the eye.
        origin ??= Object.FindChild("Mesh/Origin");
        if (!isPreviewTaser)
            instance = this;
    }

    protected override void OnLateFrame()
    {
        if (isPreviewTaser || Controls.Instance is not { } player)
            return;
        TakeAimInput(player);
        // Acts only on a difference, so the player is told once per change and not in every frame.
        if (IsRequestingToAim() != m_isAiming)
            SetAimingTazer(!m_isAiming, playSound: true);
        FollowSight(player);
        if (m_isAiming && InputActionsSingleton.Instance.playerActions.Shoot.WasPressed)
            FingerHit();
    }

    private void TakeAimInput(Controls player)
    {
        var actions = InputActionsSingleton.Instance.playerActions;
        var isToggled = actions.ToggleAim.WasPressed || player.toggleTaserRequestTouch;
        var mayAim = player.NotInCutsceneOrIsSkipped() && !player.inCameraTransition && !player.inMiniGame
            && player.canControl && !player.GetPlayerBlocState() && !player.GetPause() && player.GetGunStatus();
        // Worked out anew in each frame, so a held aim ends as soon as mayAim is false.
        aimRequested = mayAim && (actions.Aim.IsHeld || isToggled);
        if (!isToggled || !mayAim)
            return;
        // The press has just set this to true. Left so, a press that switches the toggle off would
        // still count as a request to aim in this frame.
        aimRequested = false;
        aimingToggleOn = !aimingToggleOn;
        player.TouchToggleTaserApplied();
    }

    public void SetAmmos(int newAmmo, int newAmmoMax)
    {
        currentAmmo = newAmmo;
        maxAmmo = newAmmoMax;
    }

    public void AddAmmo(float amount)
    {
        // A count below zero is lifted to zero before adding, and the sum stops at maxAmmo: 5 + 3
        // with a limit of 6 gives 6.
        currentAmmo = MathF.Min(MathF.Max(currentAmmo, 0) + amount, maxAmmo);
        if (m_isAiming && currentAmmo > 0)
            Controls.Instance?.ShowLaser();
    }

    public bool CurrentClipIsFull() => currentAmmo >= maxAmmo;

    public bool IsRequestingToAim() => aimRequested || aimingToggleOn;

    public void SetAimingTazer(bool newAimState, bool playSound)
    {
        m_isAiming = newAimState;
        if (newAimState)
        {
            Controls.Instance?.StartedAimingTaser();
            return;
        }
        Controls.Instance?.StoppedAimingTaser();
        currentAimedAtPoint = Vector3.Zero;
        // Otherwise a taser lowered by a direct call would rise again in its next late frame, as
        // IsRequestingToAim would still be true.
        aimingToggleOn = false;
    }

    /// <summary>The taser rises in its next frame.</summary>
    public void ForceAimTaser() => aimRequested = aimingToggleOn = true;

    /// <summary>The taser lowers in its next frame.</summary>
    public void ForceHideTaser() => aimRequested = aimingToggleOn = false;

    public void ForceHideTaserInstant()
    {
        // SetAimingTazer leaves aimRequested alone, so both requests are cleared here and
        // IsRequestingToAim is false at once.
        ForceHideTaser();
        SetAimingTazer(false, playSound: false);
    }

    /// <summary>Shoots at what the sight rests on.</summary>
    public void FingerHit()
    {
        // No shot while a touch on the aim toggle is waiting to be applied, nor with less than one
        // whole charge.
        if (Controls.Instance is not { toggleTaserRequestTouch: false } player || !m_isAiming || currentAmmo < 1)
            return;
        if (Controls.currentlyAutoAiming)
            player.OnAutoAimExitAfterShooting();
        // Spent whether or not the shot meets anything.
        currentAmmo--;
        // The ray may have met a part of the switch, so the controller is looked for up through
        // the parents.
        if (currentlyAimedTarget?.GetInParents<InterrupteurController>() is { ignoreLaser: false } target)
            target.LaserHit();
    }

    public void ShootVirtualButtonPressed()
    {
        if (!isPreviewTaser && MenuController.SelectedTaserControlType == MenuController.TaserControlType.VIRTUAL_BUTTON)
            FingerHit();
    }

    /// <summary>First use: the taser is being explained.</summary>
    public void SetTutorialMode(bool state) => IsInTutorialMode = state;

    public void ShowLaserNow() { }

    public void ShowAmmoObjectiveNow() { }

    public void RemoveGunTutorial()
    {
        if (Controls.Instance is not { } player)
            return;
        // The next call goes by name; nameof keeps that name right if the method is renamed.
        player.RemoveTutorialNow("Gun");
        player.CallLater(nameof(player.ShowTaserCustomizationTutrial), 1);
    }

    public void RefreshTaserColorSet() { }

    public void RefreshTaserModules() { }

    public void RefreshAimStabilizerAnimationState() { }
}

namespace Velorn.Game.Devices;

/// <summary>
/// A switch: every button, lever, desk and keypad housing the player works, and every receiver of light. It is on or
/// off, usable or not, and may need a moment between two uses. What it sets going stands beside this file.
/// </summary>
public sealed partial class InterrupteurController : Component
{
    /// <summary>Seconds of real time.</summary>
    private const float DelayedHit = 0.2f;

    /// <summary>It can be used now; whether it can be reached is another matter.</summary>
    public bool canBeUsed = true;
    public bool activated;

    /// <summary>Used a moment ago, and not ready yet.</summary>
    public bool busy;

    /// <summary>Seconds until it is ready again; 0: at once.</summary>
    public float delayBetween;

    public bool usableOnce;
    public bool destroyOnUse;

    /// <summary>Offered only to a player who carries the blowtorch.</summary>
    public bool requiresBlowTorch;

    /// <summary>Answers a beam of light only, never the hand.</summary>
    public bool laserOnly;

    /// <summary>The taser does nothing to it.</summary>
    public bool ignoreLaser;

    /// <summary>Heard when a shot works it.</summary>
    public AudioClip? ActivateButtonSound;

    /// <summary>A desk stands there for its buttons; they show whether it can be used.</summary>
    private bool IsDesk => IsNamedDesk || Object.Name == "Flower";

    private bool IsNamedDesk => Object.Name.Contains("Pupitre");

    /// <summary>Keypads look the same whatever they do.</summary>
    private bool IsKeypad => Object.Name.Contains("Key");

    protected override void OnEnable() => ShowState();

    protected override void OnStart() => Prepare();

    protected override void OnDestroy() => WithdrawPrompt();

    /// <summary>Used with the hand or a finger.</summary>
    public void FingerHit()
    {
        if (!canBeUsed || busy)
            return;
        StuckWatch.SeeHimTry();
        Toggle();
        InGameUIManager.Instance.HideInteractionSign(false, false, true);
        WearOut();
    }

    /// <summary>Hit by the taser.</summary>
    public void LaserHit()
    {
        if (!canBeUsed || busy || ignoreLaser)
            return;
        Toggle();
        Get<AudioSource>()?.Play(ActivateButtonSound);
        WearOut();
    }

    /// <summary>Used through a button on the screen, which has no need to wait.</summary>
    public void ActivateFromGUI()
    {
        if (!canBeUsed)
            return;
        Toggle();
        WearOut();
    }

    public void FingerHitDelayed() => StartRoutine(HitLater());

    public void ActivateIfNotActivated()
    {
        if (!activated)
            ActivateSwitch();
    }

    public void DeActivateIfActivated()
    {
        if (activated)
            DeactivateSwitch();
    }

    /// <summary>These three change the state and nothing else.</summary>
    public void InverseActiveState() => activated = !activated;

    public void SetAcivatedToTrue() => activated = true;

    public void SetAcivatedToFalse() => activated = false;

    public void IsNowUsable() => SetCanBeUsed(true);

    public void IsNowUnusable() => SetCanBeUsed(false);

    public void InvertUsableState() => SetCanBeUsed(!canBeUsed);

    public void SetCanBeUsed(bool state)
    {
        if (state)
        {
            Prepare();
            busy = false;
            canBeUsed = true;
            ShowDeskButtons(true);
            if (!KeepsLook && !IsKeypad && !IsDesk)
                Show(hasOnMaterials ? ColorState.ON : ColorState.OFF);
        }
        else
        {
            canBeUsed = false;
            ShowDeskButtons(false);
            if (!IsKeypad && !IsDesk)
                SetUnusableMaterials();
            if (activationIcon)
                RemoveActivationIcon();
            WithdrawPrompt();
        }
        SetInteractionOccluderState(state);
    }

    public void NoLongerBusy() => busy = false;

    public bool IsBusy() => busy;

    public bool IsUnderActivation() => busy;

    private void Toggle()
    {
        if (activated)
            DeactivateSwitch();
        else
            ActivateSwitch();
    }

    /// <summary>It keeps its look, so that one sees what it did.</summary>
    private void WearOut()
    {
        if (!usableOnce)
            return;
        canBeUsed = false;
        SetInteractionOccluderState(false);
    }

    private void CoolDown()
    {
        if (delayBetween <= 0 || !canBeUsed)
            return;
        busy = true;
        CallLater(nameof(NoLongerBusy), delayBetween);
    }

    private void Prepare()
    {
        activationIcon = false;
        CallLater(nameof(UpdateStrings), 0.2f);
        ShowState();
    }

    private IEnumerator<Wait> HitLater()
    {
        yield return Wait.RealSeconds(DelayedHit);
        FingerHit();
    }
}

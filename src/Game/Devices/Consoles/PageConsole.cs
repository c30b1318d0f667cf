namespace Velorn.Game.Devices;

/// <summary>
/// A console that comes onto the screen when its object is switched on, mostly by the switch it belongs to. The player
/// stands still until it has gone again.
/// </summary>
public abstract class PageConsole : Device
{
    /// <summary>Seconds from the beginning of its leaving until it is gone.</summary>
    protected const float LeavingTime = 0.8f;

    /// <summary>The switch that opens it.</summary>
    public SceneObject? attachedSwitch;
    public SceneObject[] onWin = [];
    public bool destroyOnWin = true;

    public AudioSource? sourceToPlayOn;
    public AudioClip? keySound;
    public AudioClip? wrongSound;
    public AudioClip? winSound;

    /// <summary>Solved, or on its way out: nothing more can be done with it.</summary>
    public bool alreadyLeaving;

    /// <summary>Coming or going.</summary>
    protected bool IsMoving => Get<ClipPlayer>() is { IsPlaying: true };

    protected InterrupteurController? Switch =>
        attachedSwitch.Exists() ? attachedSwitch.Get<InterrupteurController>() : null;

    public override void Activate() => Object.SetActive(true);

    public override void Deactivate() => Activate();

    /// <summary>Gone without a result; the switch opens it anew.</summary>
    public void LeaveNow()
    {
        Controls.Instance?.SetInMinigame(false);
        if (Switch is { } opener)
        {
            opener.canBeUsed = true;
            opener.Object.Send(nameof(InterrupteurController.ShowActivationIcon));
        }
        Object.SetActive(false);
    }

    protected override void OnEnable()
    {
        alreadyLeaving = false;
        Controls.Instance?.SetInMinigame(true);
        Move(1);
        TakeSwitch();
    }

    protected void TakeSwitch()
    {
        if (Switch is not { } opener)
            return;
        opener.canBeUsed = false;
        opener.Object.Send(nameof(InterrupteurController.RemoveActivationIcon));
    }

    protected void Leave()
    {
        alreadyLeaving = true;
        Move(-1);
        CallLater(nameof(LeaveNow), LeavingTime);
    }

    /// <param name="direction">1: onto the screen, -1: away.</param>
    protected void Move(float direction)
    {
        if (Get<ClipPlayer>() is not { } page || page[ConsolePage.Motion] is not { } clip)
            return;
        clip.Speed = direction;
        clip.Time = direction > 0 ? 0 : clip.Length;
        page.Play(ConsolePage.Motion);
    }

    /// <summary>The end of a console that was solved: the player goes on, and what it was there for happens.</summary>
    protected void Finish()
    {
        Controls.Instance?.SetInMinigame(false);
        foreach (var one in onWin)
        {
            if (!one.Exists())
                continue;
            if (!one.ActiveInHierarchy)
                one.SetActive(true);
            // A cinematic answers the message like any other device.
            one.Send(nameof(Activate));
        }
        Remove();
    }

    protected void Remove()
    {
        if (destroyOnWin)
            Object.Destroy();
        else
            Object.SetActive(false);
    }

    /// <summary>Buttons that bear numbers hear the keys that do.</summary>
    protected int? PressedDigit()
    {
        for (var digit = 0; digit < 10; digit++)
        {
            if (World.Input.Keyboard.WasPressed(Key.Key0 + digit) || World.Input.Keyboard.WasPressed(Key.Pad0 + digit))
                return digit;
        }
        return null;
    }
}

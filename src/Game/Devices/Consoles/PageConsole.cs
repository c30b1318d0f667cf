namespace Velorn.Game.Devices;

/// <summary>
/// Base class of consoles with a page. The page opens when its object is enabled, usually by its switch, and the player can't move
/// until it has closed.
/// </summary>
public abstract class PageConsole : Device
{
    /// <summary>Seconds that closing takes.</summary>
    protected const float LeavingTime = 0.8f;

    /// <summary>The switch that opens it.</summary>
    public SceneObject? attachedSwitch;
    public SceneObject[] onWin = [];
    public bool destroyOnWin = true;

    public AudioSource? sourceToPlayOn;
    public AudioClip? keySound;
    public AudioClip? wrongSound;
    public AudioClip? winSound;

    /// <summary>Solved or closing: input is ignored.</summary>
    public bool alreadyLeaving;

    /// <summary>It is opening or closing.</summary>
    protected bool IsMoving => Get<ClipPlayer>() is { IsPlaying: true };

    protected InterrupteurController? Switch =>
        attachedSwitch.Exists() ? attachedSwitch.Get<InterrupteurController>() : null;

    public override void Activate() => Object.SetActive(true);

    public override void Deactivate() => Activate();

    /// <summary>Closes it unsolved. The switch can open it again.</summary>
    public virtual void LeaveNow()
    {
        MiniGame.Instance?.End();
        if (Switch is { } opener)
        {
            opener.GoBackOff();
            opener.canBeUsed = true;
            opener.Object.Send(nameof(InterrupteurController.ShowActivationIcon));
        }
        Object.SetActive(false);
    }

    protected override void OnEnable()
    {
        alreadyLeaving = false;
        MiniGame.Instance?.Begin();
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

    /// <param name="direction">1 opens, -1 closes.</param>
    protected void Move(float direction)
    {
        if (direction < 0)
            MiniGame.Instance?.Close();
        if (Get<ClipPlayer>() is not { } page || page[ConsolePage.Motion] is not { } clip)
            return;
        clip.Speed = direction;
        clip.Time = direction > 0 ? 0 : clip.Length;
        page.Play(ConsolePage.Motion);
    }

    /// <summary>Closes a solved console and activates its targets.</summary>
    protected void Finish()
    {
        MiniGame.Instance?.End();
        ActivateTargets();
        Remove();
    }

    protected void ActivateTargets()
    {
        foreach (var one in onWin)
        {
            if (!one.Exists())
                continue;
            if (!one.ActiveInHierarchy)
                one.SetActive(true);
            // Cinematics are activated by message, like other devices.
            one.Send(nameof(Activate));
        }
    }

    protected void Remove()
    {
        if (destroyOnWin)
            Object.Destroy();
        else
            Object.SetActive(false);
    }

    /// <summary>The digit keys that were pressed, for buttons with numbers: on a slow picture there may be several, and none is lost.</summary>
    protected IEnumerable<int> PressedDigits()
    {
        var keyboard = World.Input.Keyboard;
        foreach (var key in keyboard.Typed)
        {
            // Not those that are only held.
            if (keyboard.WasPressed(key) && (DigitFrom(Key.Key0, key) ?? DigitFrom(Key.Pad0, key)) is { } digit)
                yield return digit;
        }

        static int? DigitFrom(Key zero, Key key) => key - zero is >= 0 and < 10 and var digit ? digit : null;
    }
}

namespace Velorn.Game.Devices;

/// <summary>A keypad. Digits are entered with its buttons or on the keyboard.</summary>
public sealed partial class KeycodeController : PageConsole
{
    /// <summary>Seconds until the buttons work, and until a wrong code is cleared.</summary>
    private const float OpeningTime = 0.7f, WrongTime = 1;

    private static readonly Colour idle = new(0.4f, 0.9f, 1), right = new(0.2f, 1, 0.3f), wrong = new(1, 0.5f, 0.5f);

    public Keycode keycode = new();

    /// <summary>Shows the typed digits.</summary>
    public Label? label;

    /// <summary>What is asked for, as on the housing.</summary>
    public Label? title;

    /// <summary>Named "0" to "9", "Cancel" and "Reset".</summary>
    public Button[] buttons = [];

    /// <summary>Lit first when there is no pointer.</summary>
    public SceneObject? middleButton;

    /// <summary>Its switch looks disabled once it is solved.</summary>
    public bool onlyOnce = true;

    /// <summary>False once the switch was disabled.</summary>
    public bool switchVisualState = true;

    public List<Messenger> m_messagesOnWin = [];
    public EventList onWinEvents = new();
    public EventList onFailEvents = new();

    protected override void OnEnable()
    {
        base.OnEnable();
        ResetScreenNow();
        title?.Text = Switch is { } opener ? Utils.GetLoc(opener.keypadTitle) : "";
        DisableAllButtons(OpeningTime);
        DeviceInUse.TouchReplaced += SwitchToNavigation;
        DeviceInUse.TouchIsBack += SwitchToNavigation;
    }

    protected override void OnDisable()
    {
        DeviceInUse.TouchReplaced -= SwitchToNavigation;
        DeviceInUse.TouchIsBack -= SwitchToNavigation;
    }

    protected override void OnFrame()
    {
        if (PlayerControl.Instance is { IsPaused: true })
            return;
        foreach (var digit in PressedDigits())
            AddInput(digit);
        if (World.Input.Keyboard.WasPressed(Key.Backspace))
            ButtonResetPressed();
        if (InputActionsSingleton.Instance.playerActions.Cancel.WasPressed)
            OnLeaveButton();
    }

    public void AddInput(int digit)
    {
        if (alreadyLeaving || !keycode.AddInput(digit))
            return;
        sourceToPlayOn?.PlayOnce(keySound);
        ShowInput();
        if (!keycode.IsComplete)
            return;
        if (keycode.CheckCombination())
            OnCorrectCombination();
        else
            OnWrongCombination();
    }

    public void ButtonResetPressed()
    {
        if (alreadyLeaving)
            return;
        sourceToPlayOn?.PlayOnce(keySound);
        ResetScreenNow();
    }

    public void ButtonCancelPressed() => OnLeaveButton();

    public void OnLeaveButton()
    {
        if (alreadyLeaving || IsMoving)
            return;
        DisableAllButtons(0);
        Leave();
    }

    /// <summary>What he typed is gone, from the housing as well.</summary>
    public override void LeaveNow()
    {
        ResetScreenNow();
        base.LeaveNow();
    }

    /// <param name="duration">Seconds until they work again; 0 for never.</param>
    public void DisableAllButtons(float duration)
    {
        CancelCalls(nameof(EnableAllButtons));
        foreach (var button in buttons)
            button.Enabled = false;
        if (duration > 0)
            CallLater(nameof(EnableAllButtons), duration);
    }

    public void EnableAllButtons()
    {
        foreach (var button in buttons)
            button.Enabled = true;
        // After a wrong code, the highlighted button stays.
        if (World.Interface.Hovered == null)
            HoverMiddle();
    }

    public void ResetScreenNow()
    {
        CancelCalls(nameof(ResetScreenNow));
        keycode.Clear();
        ShowInput();
        Switch?.SetDefaultKeypadVisuals();
    }

    public void OnCorrectCombination()
    {
        label?.Colour = right;
        if (keycode.birthdayInput)
            GameProgress.BirthYear.Value = keycode.InputAsString;
        sourceToPlayOn?.Play(winSound);
        DisableAllButtons(0);
        alreadyLeaving = true;
        CallLater(nameof(Win), 1);
    }

    public void OnWrongCombination()
    {
        StuckWatch.PlayerFailed();
        label?.Colour = wrong;
        sourceToPlayOn?.Play(wrongSound);
        DisableAllButtons(WrongTime);
        CallLater(nameof(ResetScreenNow), WrongTime);
        onFailEvents.Fire();
    }

    public void Win()
    {
        Move(-1);
        if (onlyOnce)
            DisableSwitch();
        CallLater(nameof(KillKeypad), LeavingTime);
    }

    public void KillKeypad()
    {
        if (Object.Name == "GeneratorKeycode")
            AchievementsController.Instance.Unlock("accessGenerator");
        // As the player wrote it: a code may be right in two ways.
        var solution = keycode.InputAsString;
        SendWinEvents();
        MiniGame.Instance?.End();
        SendWinEvents2();
        if (destroyOnWin)
        {
            Switch?.UpdateKeypadInputText(solution);
            Switch?.KeypadIsAlreadySuccessful();
        }
        else
        {
            ResetScreenNow();
        }
        Remove();
    }

    public void DisableSwitch()
    {
        if (Switch is not { } opener)
            return;
        switchVisualState = false;
        TakeSwitch();
        opener.SetUnusableMaterials();
    }

    /// <summary>This and the next are also called for players who skip the first keypad.</summary>
    public void SendWinEvents()
    {
        foreach (var message in m_messagesOnWin)
            message.Send();
        onWinEvents.Fire();
    }

    public void SendWinEvents2()
    {
        foreach (var one in onWin)
        {
            if (!one.Exists())
                continue;
            // A cinematic is inactive until it plays, so no message reaches it.
            if (one.Get<KineScript>() is { } cinematic)
                cinematic.Play();
            else
                one.Send(nameof(Activate));
            if (one.Get<ReflectionProbe>() != null)
                one.SetActive(true);
        }
    }

    private void SwitchToNavigation()
    {
        Highlight.Deselect();
        HoverMiddle();
    }

    private void HoverMiddle() => Highlight.Move(middleButton);

    private void ShowInput()
    {
        var text = keycode.Display;
        if (label.Exists())
            (label.Text, label.Colour) = (text, idle);
        Switch?.UpdateKeypadInputText(text);
    }
}

namespace Velorn.Game.Gadgets;

/// <summary>
/// The tune bridge: three buttons each play a phrase and move plates. The player watches the bridge from outside.
/// When the tune is right, it plays as a whole. The player may leave at any time; the plates stay.
/// </summary>
public sealed partial class BridgeMinigameController : PageConsole
{
    /// <summary>The name of a plate's target node.</summary>
    public const string RightPlace = "2";

    private const string Motion = "ShowMinigame";
    private const float FadeSpeed = 2, DarkAfter = 0.8f, GoneAfter = 1;

    /// <summary>Seconds after which it takes long. Before that, the introduction is still being said.</summary>
    private const float LongTime = 32;

    private static readonly string[] start = ["BridgeActivation1", "BridgeActivation2", "BridgeActivation3", "BridgeActivation4"];
    private static readonly string[] hint = ["BridgeLongTime1", "BridgeLongTime2"];

    public AudioSource? sourceToPlay;
    public AudioClip? londonBrigeMusic;
    public AudioClip? londonBridge1, londonBridge2, londonBridge3;
    public SceneObject[] enableOnWin = [];
    public Messenger[] OnWin = [];
    public Messenger[] OnStarted = [];

    /// <summary>Seconds for which a press locks all buttons: longer than any plate moves.</summary>
    public float deactivateButtonFor = 1.5f;

    public Button button1 = new(), button2 = new(), button3 = new();
    public MovingPlatformController?[] allPlatforms = [];

    /// <summary>The camera that shows the bridge.</summary>
    public Camera? cameraToUse;

    private bool dialogRequested, hasWon, hasView;

    /// <summary>These dialogs are not repeated.</summary>
    private bool hasGreeted, hasEncouraged;
    private int playerCamPreviousCullingMask;

    private Button[] Buttons => [button1, button2, button3];

    private static Controls? Player => Controls.Instance;

    protected override void OnEnable()
    {
        alreadyLeaving = dialogRequested = hasWon = false;
        CancelAllCalls();
        foreach (var button in Buttons)
            button.Initalize();
        MiniGame.Instance?.Begin();
        TakeSwitch();
        GoThroughBlack();
    }

    /// <summary>Restores the view however the game ends.</summary>
    protected override void OnDisable() => GiveViewBack();

    protected override void OnFrame()
    {
        button1.ShowKeyIfChosen(World.Interface.Hovered);
        button2.ShowKeyIfChosen(World.Interface.Hovered);
        button3.ShowKeyIfChosen(World.Interface.Hovered);
        if (Player is { control.IsPaused: true })
            return;
        foreach (var digit in PressedDigits())
            PressNumbered(digit);
        if (InputActionsSingleton.Instance.playerActions.Cancel.WasPressed)
            LeavePressed();
    }

    private void PressNumbered(int digit)
    {
        // Its card takes the highlight, or another one would seem to have been pressed.
        if (!alreadyLeaving && Buttons.ElementAtOrDefault(digit - 1) is { IsReady: true } chosen)
            Highlight.Move(chosen.button!.Object);
        switch (digit)
        {
            case 1:
                Button1Pressed(button1.button?.Object);
                break;
            case 2:
                Button2Pressed(button2.button?.Object);
                break;
            case 3:
                Button3Pressed(button3.button?.Object);
                break;
        }
    }

    public void Button1Pressed(SceneObject? button) => Press(button1, button, londonBridge1);

    public void Button2Pressed(SceneObject? button) => Press(button2, button, londonBridge2);

    public void Button3Pressed(SceneObject? button) => Press(button3, button, londonBridge3);

    public void ReactivateButton1() => Reactivate(button1);

    public void ReactivateButton2() => Reactivate(button2);

    public void ReactivateButton3() => Reactivate(button3);

    public void LeavePressed()
    {
        // Not before the page has fully opened.
        if (alreadyLeaving || !hasView || !button1.IsShown)
            return;
        Deactivate(nameof(LeaveNow));
    }

    public void CheckWin()
    {
        if (hasWon || alreadyLeaving)
            return;
        foreach (var platform in allPlatforms)
        {
            if (!platform.Exists() || !platform.currentWaypoint.Exists() || platform.currentWaypoint.Name != RightPlace)
                return;
        }
        Win();
    }

    public void Win()
    {
        hasWon = true;
        // Solved: cancel the pending hints.
        InGameUIManager.Instance.CancelPlayRequestForDialogs([.. start, .. hint]);
        foreach (var button in Buttons)
        {
            button.interrupteur?.canBeUsed = false;
            button.Show(false);
        }
        foreach (var message in OnWin)
            message.Send();
        foreach (var one in enableOnWin)
        {
            if (one.Exists())
                one.SetActive(true);
        }
        sourceToPlay?.Play(londonBrigeMusic);
        CallLater(nameof(Dialog), GoneAfter);
        Deactivate(nameof(KillMinigame));
    }

    public void KillMinigame() => Object.Destroy();

    public void FadeIn()
    {
        GUIController.Instance?.StartScreenFadeIn(FadeSpeed);
        if (alreadyLeaving)
        {
            GiveViewBack();
            if (hasWon)
                LookAtBridge();
            return;
        }
        TakeView();
        foreach (var message in OnStarted)
            message.Send();
        CallLater(nameof(StartDialog), 0.5f);
        CallLater(nameof(ShowMiniGameGUI), 2.5f);
    }

    public void ShowMiniGameGUI()
    {
        foreach (var button in Buttons)
            button.Show(true);
        Play(1);
        CallLater(nameof(HoverButton), 0.8f);
        CallLater(nameof(PlayCrossDialog), LongTime);
        // The last plate may have arrived while the page was closed.
        CheckWin();
    }

    public void HoverButton()
    {
        if (World.Interface.Hovered == null)
            Highlight.Move(button2.button?.Object);
    }

    public void StartDialog() => SayOnce(ref hasGreeted, start);

    public void PlayCrossDialog() => SayOnce(ref hasEncouraged, hint);

    public void Dialog()
    {
        if (dialogRequested)
            return;
        dialogRequested = true;
        InGameUIManager.Instance.PlayDialog(["BridgeCompletion1", "BridgeCompletion2", "BridgeCompletion3", "BridgeCompletion4", "BridgeCompletion5"], delay: 1, canRepeat: true);
    }

    private static void SayOnce(ref bool wasSaid, string[] lines)
    {
        if (!wasSaid)
            InGameUIManager.Instance.PlayDialog(lines, canRepeat: true);
        wasSaid = true;
    }

    /// <summary>The tune is played from the middle of the bridge, because the player was standing at the desk.</summary>
    private void LookAtBridge()
    {
        if (Player is not { } player || !sourceToPlay.Exists())
            return;
        var eye = player.view.Head.Position;
        player.place.LookOnFrom(eye, Angles.Look(sourceToPlay.Object.Position - eye));
    }

    private void Press(Button pressed, SceneObject? button, AudioClip? phrase)
    {
        if (alreadyLeaving || !pressed.IsReady)
            return;
        var isHovered = World.Interface.Hovered == button;
        foreach (var one in Buttons)
            one.Lock();
        CallLater(nameof(ReactivateButton1), deactivateButtonFor);
        CallLater(nameof(ReactivateButton2), deactivateButtonFor);
        CallLater(nameof(ReactivateButton3), deactivateButtonFor);
        pressed.interrupteur?.ActivateFromGUI();
        sourceToPlay?.Play(phrase);
        if (isHovered)
            Highlight.Move(button);
    }

    private void Reactivate(Button button)
    {
        button.Free();
        CheckWin();
    }

    /// <summary>Hides the buttons and restores the view.</summary>
    private void Deactivate(string end)
    {
        alreadyLeaving = true;
        CancelCalls(nameof(PlayCrossDialog));
        CancelCalls(nameof(StartDialog));
        Play(-1);
        GoThroughBlack();
        CallLater(end, GoneAfter);
        if (hasWon)
            MiniGame.Instance?.End();
    }

    private void GoThroughBlack()
    {
        GUIController.Instance?.StartScreenFadeOut(FadeSpeed);
        CallLater(nameof(FadeIn), DarkAfter);
    }

    private void TakeView()
    {
        if (cameraToUse == null || Player is not { } player || player.view.Head.Get<Camera>() is not { } eyes)
            return;
        hasView = true;
        cameraToUse.Object.SetActive(true);
        cameraToUse.Enabled = true;
        (playerCamPreviousCullingMask, eyes.Mask) = (eyes.Mask, 0);
        eyes.Enabled = player.view.Camera.Enabled = false;
    }

    private void GiveViewBack()
    {
        if (!hasView)
            return;
        hasView = false;
        if (Player is { } player && player.view.Head.Get<Camera>() is { } eyes)
        {
            eyes.Mask = playerCamPreviousCullingMask;
            eyes.Enabled = player.view.Camera.Enabled = true;
        }
        if (cameraToUse.Exists())
            cameraToUse.Object.SetActive(false);
    }

    private void Play(float speed)
    {
        if (Get<ClipPlayer>() is not { } page || page[Motion] is not { } clip)
            return;
        clip.Speed = speed;
        clip.Time = speed > 0 ? 0 : clip.Length;
        page.Play(Motion);
    }
}

namespace Velorn.Game.Player;

using Card = InGameUIManager.Tutorials;

/// <summary>What the game teaches the player: the lessons of the first chapter, and the cards on the screen.</summary>
public sealed partial class Lessons : Component
{
    private const string GapSeen = "Dialog_08", JumpAdvice = "Dialog_09";

    public Controls player = null!;

    /// <summary>Those of the player in the loaded level, or null when there is none.</summary>
    public static Lessons? Instance => Controls.Instance?.lessons;

    private static InGameUIManager Hud => Controls.Hud;

    private GUIController? Layers => player.guiController;

    /// <summary>Volumes that start or end a lesson, once each.</summary>
    internal void Enter(SceneObject volume)
    {
        if (volume.ActiveInHierarchy)
            TeachAt(volume.Name);
        volume.SetActive(false);
    }

    private void TeachAt(string lesson)
    {
        switch (lesson)
        {
            case "RemoveMoving":
                if (player.firstLesson.IsNeeded)
                    player.firstLesson.Ask();
                else
                    player.firstLesson.PassOver();
                if (Controls.IsLaunchingNewGame)
                    End("Moving");
                break;
            case "HealthBar":
                Show(Card.HEALTH, 8);
                player.health.ShowBar(true);
                break;
            case "RemoveJump":
                Hide(Card.JUMP);
                // She does not begin to speak of a gap that he has jumped over.
                Hud.speech.Drop(GapSeen);
                // It promises a step, and the next gap has none.
                Hud.CancelPlayRequestForDialogs([JumpAdvice]);
                Hud.PlayDialog(["WellDone", "Thanks"], canRepeat: true);
                if (DeviceInUse.IsTouch)
                    CallLater(nameof(ShowJumpButton), 1);
                break;
            case "ShowJump":
                Begin("Jump");
                break;
            case "FirstGunSwitch" or "JetPack":
                Begin(lesson);
                break;
            case "ThankYou":
                // It asks for nothing: it only stays long enough to be read.
                Begin(lesson);
                End(lesson);
                break;
            case "Flying":
                if (!KnowsFlying)
                    ShowJetPack();
                break;
            case "ShowGun":
                ShowTaser();
                break;
            case "ShowFlashlight":
                Hide(Card.SHOW_STATS);
                CallLater(nameof(ShowFlashlight), 1.5f);
                break;
            default:
                if (lesson.Contains("ShowCrouch"))
                    CallLater(nameof(ShowCrouching), 5.8f);
                else if (lesson.Contains("ShowStats"))
                    Show(Card.SHOW_STATS, 10);
                break;
        }
    }

    public void Begin(string lesson)
    {
        if (lesson == "Jump")
            BeginJumping();
        if (lesson is "Jump" or "HealthBar")
            return;
        var key = lesson + DeviceInUse.TextEnding;
        var text = Utils.GetLoc(World.Texts.Has(key) ? key : lesson + "_Mobile");
        Layers?.ShowTutorial(lesson, text, false);
    }

    public void End(string lesson)
    {
        if (Layers is { } layers)
        {
            if (layers.IsActiveTutorial(lesson))
                layers.RemoveTutorial(lesson);
            if (layers.activeScreenLayer == lesson)
                layers.HideScreenLayer(lesson);
        }
        if (lesson == "Moving")
        {
            CallLater(nameof(BeginLooking), 0.5f);
            Layers?.HideScreenLayer("Moving");
            if (!OptionsController.speedRunMode)
                Hud.PlayDialog(["Dialog_04", player.firstLesson.IsNeeded ? "Dialog_05" : "Dialog_06"], canRepeat: true);
        }
        else if (lesson == "BlocSwitch")
        {
            Hud.PlayDialog(["Ridiculous1", "Ridiculous2", "Ridiculous3"], canRepeat: true);
        }
    }

    private void BeginJumping()
    {
        Hide(Card.HEALTH);
        player.health.ShowBar(false);
        Hud.PlayDialog([GapSeen, JumpAdvice], canRepeat: true);
        if (Utils.isMobilePlatform)
        {
            Hud.ShowMobileControls(true);
            Hud.jumpHelpAuthorized = true;
            Hud.ShowJumpHelp(true, false);
        }
        if (!DeviceInUse.IsTouch)
            Show(Card.JUMP);
    }

    internal void BeginMoving()
    {
        Begin("Moving");
        CallLater(nameof(LetMove), 1);
        player.landing.CountAnew();
    }

    internal void LetMove()
    {
        player.view.Head.Get<CameraBumps>()?.ResetEverything();
        player.control.Give(HeldBy.Intro);
        Cinematics.ShowHud();
        PlayTimes.Current.Resume();
    }

    internal void BeginLooking()
    {
        if (player.firstLesson.IsOver)
            EndLooking();
        else
            Layers?.ShowScreenLayer("Camera");
        if (Hud.IsTutorialActive(Card.Moving))
            Hide(Card.Moving);
    }

    internal void EndLooking()
    {
        Layers?.HideScreenLayer("Camera");
        player.firstLesson.Accomplish();
    }

    internal void TakeTaser(SceneObject pickup)
    {
        pickup.Send("Pickup");
        Controls.Notify(InGameUIManager.NotificationType.GunPickup);
        BeginShooting();
    }

    /// <summary>He has the taser, with a single shot for the first switch, which costs nothing until it hits.</summary>
    public void BeginShooting()
    {
        CallLater(nameof(ShowTaser), 1.8f);
        player.gunController?.SetTutorialMode(true);
        player.gunController?.SetAmmos(1, GameProgress.MostAmmo.Value);
    }

    /// <summary>The switch of the shooting lesson was hit: the lesson ends with an empty clip.</summary>
    public void EndShooting()
    {
        player.gunController?.SetTutorialMode(false);
        Hud.ShowTaserHideButton();
        CallLater(nameof(AccomplishShooting), 0.1f);
        if (player.gunController is not { } taser)
            return;
        taser.SetAmmos(0, GameProgress.MostAmmo.Value);
        taser.CancelCalls(nameof(GunController.ShowLaserNow));
        taser.CallLater(nameof(GunController.ShowAmmoObjectiveNow), 5);
    }

    internal void AccomplishShooting()
    {
        // The second one came with the shot itself, which may have hit at once.
        foreach (var objective in (ReadOnlySpan<string>)["ShootFirsTime", "ShootFirstSwitch"])
        {
            if (Hud.HasActiveObjective(objective))
                Hud.tasks.Tell(objective, isDone: true);
        }
    }
}

namespace Velorn.Game.Player;

/// <summary>The first level's lesson in looking around. The first door opens after it.</summary>
internal sealed class FirstLesson(Controls player)
{
    private const string Objective = "MoveCamera", Next = "UseKeypad", AskToLook = "Dialog_05";

    /// <summary>How much the player must look around.</summary>
    private const float Enough = 40;

    /// <summary>Whoever has turned by so many degrees before he is asked to is not asked.</summary>
    private const float Plenty = 150;

    private float looked, turnedBefore, lastYaw;

    /// <summary>The lesson is finished, and the door was told to open.</summary>
    public bool IsOver { get; private set; }

    /// <summary>He is new here and has not looked around yet. Without lessons, the task is shown and ticked.</summary>
    public bool IsNeeded => Controls.SkipsLessons || Controls.IsLaunchingNewGame && turnedBefore < Plenty;

    private static InGameUIManager Hud => Controls.Hud;

    /// <summary>Whoever begins again learns it too, but sees no card for it.</summary>
    private bool IsOn => player.guiController?.activeScreenLayer == "Camera";

    public void Ask() => Hud.tasks.Tell(Objective);

    /// <summary>The door comes next.</summary>
    public void PassOver()
    {
        IsOver = true;
        Hud.tasks.Tell(Next);
        if (Controls.IsLaunchingNewGame)
        {
            player.lessons.Show(InGameUIManager.Tutorials.SENSITIVITY, 6);
            player.CallLater(nameof(Controls.UnlockFirstDoor), 3);
        }
        else
        {
            player.UnlockFirstDoor();
        }
    }

    public void CountLook()
    {
        if (player.control.MayAct)
            turnedBefore += MathF.Abs(MathF.IEEERemainder(player.view.Yaw - lastYaw, 360));
        lastYaw = player.view.Yaw;
        if (!Controls.SkipsLessons && !IsOn)
            return;
        var look = Controls.Actions.Look.Value;
        looked += (3 * MathF.Abs(look.X) + MathF.Abs(look.Y)) * player.World.Time.Delta * 60;
    }

    public void Check()
    {
        var isOpen = player.Journey.Level.BeginsStory && !DeviceInUse.IsTouch && (!IsOver || Hud.HasActiveObjective(Objective));
        if (!isOpen || !Controls.SkipsLessons && (!IsOn || looked <= Enough))
            return;
        if (Hud.HasActiveObjective(Objective) && !OptionsController.speedRunMode)
            Praise();
        if (!IsOver)
        {
            if (Controls.SkipsLessons)
                player.UnlockFirstDoor();
            else
                player.CallLater(nameof(Controls.UnlockFirstDoor), 3);
        }
        looked = 0;
        IsOver = true;
        Accomplish();
        if (IsOn)
            player.lessons.EndLooking();
    }

    /// <summary>On a touch screen the lesson ends when the finger is lifted.</summary>
    public void EndByTouch()
    {
        if (IsOver || !player.guiController.Exists())
            return;
        Accomplish();
        if (!IsOn && !OptionsController.speedRunMode)
            return;
        player.lessons.EndLooking();
        player.CallLater(nameof(Controls.UnlockFirstDoor), 3);
        if (!OptionsController.speedRunMode)
            Praise();
        IsOver = true;
    }

    public void Accomplish()
    {
        // What she has begun to say she may finish.
        Hud.speech.Drop(AskToLook);
        if (!Hud.HasActiveObjective(Objective))
            return;
        if (OptionsController.speedRunMode && GameProgress.BirthYear.Value != "")
            Hud.AccomplishObjectiveEntry(Objective, 0, true);
        else
            Hud.tasks.Tell(Next, done: Objective);
        player.lessons.Show(InGameUIManager.Tutorials.SENSITIVITY, 6);
    }

    /// <summary>Solves the keypad for the year of birth in speed runs, when the year is known.</summary>
    public static void SolveKeypad(SceneObject? keypad)
    {
        var birthYear = GameProgress.BirthYear.Value;
        if (!OptionsController.speedRunMode || birthYear.Length == 0
            || keypad?.Get<InterrupteurController>() is not { } lever)
            return;
        foreach (var one in lever.objectsToEnableOnly)
            one.SetActive(true);
        foreach (var one in lever.objectsToActivate)
        {
            if (one.Get<KeycodeController>() is not { } code)
                continue;
            code.SendWinEvents();
            code.SendWinEvents2();
        }
        lever.IsNowUnusable();
        lever.UpdateKeypadInputText(birthYear);
        lever.KeypadIsAlreadySuccessful();
        lever.CallLater("DisableAssociatedPointLight", 0.1f);
        lever.CallLater("DisableAssociatedPointLight", 1);
    }

    private void Praise() => Hud.PlayDialog(["Dialog_06"]);
}

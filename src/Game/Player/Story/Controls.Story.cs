namespace Velorn.Game.Player;

/// <summary>Moments of the story: the greeting, the first minute, and the last chapter.</summary>
public sealed partial class Controls
{
    public SceneObject? firstDoor;
    public SceneObject? firstDoorKeypad;
    public SceneObject? finalTree;
    public SceneObject? m_showTreeKine;
    public SceneObject? finalPandoraBox;

    /// <summary>A tile of the last chapter's stage has turned to grass under him.</summary>
    public EventList onGrassTurned = new();

    /// <summary>The cinematic that shows the log.</summary>
    public SceneObject? logAppearKine;

    /// <summary>No lessons in speed runs or in a new game after an ending.</summary>
    internal static bool SkipsLessons => OptionsController.speedRunMode || OptionsController.disableCutscenes;

    private void PrepareChapter()
    {
        if (Journey.IsAtStart && Journey.Level.Greeting.Length > 0)
            CallLater(nameof(Greet), 1);
    }

    internal void Greet()
    {
        Hud.PlayDialog(Journey.Level.Greeting, canRepeat: true);
        Hud.ShowJumpHelp(true, false);
    }

    internal static void AllowJumpHelp()
    {
        Hud.jumpHelpAuthorized = true;
        Hud.SaveJumpHelpAuthorizedState();
        Hud.ShowJumpHelp(true, true);
    }

    public void UpdateGrassTileAchievement() => grass.Count();

    /// <summary>A tile that he turned to grass before he came back counts, too.</summary>
    public void RestoreGrassTile(SceneObject tile) => grass.Note(tile);

    /// <summary>He has turned enough of the last chapter's stage for the log to be there.</summary>
    public bool IsLogDue => grass.IsLogDue;

    /// <summary>He has come back to the last chapter's stage, where only the flower is missing.</summary>
    public void AwaitFlowerAgain() => flower.Begin(isNew: false);

    public void OpenCH2FirstDoor() => World.Find("Portes/PorteDebut")?.Get<PorteScript>()?.OpenSoon();

    public void OnNewSpeedrunModeChangedNowInGame()
    {
        if (OptionsController.speedRunMode)
            OpenCH2FirstDoor();
    }

    /// <summary>The player has looked around: the first door opens.</summary>
    public void UnlockFirstDoor()
    {
        AllowAndShowPauseButton();
        firstDoorKeypad?.SetActive(true);
        if (!Journey.Level.BeginsStory)
        {
            firstDoor?.Send("Activate");
            return;
        }
        FirstLesson.SolveKeypad(firstDoorKeypad);
    }

    /// <summary>If the jump key is held when a cinematic ends, the jetpack goes on.</summary>
    public void CheckInputAfterKine()
    {
        if (Actions.Jump.IsHeld && belongings.HasJetPack && !jetpack.IsThrusting)
            jetpack.StartSoon();
    }

    internal void StartIntro()
    {
        control.Take(HeldBy.Intro);
        if (FrontEnd?.GameFinishedOnce() != true)
        {
            Hud.jumpHelpAuthorized = false;
            Hud.SaveJumpHelpAuthorizedState();
        }
        Hud.ShowTouchControls(false);
        ShowIntroBlackScreen();
        CallLater(nameof(RemoveIntroBlackScreen), 7);
        Hud.PlayDialog(["Dialog_0", "Dialog_00", "Dialog_01"], canRepeat: true);
        // She speaks of what he sees, so she waits until he has turned his head to it, however slowly the picture comes.
        Hud.PlayDialog(["Dialog_02", "Dialog_03"], delay: 11.2f, canRepeat: true);
        lessons.CallLater(nameof(Lessons.BeginMoving), 17);
        if (!GameProgress.Round.IsSet)
            return;
        lessons.CallLater(nameof(Lessons.ShowRound), 8);
        lessons.CallLater(nameof(Lessons.HideRound), 11);
    }

    public void ShowIntroBlackScreen()
    {
        ScreenFade.Begin(0.1f, ignoreTimeScale: true);
        Hud.ShowIntroText();
    }

    internal void RemoveIntroBlackScreen()
    {
        ScreenFade.End(3);
        Hud.HideIntroText();
        view.Head.Get<CameraBumps>()?.ResetEverything();
    }

    internal void ShowFinalTree()
    {
        if (!finalTree.Exists() || finalTree.ActiveInHierarchy)
            return;
        finalTree.SetActive(true);
        if (finalTree.FindChild("Holder")?.Get<Animator>() is not { } growth)
            return;
        growth.Enabled = false;
        growth.Enabled = true;
    }

    public void LeaveMinigameAndShowTree()
    {
        miniGame.End();
        if (!m_showTreeKine.Exists())
            return;
        if (m_showTreeKine.Get<KineScript>() is { } cinematic && !cinematic.GetPlayed())
            cinematic.Play();
        CallLater(nameof(ShowFinalTree), 2);
    }

    /// <summary>For a scene's event: the box stops fleeing, and the music of the first chapter plays.</summary>
    public void RemoveAvoidPlayerOnPandora()
    {
        CancelCalls(nameof(SwitchLevel1Music));
        CancelCalls(nameof(PlayPadoraBoxHint));
        if (finalPandoraBox?.Get<PandoraTransformCorridor>()?.m_avoidPlayer is { } fleeing)
            fleeing.Enabled = false;
        CallLater(nameof(PlayPadoraBoxHint), 10);
        CallLater(nameof(SwitchLevel1Music), 1.1f);
    }

    internal void SwitchLevel1Music()
    {
        Log.Info("Switch to Level 1 Music");
        if (FallingTilesController.Instance is { } sequence)
            MusicManager.Instance.SetCurrentLevelNormalMusic(sequence.level1Music, 1, true);
        CancelCalls(nameof(SwitchLevel1Music));
    }

    internal void PlayPadoraBoxHint() => Hud.PlayDialog(["HintDropPandoraBoxOnShadow1"], canRepeat: true);

    internal void LogAppearLevel5()
    {
        if (!logAppearKine.Exists())
            return;
        logAppearKine.Get<KineScript>()?.Play();
        logAppearKine = null;
    }
}

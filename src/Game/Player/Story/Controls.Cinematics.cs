namespace Velorn.Game.Player;

/// <summary>Access to <see cref="Cinematics"/>; mini-games, and the pictures of the story's beginning and end.</summary>
public sealed partial class Controls
{
    public Camera? minigameCamera;
    public SceneObject? finalTree;
    public SceneObject? m_showTreeKine;

    /// <summary>Moves the player to a place at once, looking in its direction.</summary>
    public void MoveTo(SceneObject place)
    {
        player.Position = place.Position;
        player.Rotation = Angles.FromEuler(0, place.WorldAngles.Y, 0);
        view.Face(place.WorldAngles.Y, 0);
    }

    /// <summary>Places the player so that his view matches a camera's picture.</summary>
    public void LookOnFrom(Vector3 eye, Quaternion rotation)
    {
        player.Rotation = Angles.FromEuler(0, Angles.ToEuler(rotation).Y, 0);
        view.Head.LocalRotation = Angles.FromEuler(Angles.ToEuler(rotation).X, 0, 0);
        player.Position += eye - view.Head.Position;
        AdjustYawPitchBasedOnCurrent();
    }

    public void SetInMinigame(bool state)
    {
        if (state)
            control.Take(HeldBy.MiniGame);
        else
            control.Give(HeldBy.MiniGame);
        if (!minigameCamera.Exists())
            minigameCamera = World.Find("2DGUI/Camera")?.Get<Camera>();
        if (minigameCamera.Exists())
            minigameCamera.Enabled = state;
        if (state)
            EnterMinigame();
        else
            LeaveMinigame();
    }

    private void EnterMinigame()
    {
        Hud.ShowFuelBar(false, 0, 0);
        Hud.ShowHealthBar(false, false);
        Hud.ShowSpeed(false);
        StopAllMovement();
        Hud.ShowTouchControls(false);
        fingers.LetGo();
        ForceHideTaser();
    }

    private void LeaveMinigame()
    {
        Hud.ShowTouchControls(true);
        if (OptionsController.speedRunMode)
            Hud.ShowSpeed(true);
        if (health.IsLow())
            health.BeatHeart();
        buttons.MoveTaser();
        World.Input.CapturesPointer = true;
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
        PlayDialog(["Dialog_0", "Dialog_00", "Dialog_01", "Dialog_02", "Dialog_03"], canRepeat: true);
        CallLater(nameof(ShowMovingTutorial), 17);
        if (!GameProgress.Round.IsSet)
            return;
        CallLater(nameof(ShowCycleCount), 8);
        CallLater(nameof(HideCycleCount), 11);
    }

    public void ShowIntroBlackScreen()
    {
        StartWidgetFadeOut(0.1f, true);
        Hud.ShowIntroText();
    }

    internal void RemoveIntroBlackScreen()
    {
        RemoveWidgetFadeOut(3);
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
        SetInMinigame(false);
        if (!m_showTreeKine.Exists())
            return;
        if (m_showTreeKine.Get<KineScript>() is { } cinematic && !cinematic.GetPlayed())
            cinematic.Play();
        CallLater(nameof(ShowFinalTree), 2);
    }
}

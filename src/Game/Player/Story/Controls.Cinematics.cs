/*
 * Runs the timed picture sequences around the story's opening and its final tree. StartIntro takes
 * control from the player, blackens the screen and queues the later steps by method name, with
 * delays that all count from the same moment. LeaveMinigameAndShowTree ends the minigame, plays
 * the tree's cinematic and brings in the tree through ShowFinalTree.
 */
namespace Velorn.Game.Player;

/// <summary>Access to <see cref="Cinematics"/>; and the pictures of the story's beginning and end.</summary>
public sealed partial class Controls
{
    public SceneObject? finalTree;
    public SceneObject? m_showTreeKine;

    /// <summary>If the jump key is held when a cinematic ends, the jetpack goes on.</summary>
    public void CheckInputAfterKine()
    {
        if (Actions.Jump.IsHeld && belongings.HasJetPack && !jetpack.IsThrusting)
            jetpack.StartSoon();
    }

    internal void StartIntro()
    {
        // This hold lasts until CanNowMove gives HeldBy.Intro back.
        control.Take(HeldBy.Intro);
        // A missing FrontEnd counts as a game not yet finished, so jump help is withdrawn then
        // too.
        if (FrontEnd?.GameFinishedOnce() != true)
        {
            Hud.jumpHelpAuthorized = false;
            Hud.SaveJumpHelpAuthorizedState();
        }
        Hud.ShowTouchControls(false);
        ShowIntroBlackScreen();
        CallLater(nameof(RemoveIntroBlackScreen), 7);
        Hud.PlayDialog(["Dialog_0", "Dialog_00", "Dialog_01", "Dialog_02", "Dialog_03"], canRepeat: true);
        lessons.CallLater(nameof(Lessons.BeginMoving), 17);
        if (!GameProgress.Round.IsSet)
            return;
        // The round shows from second 8 to 11, after the black has begun to lift at second 7.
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
        // A tree that is already active is left alone, so a repeated call does not restart its
        // growth.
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
        // Without the cinematic's object the tree is not requested either. A cinematic that has
        // already played is not repeated, but the tree still follows after 2 seconds.
        if (!m_showTreeKine.Exists())
            return;
        if (m_showTreeKine.Get<KineScript>() is { } cinematic && !cinematic.GetPlayed())
            cinematic.Play();
        CallLater(nameof(ShowFinalTree), 2);
    }
}

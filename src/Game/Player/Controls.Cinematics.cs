namespace Velorn.Game.Player;

/// <summary>Cinematics and mini-games take the player's hands off the game for a while.</summary>
public sealed partial class Controls
{
    /// <summary>A cinematic, or the player's death, drives the camera.</summary>
    public bool inKinematic;

    /// <summary>The camera moves into or out of a cinematic.</summary>
    public bool inCameraTransition;

    /// <summary>A mini-game owns the screen.</summary>
    public bool inMiniGame;
    public SceneObject? currentlyPlayingKinematic;
    public Routine? skippingCutsceneRoutine;
    public Camera? minigameCamera;
    public SceneObject? finalTree;
    public SceneObject? m_showTreeKine;

    public void PlayKinematic(SceneObject? kinematic) { }

    public void SkipCurrentCutscene() { }

    /// <summary>No cinematic holds the player, or it is one that he has chosen not to see.</summary>
    public bool NotInCutsceneOrIsSkipped() => !inKinematic && !inCameraTransition;

    public void SetInMinigame(bool state) { }

    public void CheckInputAfterKine() { }

    public void CheckCrouchAfterKine() { }

    public void CanMove(bool state) => canMove = state;

    internal void StartIntro() { }

    public void ShowIntroBlackScreen() { }

    internal void RemoveIntroBlackScreen() { }

    public void PlayEndingVideo() { }

    internal void ShowFinalTree() { }

    public void LeaveMinigameAndShowTree() { }
}

namespace Velorn.Game.Player;

/// <summary>Methods that only answer what a field or property says too. New code reads that.</summary>
public sealed partial class Controls
{
    /// <summary>Always: there is no quick load in this edition.</summary>
    public static bool QuickloadFinished => true;

    public static bool PlayerAtFinalSavedPos => Instance is { hasArrived: true };

    public static bool gameInFocus => World.Current.Display.IsFocused;

    public bool GetIsUsingJetpack() => m_isUsingJetPack;

    public bool IsCrouched() => m_crouched;

    public bool IsSprinting() => m_sprinting;

    public bool HasTaser() => gunActivated;

    public bool GetGunStatus() => gunActivated;

    public bool GetPlayerBlocState() => playerHasBloc;

    public int GetCurrentLevel() => currentLevel;

    public bool GetPause() => pause;

    public bool HasJetpackPack() => hasJetPack;

    public bool HasLog() => hasLog;

    public bool HasPandoraBox() => hasPandoraBox;

    public bool GetMovingPlatformState() => playerOnMovingPlatform;

    public bool GetMovingCharacter() => movingCharacter;

    public bool IsInCameraTransition() => inCameraTransition;

    public bool GetCameraTransitionState() => inCameraTransition;

    public bool GetInMiniGame() => inMiniGame;

    public BlocScript? GetActiveBloc() => currentActiveBloc;

    public bool GetJetPackPosession() => hasJetPack;

    public bool IsInJetpackSequence() => m_isInJetpackSequence;
}

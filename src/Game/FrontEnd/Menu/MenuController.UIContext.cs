/*
 * Defines the states that the menus branch on: the context tells which page or question is in
 * front, while the game state separately tells whether play runs or is paused, so the options page
 * can belong to the main menu or to a pause.
 */
namespace Velorn.Game.FrontEnd;

public sealed partial class MenuController
{
    /// <summary>The current page or state of the front-end.</summary>
    public enum UIContext
    {
        /// <summary>
        /// Numbering goes on from each explicit value, so BIRTHDATE_POPUP is 6 and PROFILES 29.
        /// Stay below 1000, where MenuPages starts numbering pages without a context.
        /// </summary>
        NONE, MAIN_MENU, OPTIONS_PAGE, CHAPTERS, PAUSE = 5, BIRTHDATE_POPUP, RATE_POPUP, SHARE_POPOUP, LOADING = 10,
        RECORDINGS_REPLAY, GPG_GAMECENTER_POPUP, EA_POPUP, RESTART_LEVEL_POPUP, LAST_CHECKPOINT_POPUP,
        NEW_GAME_CONFIRMATION_POPUP, EA_CHAPTER2_FINISHED_POPUP, CONTROLS_CUSTOMIZATION_PC, ACHIEVEMENTS_LIST,
        LEADERBOARDS_SELECTION, LEADERBOARDS, TASER_CUSTOMIZATION, PRIVACY, HELP_CONFIRM_POPUP,
        DO_NOT_ASK_AGAIN_POPUP, EXIT_CONFIRMATION_POPUP, SWITCH_PROFILES_CONFIRMATION_POPUP, QUESTION, PROFILES,
    }

    public enum GameState { NONE, MAIN_MENU, IN_GAME, PAUSE, KINEMATIC }

    /// <summary>How the player shoots on a touch screen.</summary>
    public enum TaserControlType { TAP, VIRTUAL_BUTTON }

    public static TaserControlType SelectedTaserControlType
    {
        get => OptionsController.shootsByButton ? TaserControlType.VIRTUAL_BUTTON : TaserControlType.TAP;
        set => GameSettings.ShootButton.Value = value == TaserControlType.VIRTUAL_BUTTON;
    }

    /// <summary>The variant of texts about controls.</summary>
    public enum PlatformSuffix { PC, PC_WITH_CONTROLLER, MOBILE, MOBILE_WITH_CONTROLLER }
}

/*
 * Ties a menu command to a clickable object and hands accepted clicks to the menu controller. A
 * click first passes the gate, then goes to MenuController.Press, and last the highlight may go on
 * to the object that KeyNavigation names. CustomInputCamera sends the same OnClick message for
 * keys, so pointer and keys share these checks. AddCommand makes such a button in code, with its
 * caption and its command.
 */
namespace Velorn.Game.FrontEnd;

/// <summary>On every menu button: the command that it runs.</summary>
public sealed partial class ButtonController : Component
{
    public Type m_type;

    /// <summary>Played when the command is accepted. Null for the default sound.</summary>
    public AudioClip? m_pressSound;

    private void OnHover(bool hovered)
    {
        // Only the start of a hover is told, not its end.
        if (hovered)
            MenuController.GetInstance()?.TellHover();
    }

    /// <summary>Called for clicks of the pointer and of keys.</summary>
    private void OnClick()
    {
        // Only a Button that exists and is switched off blocks the click. Without a Button the
        // pattern doesn't match, so the command still runs.
        if (Get<Button>() is { IsActiveAndEnabled: false } || !MenuGate.IsOpen)
            return;
        MenuController.GetInstance()?.Press(this);
        if (Get<KeyNavigation>()?.OnClickGoTo is not { } next)
            return;
        // A slider is selected, while on other targets the highlight only moves.
        // CustomInputCamera.GoOn makes the same distinction.
        if (next.Get<Slider>() != null)
            Highlight.Select(next);
        else
            Highlight.Move(next);
    }

    /// <summary>The menu commands. Scenes and pop-ups refer to them by number, so the numbers stay.</summary>
    public enum Type
    {
        /// <summary>
        /// Members without a value count on from the one before: RATE is 13, CANCEL jumps to 15 and
        /// SUBTITLES is 16. A member inserted in the middle would shift those after it up to the
        /// next explicit number, so add new ones at the end.
        /// </summary>
        NONE, RESUME, NEW_GAME, CHAPTERS, OPTIONS, OPTIONS_SOUND, BACK, EXIT, OK, YES, NO, ACHIEVEMENTS,
        LEADERBOARDS, RATE, CANCEL = 15, SUBTITLES, LANGUAGE, VIBRATION, TAB_GAME_OPTIONS, TAB_CONTROLS_OPTIONS,
        TAB_ACCOUNT_OPTIONS, TAB_GRAPHICS_OPTIONS, QUALITY, SHADOWS, RESOLUTION, QUALITY_APPLY, REFLECTIONS,
        SIGN_IN_OUT = 29, LAST_CHECKPOINT, RESTART_LEVEL, CHAPTER_1, CHAPTER_2, CHAPTER_3, CHAPTER_4,
        CHAPTER_1_RECORDINGS, CHAPTER_2_RECORDINGS, CHAPTER_3_RECORDINGS, CHAPTER_4_RECORDINGS, CHAPTER_5_RECORDINGS,
        REPLAY_RECORDING, RECORDINGS, CHAPTER_5, FACEBOOK_LIKE = 47, SHARE_GAME, TWITTER_FOLLOW, GET_ON_PC, INVERT_Y,
        INVERT_X, BONUS, LIGHTING, BIRTHYEAR, SCREENSHOT_MODE, MOTIONBLUR, BLOOM, ANTIALIASING, CUSTOMIZE_LAYOUT,
        RESET_LAYOUT, HIDE_LAYOUT, SHOOT_TASER, JUMP, CHAPTER_1_LB, CHAPTER_2_LB, CHAPTER_3_LB, CHAPTER_4_LB,
        CHAPTER_5_LB, REPORT_BUG, DEPTH_OF_FIELD, AMBIANT_OCCLUSION, TUTORIAL_OK, PARTICLES, CAMERA_TYPE,
        REFLECTION_PROBES, RESET_SAVE, CROUCH_TYPE, LOOK_SMOOTHING, CONTROLS_CUSTOMIZATION_PC, MAPPING_EDIT_BUTTON,
        LEVEL_EDITOR, NEW_GAME_PLUS, SPRINT_TYPE, DISCORD, ENTIRE_GAME_LB, HD_EDITION, PERFORMANCE_GUIDE, SIGN_IN,
        SIGN_OUT, SPEEDRUN_MODE, DISABLE_CUTSCENES, SCREEN_TYPE, QUICKSAVE, QUICKLOAD, LOADGAME, TASER_CUSTOMIZATION,
        HALLOWEEN, HALLOWEEN_LB, XMAS, XMAS_LB, HELP, PRIVACY, DOWNLOAD_LAST_FILE, TONEMAPPING, REFRESH_LBS,
        REFRESH_CURRENT_LB, COMMUNITY, GRANT_CAMERA_ACCESS, SIGN_BACK_IN, RETURN_TO_TITLE, SWITCH_PROFILES,
        HDR_TOGGLE, CROSSHAIR_STYLE, SUBTITLE_SIZE, TAB_ACCESSIBILITY, SAFE_AREA, CHANGE_GPG_SAVE_SLOT,
        OPT_OUT_PRIVACY, HELP_PAGE, OTHER_WAY, OTHER_JOURNEY,
    }
}

public static class CommandButtons
{
    /// <summary>Adds a button with a localised text and a command.</summary>
    public static SceneObject AddCommand(this SceneObject parent, ButtonController.Type command, string text, Vector2? size = null)
    {
        var button = parent.AddButton(text, "", size).Object;
        // Translations differ in length, so the caption shrinks.
        button.Caption().Reading(text).Overflow = TextOverflow.Shrink;
        button.Add<ButtonController>(made => made.m_type = command);
        return button;
    }
}

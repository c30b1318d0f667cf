/*
 * Builds the round buttons: pause and hint in the upper corner, and jump, shoot and taser up or
 * down for the thumbs. AddRound draws each of them, and the callers then add what makes it react.
 * The thumb buttons share one holder, which goes to MobileControlsController, and each carries a
 * ControlsLayoutElement with its control type. The manager keeps the parts that change during
 * play.
 */
using ControlType = Velorn.Game.Player.ControlsLayoutElement.ControlType;

namespace Velorn.Game.Hud;

public static partial class HudTemplate
{
    internal const float ThumbSize = 170;

    /// <summary>Touch buttons: jump and taser where the player placed them, pause in the corner.</summary>
    private static void AddTouchButtons(InGameUIManager manager, HudPlaces places)
    {
        // Half of the button's 110, so that it touches the safe area's corner from inside.
        manager.m_pauseButton = AddElement(manager, places.TopRight, "Pause button", -55, -55);
        var pause = AddRound(manager.m_pauseButton, "Pause", "Pause", 110, default);
        pause.Add<HitArea>();
        pause.Add<InGamePauseButton>();

        var thumbs = AddElement(manager, places.Panel, "Touch controls");
        var jump = AddThumb("Jump", ControlType.JUMP, "ChevronUp");
        manager.jumpButtonLabel = jump.AddWords("Title", Theme.SmallSize, new Vector2(320, 40), new Vector2(0, -ThumbSize / 2 - 24))
            .Object.Add<LocalisedLabel>();
        var shoot = AddThumb("Shoot", ControlType.SHOOT, "Taser");
        // No sign of its own, because the two taser drawings below take turns on it; at first
        // "Show" is the active one.
        var hide = AddThumb("Taser up or down", ControlType.HIDE_SHOW_TASER, "");
        manager.taserShowVisual = hide.AddSprite("Show", "Taser", new Vector2(ThumbSize * 0.46f), Theme.Dust).Object;
        manager.taserHideVisual = hide.AddSprite("Hide", "Taser", new Vector2(ThumbSize * 0.46f), Theme.Cyan).Object;
        manager.taserHideVisual.SetActive(false);
        manager.m_shootInGameButton = shoot;
        // Shoot and hide start inactive by themselves, while jump appears as soon as the holder
        // does.
        shoot.SetActive(false);
        manager.taserHideButtonObj = hide;
        hide.SetActive(false);
        manager.m_mobileControls = manager.Object.Add<MobileControlsController>(controls =>
            (controls.m_holder, controls.m_buttons) = (thumbs, [jump]));

        // A child of the jump button, so the help follows it to wherever the player has placed it.
        var help = manager.jumpHelpPanel = AddElement(manager, jump, "Jump help");
        // About 129 left and 95 up, which is outside the button's radius of 85, so the finger
        // doesn't cover the sign.
        help.AddSprite("Finger", "Tap", new Vector2(70, 70), Theme.Amber, new Vector2(-ThumbSize * 0.76f, ThumbSize * 0.56f));

        SceneObject AddThumb(string name, ControlType type, string sign)
        {
            // No position is given here; the layout element below stands for the player's own.
            var button = AddRound(thumbs, name, sign, ThumbSize, default);
            button.Add<HitArea>();
            button.Add<ControlsLayoutElement>(element => (element.m_controlType, element.isInGameButton) = (type, true));
            return button;
        }
    }

    /// <summary>A button on a touch screen; otherwise it shows the key for the help.</summary>
    private static void AddHintButton(InGameUIManager manager, HudPlaces places)
    {
        // Its 90 reach from -225 to -135, which leaves 25 to the pause button, whose left edge is
        // at -110.
        var hint = manager.ingameHintButton = AddElement(manager, places.TopRight, "Hint", -180, -55);
        AddRound(hint, "Button", "Hint", 90, default).Add<Button>(button => button.NormalColour = Theme.Bone)
            .Clicked.Add(manager, nameof(InGameUIManager.InGameHintButtonPressed));
        manager.hintCounterLabel = hint.AddWords("Count", Theme.TextSize, new Vector2(60, 44), new Vector2(46, -34));
        manager.hintCounterLabel.Colour = Theme.Amber;
        // Left of the button: the key ends at -54, the button begins at -45.
        manager.hintKeySprite = hint.AddSprite("Key", "", new Vector2(48, 48), Colour.White, new Vector2(-78, 0));
    }

    /// <summary>A round, transparent button.</summary>
    internal static SceneObject AddRound(SceneObject parent, string name, string sign, float size, Vector2 at)
    {
        // Returns the disc and not the sign, so that what callers add covers the whole button. The
        // sign takes 46 percent of the size, about 78 of 170.
        var button = parent.AddSprite(name, "RoundButton", new Vector2(size, size), Theme.Bone, at).Object;
        button.AddSprite("Sign", sign, new Vector2(size * 0.46f), Theme.Bone);
        return button;
    }
}

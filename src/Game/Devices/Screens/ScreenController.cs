/*
 * Keeps two independent states, open or closed and the background colour, and brings the scene
 * objects into line with them. Opening and closing go through Open, which scales the content's
 * height, while Activate toggles between the two. Colour changes go through SetColour, which also
 * reports a bonus room's state, and ShowColour then switches the planes and the lamp. Some text
 * keys change the colour as well.
 */
namespace Velorn.Game.Devices;

/// <summary>A monitor in the world: a text on a cyan, red or green background. It can open and close.</summary>
public sealed partial class ScreenController : KineEventTarget
{
    public enum ColorType { CYAN, RED, GREEN }

    private const float OpeningTime = 0.25f;

    /// <summary>The bonus room whose state it shows, or -1.</summary>
    public int bonusRoomID = -1;

    /// <summary>Opens when it is enabled.</summary>
    public bool shownAtStart = true;
    public bool m_shown;

    /// <summary>The part that opens and closes.</summary>
    public SceneObject? m_content;
    public SceneObject? redColorPlane;
    public SceneObject? greenColorPlane;
    public FormatLabel? m_mainLabelFormatter;
    public FormatLabel? m_secondaryLabelFormatter;

    /// <summary>A lamp that gets the screen's colour.</summary>
    public RealtimeCeilingLight? m_associatedLight;

    public string currentLocalizeKey = "";
    public ColorType currentColor;

    protected override void OnEnable()
    {
        // Starts flat, so that opening grows from zero height and a screen with shownAtStart off
        // stays closed.
        if (m_content.Exists())
            m_content.LocalScale = m_content.LocalScale with { Y = 0 };
        m_shown = false;
        if (shownAtStart)
            PlayShowAnimation();
        m_mainLabelFormatter?.Refresh();
        m_secondaryLabelFormatter?.Refresh();
        // Calls ShowColour and not SetColour, because showing the stored colour again is no change
        // to report.
        ShowColour();
    }

    protected override void OnDisable() => m_shown = false;

    public override void Activate()
    {
        if (!Object.ActiveInHierarchy)
        {
            Object.SetActive(true);
            // Opens the screen even if shownAtStart is off.
            PlayShowAnimation();
        }
        else if (m_shown)
        {
            PlayHideAnim();
        }
        else
        {
            PlayShowAnimation();
        }
        ReportToKine();
    }

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        Activate();
        AnimateByRecord(isDelayed);
        return false;
    }

    public void PlayShowAnimation() => Open(true);

    public void PlayHideAnim() => Open(false);

    public void SetRedBG() => SetColour(ColorType.RED);

    public void SetGreenBG() => SetColour(ColorType.GREEN);

    public void SetCyanBG() => SetColour(ColorType.CYAN);

    /// <summary>Shows the text of a key. Some keys also set the colour.</summary>
    public void SetLocalizedText(string newKey)
    {
        switch (newKey)
        {
            case "Offline_Red" or "Upgrade_Consumed" or "AllUpgradesObtained":
                SetRedBG();
                break;
            case "Online_Green":
                SetGreenBG();
                break;
            // The condition after "when" covers both keys: without a switch among the parents,
            // they leave the colour as it is. So does a key that is not listed.
            case "Upgrade_Word" or "Room_Control" when Object.GetInParents<InterrupteurController>() != null:
                SetCyanBG();
                break;
        }
        currentLocalizeKey = newKey;
        m_mainLabelFormatter?.SetLocalizedKey(newKey, true);
    }

    /// <summary>Shows a text as it is.</summary>
    public void SetDirectText(string _newFinalString)
    {
        // From here the field holds the shown text itself, not a key. Unlike SetLocalizedText,
        // this method also opens the screen.
        currentLocalizeKey = _newFinalString;
        m_mainLabelFormatter?.SetDirectText(_newFinalString);
        PlayShowAnimation();
    }

    private void Open(bool state)
    {
        // Changes before the tween ends, so a second Activate within the 0.25 seconds turns the
        // movement round.
        m_shown = state;
        // The open height is taken from the width: content with an X scale of 1.2 opens to a Y
        // scale of 1.2. The height itself cannot serve, as it is 0 while closed.
        if (m_content.Exists())
            m_content.TweenScale(m_content.LocalScale with { Y = state ? m_content.LocalScale.X : 0 }, OpeningTime);
    }

    /// <summary>Only report changes, so that a bonus room is not counted twice.</summary>
    private void SetColour(ColorType colour)
    {
        // Must be compared before the new colour is stored. With bonusRoomID 2, going from CYAN to
        // GREEN marks room 2 with true, and then to RED with false; a second RED only repaints.
        var isNew = colour != currentColor;
        currentColor = colour;
        ShowColour();
        if (isNew && bonusRoomID >= 0 && colour != ColorType.CYAN && Journey.Current is { } journey)
            BonusRooms.Mark(journey.Level.Number, bonusRoomID, colour == ColorType.GREEN);
    }

    private void ShowColour()
    {
        // Cyan has no plane of its own here: both planes are hidden for it, and the lamp gets its
        // default light.
        redColorPlane?.SetActive(currentColor == ColorType.RED);
        greenColorPlane?.SetActive(currentColor == ColorType.GREEN);
        if (m_associatedLight is not { } light)
            return;
        if (currentColor == ColorType.RED)
            light.SetLightToRed();
        else if (currentColor == ColorType.GREEN)
            light.SetLightToGreen();
        else
            light.SetLightToDefault();
    }
}

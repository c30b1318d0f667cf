/*
 * Writes an event's score into one shared label and asks for a notice when it changes. One
 * overload takes a plain number, the other bells against a goal and a time. Neither switches the
 * display on; ShowEventScore does that.
 */
namespace Velorn.Game.Hud;

/// <summary>The score in event levels, and the page after winning one.</summary>
public sealed partial class InGameUIManager
{
    public SceneObject scoreDisplay = null!;
    public Label scoreLabel = null!;
    public Sprite scoreBGSprite = null!;
    public SceneObject eventWinPage = null!;

    private int lastEventScoreModifier;

    public void ShowEventScore(bool state) => scoreDisplay.SetActive(state);

    public void UpdateEventScore(int newVal, int modifier)
    {
        scoreLabel.Text = $"[FFAD60]{newVal}";
        lastEventScoreModifier = modifier;
        // The sign picks the colour and delay; with 0 the label is rewritten without a notice.
        if (modifier > 0)
            ShowNotification(NotificationType.HalloweenEventScoreChange, NotificationColor.Blue, 0.25f, 1, true);
        else if (modifier < 0)
            ShowNotification(NotificationType.HalloweenEventScoreChange, NotificationColor.Red, 0.1f, 1, true);
    }

    public void UpdateEventScore(int bellsRang, int requierdBells, XmasManager.BellType bellColor, int seconds, int bellModifier)
    {
        (scoreBGSprite.Colour, var text) = bellColor switch
        {
            XmasManager.BellType.RED => (Theme.Vermilion, "[FF7E7A]"),
            XmasManager.BellType.GREEN => (Theme.Green, "[ADFFAF]"),
            _ => (Theme.Cyan, "[94E9FF]"),
        };
        scoreLabel.Text = $"{text}{bellsRang}/{requierdBells}\n{Controls.GetFormattedElapsedTimeFromSeconds(seconds)}";
        lastEventScoreModifier = bellModifier;
        // The label is already written, so only the notice is left out: with a modifier of 1, the
        // 9th bell still gets one, the 10th does not.
        if (bellModifier <= 0 || bellsRang > 9)
            return;
        if (bellColor == XmasManager.BellType.RED)
            ShowNotification(NotificationType.XmasBellRed, NotificationColor.Red, 0.1f, 1.5f, true);
        else
            ShowNotification(NotificationType.XmasBellGreen, NotificationColor.Green, 0.1f, 1.5f, true);
    }

    public void WinEvent() => eventWinPage.Appear(1);

    public void HideWinEvent() => eventWinPage.Disappear(0);
}

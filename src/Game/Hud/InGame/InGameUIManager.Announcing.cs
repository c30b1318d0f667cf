namespace Velorn.Game.Hud;

/// <summary>A few large words over the game for a moment: a new wave, a record.</summary>
public sealed partial class InGameUIManager
{
    private const float AnnouncementTime = 1.4f;

    public Label announcementLabel = null!;

    public void Announce(string text, Colour colour)
    {
        // A level's title stands in the same place, and whoever is leaving would see it over the menu.
        if (chapterDisplayObj.Active || Session.IsLeaving)
            return;
        (announcementLabel.Text, announcementLabel.Colour) = (text, colour);
        announcementLabel.Object.Appear(0.15f);
        announcementLabel.Object.LocalScale = new Vector3(1.3f);
        announcementLabel.Object.TweenScale(Vector3.One, 0.3f);
        CancelCalls(nameof(EndAnnouncement));
        CallLater(nameof(EndAnnouncement), AnnouncementTime);
    }

    internal void EndAnnouncement() => announcementLabel.Object.Disappear(0.4f);

    private void RemoveAnnouncement()
    {
        CancelCalls(nameof(EndAnnouncement));
        announcementLabel.Object.Disappear(0);
    }
}

namespace Velorn.Game.FrontEnd;

/// <summary>What the gallery gives away: pictures and music, fetched and shown in a view over the game.</summary>
public sealed partial class MenuController
{
    public RewardView m_rewardView = null!;

    /// <summary>The view is up, and the player stands still.</summary>
    public bool showingWallpaper => m_rewardView.Object.Active;

    public void SaveWallpaperToGallery() => StartWallpaperDownload(Addresses.OfReward("Velorn_Tide_1.jpg"));

    public void SaveWallpaper2ToGallery() => StartWallpaperDownload(Addresses.OfReward("Velorn_Tide_2.jpg"));

    public void SaveWallpaper3ToGallery() => StartWallpaperDownload(Addresses.OfReward("Velorn_Tide_3.jpg"));

    public void SaveWallpaper4ToGallery() => StartWallpaperDownload(Addresses.OfReward("Velorn_Tide_4.jpg"));

    public void StartWallpaperDownload(string url) => StartFileDownload([url]);

    /// <summary>One after the other, into the data folder. What was being fetched before is left.</summary>
    public void StartFileDownload(List<string> allURLs)
    {
        StopDownloads();
        ScreenshotMode = true;
        InGameUIManager.Instance.SetScreenShotMode(true);
        Controls.Instance?.TakeControl(HeldBy.Reward);
        m_rewardView.Fetch(allURLs);
        HoverObject(m_rewardView.openDLFileButton);
    }

    /// <summary>Leaves the view. A file that is not there yet stays away; what came before it is kept.</summary>
    public void StopDownloads()
    {
        if (!showingWallpaper)
            return;
        m_rewardView.Leave();
        DeselectCurrentObject();
        ScreenshotMode = GameSettings.ScreenshotMode.Value;
        InGameUIManager.Instance.UpdateScreenshotMode();
        Controls.Instance?.GiveControl(HeldBy.Reward);
    }
}

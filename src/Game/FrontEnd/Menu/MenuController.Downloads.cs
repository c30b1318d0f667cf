namespace Velorn.Game.FrontEnd;

/// <summary>The gallery's rewards: pictures and music, downloaded and shown over the game.</summary>
public sealed partial class MenuController
{
    public RewardView m_rewardView = null!;

    /// <summary>The view is open and the player can't move.</summary>
    public bool showingWallpaper => m_rewardView.Object.Active;

    public void SaveWallpaper(int number) => StartWallpaperDownload(Addresses.OfReward($"Velorn_Tide_{number}.jpg"));

    public void StartWallpaperDownload(string url) => StartFileDownload([url]);

    /// <summary>Downloads the files one by one into the data folder. Aborts earlier downloads.</summary>
    public void StartFileDownload(List<string> allURLs)
    {
        StopDownloads();
        ScreenshotMode = true;
        InGameUIManager.Instance.SetScreenShotMode(true);
        PlayerControl.Instance?.Take(HeldBy.Reward);
        m_rewardView.Fetch(allURLs);
        Highlight.Move(m_rewardView.openDLFileButton);
    }

    /// <summary>Closes the view and aborts. Finished files stay.</summary>
    public void StopDownloads()
    {
        if (!showingWallpaper)
            return;
        m_rewardView.Leave();
        Highlight.Deselect();
        ScreenshotMode = GameSettings.ScreenshotMode.Value;
        InGameUIManager.Instance.UpdateScreenshotMode();
        PlayerControl.Instance?.Give(HeldBy.Reward);
    }
}

namespace Velorn.Game.FrontEnd;

/// <summary>The rewards of the bonus room.</summary>
public sealed partial class MenuController
{
    public void SaveWallpaperToGallery() { }

    public void SaveWallpaper2ToGallery() { }

    public void SaveWallpaper3ToGallery() { }

    public void SaveWallpaper4ToGallery() { }

    public void StartFileDownload(List<string> addresses) { }
}

/*
 * Builds a full-screen download view and runs the downloads behind it. Fetch closes any earlier
 * run, hides the game's interface, takes the player's control and starts DownloadFiles, which
 * works through the addresses in order and ends at the first fault. For each address, Begin
 * derives a path in the data folder and starts a Download, which the routine then polls once a
 * frame through the shared download field. Close stops that download, clears the field and gives
 * back what Fetch took, so a change to one of the two needs its counterpart in the other.
 */
namespace Velorn.Game.FrontEnd;

/// <summary>A full-screen view for downloads: progress, errors and a way out. Finished pictures are shown.</summary>
public sealed class RewardView : Component
{
    /// <summary>
    /// Shifting by 20 multiplies by 1,048,576, so the limits are 25,165,824 and 67,108,864.
    /// </summary>
    private const int LargestPicture = 24 << 20, LargestMusic = 64 << 20;
    private const float Wide = 1280, High = 720;

    public TextureWidget wallpaperRawTexture = null!;
    public ProgressBar downloadProgressBar = null!;
    public Label downloadingLabelLoc = null!;
    public SceneObject openDLFileButton = null!;

    /// <summary>The last saved file; empty while a download is running.</summary>
    public string lastDownloadPath = "";

    private Label place = null!;
    private LocalisedLabel wayOut = null!;
    private Download? download;

    public static RewardView Build(SceneObject frontEnd)
    {
        // Created inactive, so IsOpen is false until the first Fetch, and the Close at its start
        // does nothing.
        var view = new SceneObject("Reward", frontEnd, active: false);
        view.Add<Panel>(panel => panel.Order = 60);
        view.AddSprite("Sheet", "Square", new Vector2(8000, 4000), Theme.Ink).Object.Add<HitArea>();
        // For the picture, or a disc symbol for music.
        view.AddSprite("Frame", "Card", new Vector2(Wide, High), Theme.Deep.WithAlpha(0.45f), new Vector2(0, 130));
        var disc = view.AddSprite("Disc", "LodestarRing", new Vector2(420), Theme.Amber.WithAlpha(0.5f), new Vector2(0, 130)).Object;
        disc.AddSprite("Star", "Lodestar", new Vector2(220), Theme.Amber);
        var picture = view.AddWidget<TextureWidget>("Picture", new Vector2(Wide, High), new Vector2(0, 130));
        var status = view.AddLabel("Status", "", new Vector2(Wide, 60), new Vector2(0, -285));
        (status.FontSize, status.Overflow) = (Theme.HeadingSize, TextOverflow.Shrink);
        var place = view.AddLabel("Place", "", new Vector2(Wide, 44), new Vector2(0, -338));
        (place.FontSize, place.Colour, place.Overflow) = (Theme.SmallSize, Theme.Dust, TextOverflow.Shrink);
        var bar = view.AddProgressBar("Bar", new Vector2(720, 10), new Vector2(0, -385));
        var button = view.AddCommand(ButtonController.Type.DOWNLOAD_LAST_FILE, "Cancel");
        button.LocalPosition = new Vector3(0, -455, 0);
        return view.Add<RewardView>(made =>
        {
            (made.wallpaperRawTexture, made.downloadingLabelLoc, made.place) = (picture, status, place);
            (made.downloadProgressBar, made.openDLFileButton) = (bar, button);
            // The button keeps its command; only this caption changes, from Cancel during a run to
            // Back after it.
            made.wayOut = button.Caption().Get<LocalisedLabel>()!;
        });
    }

    /// <summary>It is open, and the player can't move.</summary>
    public bool IsOpen => Object.Active;

    /// <summary>Downloads the files one by one into the data folder, and shows them over the game. Aborts earlier downloads.</summary>
    public void Fetch(IReadOnlyList<string> addresses)
    {
        // This must come first: Close sets the interface flags from the settings and would undo
        // the lines below.
        Close();
        Session.HidesInterface = true;
        InGameUIManager.Instance.SetScreenShotMode(true);
        PlayerControl.Instance?.Take(HeldBy.Reward);
        Object.SetActive(true);
        wallpaperRawTexture.Texture = null;
        (place.Text, wayOut.Key) = ("", "Cancel");
        StartRoutine(DownloadFiles(addresses));
        Highlight.Move(openDLFileButton);
    }

    /// <summary>Aborts the download. Finished files stay.</summary>
    public void Close()
    {
        // Guards the pair of Take and Give: control is given back only if a Fetch has taken it.
        if (!IsOpen)
            return;
        download?.Stop();
        // With null here, the waiting loop in DownloadFiles sees nothing left to wait for.
        download = null;
        wallpaperRawTexture.Texture = null;
        Object.SetActive(false);
        Highlight.Deselect();
        // Taken from the setting instead of simply false, so a player in screenshot mode keeps the
        // interface hidden.
        Session.HidesInterface = GameSettings.ScreenshotMode.Value;
        InGameUIManager.Instance.UpdateScreenshotMode();
        PlayerControl.Instance?.Give(HeldBy.Reward);
    }

    private IEnumerator<Wait> DownloadFiles(IReadOnlyList<string> addresses)
    {
        var fault = DownloadFault.None;
        for (var i = 0; i < addresses.Count && fault == DownloadFault.None; i++)
        {
            // Cleared for each file, so after a fault it is empty and doesn't name the file
            // before.
            lastDownloadPath = "";
            // The second of three files reads "2 / 3 - " before the waiting text; a single file
            // gets no counter.
            downloadingLabelLoc.Text = (addresses.Count > 1 ? $"{i + 1} / {addresses.Count} - " : "") + Utils.GetLoc("PleaseWait");
            downloadProgressBar.Value = 0;
            downloadProgressBar.Object.SetActive(true);
            Texture? picture = null;
            // The callback fills this round's own variable, which stays null for music.
            download = Begin(addresses[i], made => picture = made);
            // The pattern is false for null too, so an address that Begin turned down skips the
            // wait.
            while (download is { IsDone: false })
            {
                downloadProgressBar.Value = download.Progress;
                yield return Wait.NextFrame;
            }
            // A null download counts as refused, which ends the loop at its next test.
            fault = download?.Fault ?? DownloadFault.Refused;
            // Jumps to the loop's condition: a fault ends the run there, and without one the next
            // file follows.
            if (download is not { IsSaved: true })
                continue;
            lastDownloadPath = download.Path;
            // Several files share one line, so only their folder is shown; a single file shows its
            // full path.
            place.Text = addresses.Count > 1 ? System.IO.Path.GetDirectoryName(lastDownloadPath)! : lastDownloadPath;
            // Null for music, which also removes the picture of the file before.
            wallpaperRawTexture.Texture = picture;
            Log.Info("File successfully downloaded and saved to " + lastDownloadPath);
        }
        downloadProgressBar.Object.SetActive(false);
        // The fault's name is part of the text key: Refused gives "Download_Refused".
        downloadingLabelLoc.Text = Utils.GetLoc(fault == DownloadFault.None ? "BonusRoom_Status_Completed" : "Download_" + fault);
        if (fault != DownloadFault.None)
            place.Text = Utils.GetLoc("PleaseTryAgain");
        wayOut.Key = "Back";
    }

    /// <summary>Null if the address contains no valid file name.</summary>
    /// <param name="seen">Called with the picture, if it is one.</param>
    private Download? Begin(string address, Action<Texture> seen)
    {
        // Takes what follows the last slash and then decodes it: "music/My%20Song.ogg" gives "My
        // Song.ogg". Without a slash, LastIndexOf returns -1 and the whole address is the name.
        var name = Uri.UnescapeDataString(address[(address.LastIndexOf('/') + 1)..]);
        var isPicture = name.EndsWith(".jpg", StringComparison.Ordinal);
        // The && binds first: an address is turned down if it yields no path, or if its name has
        // neither ending. The comparison is exact, so "A.JPG" is turned down as well.
        if (DataFolder.PathOf(name) is not { } path || !isPicture && !name.EndsWith(".ogg", StringComparison.Ordinal))
        {
            Log.Warn("Nobody can have " + address);
            return null;
        }
        // The ending alone selects the expected first bytes, the size limit and whether Check
        // decodes a picture.
        return new Download(address, path)
        {
            Start = isPicture ? [0xFF, 0xD8, 0xFF] : [.. "OggS"u8],
            Largest = isPicture ? LargestPicture : LargestMusic,
            Check = file =>
            {
                if (!isPicture)
                    return;
                // Read into memory, because decoding a picture closes the stream.
                var content = new byte[file.Length];
                // Throws if the stream ends early, so a half-filled array can't reach the decoder.
                file.ReadExactly(content);
                seen(Texture.Load(new MemoryStream(content), name, TextureWrap.Clamp));
            },
        }.Begin(World.Background);
    }
}

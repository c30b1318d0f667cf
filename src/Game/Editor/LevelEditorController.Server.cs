namespace Velorn.Game.Editor;

/// <summary>
/// Sends the saved level to the level server, or fetches it. One transfer at a time, in the background. Players without a
/// server exchange the file themselves: its folder opens.
/// </summary>
public sealed partial class LevelEditorController
{
    /// <summary>Of a server's own words, what is shown.</summary>
    private const int LongestAnswer = 160;

    private bool isTransferring;
    private bool wasAskedForName;

    public void UploadToFTP(string fileNameToUpload)
    {
        if (isTransferring || AskForName())
            return;
        var server = LevelServer.FromSettings();
        VelornSave.FinishWritingLevel();
        // The level must be saved first: the file is missing, or it belongs to an earlier session.
        if (!HasFile || !hasOwnFile && objectsPlaced.Count > 0)
        {
            page.Guide.Say(Utils.GetLoc(objectsPlaced.Count == 0 && HasLastSave ? "Editor_OpensLast" : "Editor_SaveFirst"));
            return;
        }
        if (server == null)
        {
            PassOnByHand();
            return;
        }
        var name = levelName;
        var path = VelornSave.GetLevelEditorFilePath(fileNameToUpload)!;
        Transfer(Utils.GetLoc("Editor_Sending"), () =>
        {
            server.Upload(fileNameToUpload, File.ReadAllBytes(path));
            return true;
        }, _ =>
        {
            Log.Info($"Upload of {fileNameToUpload} successful!");
            page.Guide.Say(hasUnsavedWork ? Utils.GetLoc("Editor_SentAsSaved") : Utils.GetLoc("Editor_Sent", name), 9);
        }, "Editor_NotSent");
    }

    public void DownloadLevelFromServer(string levelToDownloadFileName)
    {
        if (isTransferring)
            return;
        if (LevelServer.FromSettings() is not { } server)
        {
            World.Browser.ShowDataFolder();
            page.Guide.Say(Utils.GetLoc("Editor_PutFile", DataFolder.Path) + ServerAdvice, 30);
            return;
        }
        var (name, version) = (levelName, levelVersion);
        Transfer(Utils.GetLoc("Editor_Fetching"), () =>
        {
            var level = server.Fetch(levelToDownloadFileName);
            return LevelDocument.Holds(level, name, version) ? level : throw new InvalidDataException("What came is no level of this name");
        }, level =>
        {
            VelornSave.FinishWritingLevel();
            LevelFiles.Replace(levelToDownloadFileName, level);
            // The open level is not the one in the file any more.
            hasOwnFile = false;
            Log.Info($"Successfully downloaded and wrote level: {levelToDownloadFileName}.lvl !");
            page.Guide.Say(Utils.GetLoc("Editor_Fetched"));
        }, "Editor_NotFetched");
    }

    private static string ServerAdvice => "\n" + Utils.GetLoc("Editor_NoServer", LevelServer.SettingsFile);

    /// <summary>Levels of one name replace each other, so the player is asked once for a name of his own.</summary>
    private bool AskForName()
    {
        if (wasAskedForName || !levelName.StartsWith(FirstName, StringComparison.Ordinal) || objectsPlaced.Count == 0)
            return false;
        wasAskedForName = true;
        page.AskForName();
        page.Guide.Say(Utils.GetLoc("Editor_OwnName"), 20);
        return true;
    }

    private void PassOnByHand()
    {
        World.Browser.ShowDataFolder();
        var advice = Utils.GetLoc("Editor_GiveFile", LevelStem + SaveFiles.LevelExtension, DataFolder.Path) + ServerAdvice;
        page.Guide.Say(HasUnsavedWork ? $"{Utils.GetLoc("Editor_SentAsSaved")}\n{advice}" : advice, 30);
    }

    private void Transfer<T>(string news, Func<T> work, Action<T> done, string failure)
    {
        isTransferring = true;
        page.Guide.Say(news, seconds: 60);
        World.Background.Run(this, work, result =>
        {
            isTransferring = false;
            try
            {
                done(result);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Fail(error);
            }
        }, Fail);

        void Fail(Exception error)
        {
            isTransferring = false;
            var answer = OutsideText.Clean(error.Message, LongestAnswer);
            Log.Warn($"{failure}: {answer}");
            page.Guide.Say($"{Utils.GetLoc(failure)} {answer}");
        }
    }
}

namespace Velorn.Game.Editor;

/// <summary>Sends the saved level to the level server, or fetches it. One transfer at a time, in the background.</summary>
public sealed partial class LevelEditorController
{
    private bool isTransferring;

    public void UploadToFTP(string fileNameToUpload)
    {
        if (FindServer() is not { } server)
            return;
        VelornSave.FinishWritingLevel();
        // The level must be saved first: the file is missing, or it belongs to an earlier session.
        if (!HasFile || wouldReplaceEarlierWork && objectsPlaced.Count > 0)
        {
            page.Guide.Say(Utils.GetLoc("Editor_SaveFirst"));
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
            page.Guide.Say(hasUnsavedWork ? Utils.GetLoc("Editor_SentAsSaved") : string.Format(Utils.GetLoc("Editor_Sent"), name), 9);
        }, "Editor_NotSent");
    }

    public void DownloadLevelFromServer(string levelToDownloadFileName)
    {
        if (FindServer() is not { } server)
            return;
        var (name, version) = (levelName, levelVersion);
        Transfer(Utils.GetLoc("Editor_Fetching"), () =>
        {
            var level = server.Fetch(levelToDownloadFileName);
            return LevelDocument.Holds(level, name, version) ? level : throw new InvalidDataException("What came is no level of this name");
        }, level =>
        {
            VelornSave.FinishWritingLevel();
            KeepEarlierWork(levelToDownloadFileName);
            AtomicFile.Write(VelornSave.GetLevelEditorFilePath(levelToDownloadFileName)!, level);
            // The open level is not the one in the file any more.
            wouldReplaceEarlierWork = true;
            Log.Info($"Successfully downloaded and wrote level: {levelToDownloadFileName}.lvl !");
            page.Guide.Say(Utils.GetLoc("Editor_Fetched"));
        }, "Editor_NotFetched");
    }

    private LevelServer? FindServer()
    {
        if (isTransferring)
            return null;
        var server = LevelServer.FromSettings();
        if (server == null)
        {
            Log.Warn("No level server is set");
            page.Guide.Say(string.Format(Utils.GetLoc("Editor_NoServer"), LevelServer.SettingsPath));
        }
        return server;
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
            Log.Warn($"{failure}: {error.Message}");
            page.Guide.Say($"{Utils.GetLoc(failure)} {error.Message}");
        }
    }
}

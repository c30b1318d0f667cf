namespace Velorn.Game.Editor;

/// <summary>Sends the saved level to the level server, or fetches the one that lies there. One at a time, beside the game.</summary>
public sealed partial class LevelEditorController
{
    private bool isTransferring;

    public void UploadToFTP(string fileNameToUpload)
    {
        if (FindServer() is not { } server)
            return;
        VelornSave.FinishWritingLevel();
        if (!HasFile)
        {
            page.Guide.Say(@"Save the level first:  /Keyboard_F5\");
            return;
        }
        var path = VelornSave.GetLevelEditorFilePath(fileNameToUpload)!;
        Transfer("Sending the level …", () =>
        {
            server.Upload(fileNameToUpload, File.ReadAllBytes(path));
            return true;
        }, _ =>
        {
            Log.Info($"Upload of {fileNameToUpload} successful!");
            page.Guide.Say(hasUnsavedWork ? "Sent as last saved: what you changed since is not in it." : "The level has been sent.");
        }, "The level could not be sent.");
    }

    public void DownloadLevelFromServer(string levelToDownloadFileName)
    {
        if (FindServer() is not { } server)
            return;
        var (name, version) = (levelName, levelVersion);
        Transfer("Fetching the level …", () =>
        {
            var level = server.Fetch(levelToDownloadFileName);
            return LevelDocument.Holds(level, name, version) ? level : throw new InvalidDataException("What came is no level of this name");
        }, level =>
        {
            VelornSave.FinishWritingLevel();
            KeepEarlierWork();
            AtomicFile.Write(VelornSave.GetLevelEditorFilePath(levelToDownloadFileName)!, level);
            Log.Info($"Successfully downloaded and wrote level: {levelToDownloadFileName}.lvl !");
            page.Guide.Say(@"The level is here.  /Keyboard_F9\ opens it.");
        }, "No level could be fetched.");
    }

    private LevelServer? FindServer()
    {
        if (isTransferring)
            return null;
        var server = LevelServer.FromSettings();
        if (server == null)
        {
            Log.Warn("No level server is set");
            page.Guide.Say("To exchange levels, fill in your server in " + LevelServer.SettingsPath);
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
            Log.Warn($"{failure} {error.Message}");
            page.Guide.Say($"{failure} {error.Message}");
        }
    }
}

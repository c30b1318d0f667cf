namespace Velorn.Engine.Files;

/// <summary>Locks a folder for one running program. The system releases the lock when the program ends in any way.</summary>
public sealed class FolderHold : IDisposable
{
    private const string Name = "InUse";

    /// <summary>Seconds between two attempts.</summary>
    private const float Pause = 0.05f;

    private readonly FileStream? file;

    private FolderHold(FileStream? file) => this.file = file;

    /// <summary>Read-only folders can't be locked, and need no protection.</summary>
    /// <param name="patience">So many seconds it waits for another program that may just be ending.</param>
    /// <returns>Null when somebody else has it: another program, or another user of this computer, whose lock can't even be opened.</returns>
    public static FolderHold? Take(string folder, out bool isOfOtherUser, float patience = 0)
    {
        var left = patience;
        while (true)
        {
            var hold = TryTake(folder, out isOfOtherUser);
            if (hold != null || isOfOtherUser || left <= 0)
                return hold;
            Thread.Sleep(TimeSpan.FromSeconds(Pause));
            left -= Pause;
        }
    }

    public void Dispose() => file?.Dispose();

    private static FolderHold? TryTake(string folder, out bool isOfOtherUser)
    {
        isOfOtherUser = false;
        var path = Path.Combine(folder, Name);
        try
        {
            return new FolderHold(new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            isOfOtherUser = error is UnauthorizedAccessException && File.Exists(path);
            if (isOfOtherUser || IsHeldElsewhere(error))
                return null;
            Log.Warn($"The data folder cannot be kept from other copies of the game: {error.Message}");
            return new FolderHold(null);
        }
    }

    private static bool IsHeldElsewhere(Exception error)
    {
        const int sharingViolation = unchecked((int)0x80070020);
        const int wouldBlock = 11, wouldBlockOnMac = 35;
        return error.HResult == (OperatingSystem.IsWindows() ? sharingViolation : OperatingSystem.IsMacOS() ? wouldBlockOnMac : wouldBlock);
    }
}

namespace Velorn.Engine.Files;

/// <summary>Locks a folder for one running program. The system releases the lock when the program ends in any way.</summary>
public sealed class FolderHold : IDisposable
{
    private const string Name = "InUse";

    private readonly FileStream? file;

    private FolderHold(FileStream? file) => this.file = file;

    /// <summary>Read-only folders can't be locked, and need no protection.</summary>
    /// <returns>Null when somebody else has it: another program, or another user of this computer, whose lock can't even be opened.</returns>
    public static FolderHold? Take(string folder, out bool isOfOtherUser)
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

    public void Dispose() => file?.Dispose();

    private static bool IsHeldElsewhere(Exception error)
    {
        const int sharingViolation = unchecked((int)0x80070020);
        const int wouldBlock = 11, wouldBlockOnMac = 35;
        return error.HResult == (OperatingSystem.IsWindows() ? sharingViolation : OperatingSystem.IsMacOS() ? wouldBlockOnMac : wouldBlock);
    }
}

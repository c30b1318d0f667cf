namespace Velorn.Game.Levels;

/// <summary>What the player has played last, for the page with the best results.</summary>
internal sealed class LastPlayed
{
    private string? board;

    /// <summary>After a start of the program it is the saved chapter.</summary>
    public static string? Board
    {
        get => Profile.Current.Get<LastPlayed>().board ?? (GameProgress.Level.Value is > 0 and var chapter ? $"chapter{Math.Min(5, chapter)}" : null);
        set => Profile.Current.Get<LastPlayed>().board = value;
    }
}

namespace Velorn.Game.Player;

/// <summary>
/// The bonus and event levels. The story waits where the player left it: they write none of its keys, and know
/// only in memory where he comes back in them.
/// </summary>
public sealed partial class Controls
{
    /// <summary>The one played last, or 0 since the story went on, and its last checkpoint.</summary>
    private static (int Level, string Checkpoint) besideStory = (0, "");

    internal bool IsInStory => currentLevel <= MenuController.treeEndingChapterNumber && !IsLeveEditor();

    /// <summary>Where the player comes back in this level: empty or "Start" for its beginning.</summary>
    private string SavedCheckpoint
    {
        get => IsInStory ? VelornSave.GetString("Last_Checkpoint", "", true) : besideStory.Checkpoint;
        set
        {
            if (IsInStory)
                VelornSave.SaveKey("Last_Checkpoint", value, true);
            else
                besideStory.Checkpoint = value;
        }
    }

    private void TakeLevelNumber()
    {
        currentLevel = World.Scenes.Active.Index - 1;
        if (IsInStory)
            VelornSave.SaveKey("Current_Level", currentLevel, true);
        var beside = IsInStory ? 0 : currentLevel;
        if (beside == besideStory.Level)
            return;
        besideStory = (beside, "");
        // The chapter's time is in the save; the other level has its own.
        timeElapsedDuringCurrentLevelOnly = 0;
    }
}

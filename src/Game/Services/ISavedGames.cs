namespace Velorn.Game.Services;

/// <summary>Save slots that the player's account keeps elsewhere. Every request is answered in a later frame.</summary>
public interface ISavedGames
{
    /// <summary>Opens a slot by its file name; the slot in the answer is null when that failed.</summary>
    void Open(string fileName, Action<SavedGameSlot?> answer);

    /// <summary>Writes into a slot that has been opened.</summary>
    void Commit(SavedGameSlot slot, byte[] data, string description, TimeSpan playTime, Action<bool> answer);
}

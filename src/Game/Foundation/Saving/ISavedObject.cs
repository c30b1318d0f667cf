namespace Velorn.Game.Foundation;

/// <summary>Saves and restores its own state for quick saves, which this edition does not offer.</summary>
public interface ISavedObject
{
    void QuickSaveNow(string _id);

    void QuickLoadNow(string _id);
}

namespace Velorn.Game.Foundation;

/// <summary>Something whose state a quick save would hold. Quick saves are switched off in this edition.</summary>
public interface ISavedObject
{
    void QuickSaveNow(string _id);

    void QuickLoadNow(string _id);
}

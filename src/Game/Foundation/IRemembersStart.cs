namespace Velorn.Game.Foundation;

/// <summary>Stores its initial state when the level starts, before a checkpoint changes it.</summary>
public interface IRemembersStart
{
    void FirstInitAfterLevelLoad();
}

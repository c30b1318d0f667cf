namespace Velorn.Game.Devices;

/// <summary>Something that a checkpoint may find changed, and that remembers how it stood when the level started.</summary>
public interface IRemembersStart
{
    void FirstInitAfterLevelLoad();
}

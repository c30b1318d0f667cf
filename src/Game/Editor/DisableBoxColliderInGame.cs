namespace Velorn.Game.Editor;

/// <summary>
/// A thing has one plain box while the level is edited, so that it can be pointed at and keeps its room free, and its
/// true shape while it is played.
/// </summary>
public sealed class DisableBoxColliderInGame : Component
{
    public Collider[] collidersToDisable = [];
    public Collider[] collidersToEnable = [];

    public void Swap(bool goingInGame)
    {
        foreach (var collider in collidersToDisable)
            collider.Enabled = !goingInGame;
        foreach (var collider in collidersToEnable)
            collider.Enabled = goingInGame;
    }
}

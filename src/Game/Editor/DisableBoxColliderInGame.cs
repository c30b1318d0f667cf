namespace Velorn.Game.Editor;

/// <summary>
/// Simple box colliders for selecting and placing a thing in the editor. They are replaced by the real colliders during
/// play.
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

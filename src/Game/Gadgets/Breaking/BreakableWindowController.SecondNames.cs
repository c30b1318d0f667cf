namespace Velorn.Game.Gadgets;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class BreakableWindowController
{
    /// <summary>Replaces the pane by the shards, which stay until something pushes them.</summary>
    public void IsHit(Vector3 _point, Vector3 _force)
    {
        ShowPane(false);
        foreach (var shard in Shards)
        {
            shard.Object.SetParent(null);
            Uncover(shard);
        }
    }

    /// <summary>Removes loose shards from platforms.</summary>
    public void ClearRectors()
    {
        foreach (var shard in Shards)
            shard.movingPlatformProxy?.SetNewMovingPlatform(null, false);
    }

    /// <summary>Called when the window is built.</summary>
    public void SetOriginalPositions(Vector3[] newOriginalPos) => originalPositions = newOriginalPos;

    public void SetOriginalScales(Vector3[] newOriginalScales) => originalScales = newOriginalScales;
}

namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class ReactToMovingPlatforms
{
    public MovingPlatformController? GetActiveMovingPlatform() => activeMovingPlatform;

    /// <summary>It touches the platform directly.</summary>
    public bool IsDirectContact() => directContact;

    /// <summary>Called when it is picked up.</summary>
    public void OnPickup() => RemoveFromCurrentPlatform();

    public void ClearAllChildReactors() => Clear(childReactors, areParents: false);
}

namespace Velorn.Game.Gadgets;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class SubwayKinematicController
{
    /// <summary>The target of <see cref="TeleportPlayerAfterTrap"/>.</summary>
    public SceneObject? playerEndPosTrap;

    /// <summary>Called by a cinematic's clip.</summary>
    public void TeleportPlayerAfterTrap()
    {
        if (playerEndPosTrap.Exists())
            PlayerPlace.Instance?.MoveTo(playerEndPosTrap);
    }
}

namespace Velorn.Game.Player;

/// <summary>What happens when the player enters, stays in or leaves a trigger volume.</summary>
public sealed partial class Controls
{
    internal SceneObject? triggerToActivate;
    internal TriggerScript? triggerToActivateScript;
    internal PorteScript? activeDoorScript;
    internal int numberOfGrassTilesWithCarpetFlipped;
    internal bool logAppearCalled;
}

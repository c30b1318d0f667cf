namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class ActivableController
{
    public void LockInteraction() => canInteract = false;
    public void UnlockInteraction() => canInteract = true;
}

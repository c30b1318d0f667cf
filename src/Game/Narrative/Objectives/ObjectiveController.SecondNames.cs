namespace Velorn.Game.Narrative;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class ObjectiveController
{
    /// <summary>Lets it be shown again.</summary>
    public void SetAsNotAccomplished() => hasBeenAccomplished = alreadyShown = false;
}

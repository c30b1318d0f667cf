namespace Velorn.Game.Gadgets;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class GeneratorGroupController
{
    public void SetupFromSave(bool _newEventsCalledState, bool _isFirstToExplode) =>
        (eventsCalled, isFirstToExplode) = (_newEventsCalledState, _isFirstToExplode);
}

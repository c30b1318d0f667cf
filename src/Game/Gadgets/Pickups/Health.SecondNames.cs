namespace Velorn.Game.Gadgets;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class Health
{
    public void SetupFromSave(bool _currentState, float _timerBeforeRespawn)
    {
        if (_currentState && _timerBeforeRespawn == NotCounting && !currentState)
            Activate();
        else if (!_currentState && currentState)
            Deactivate();
        timerBeforeRespawn = _timerBeforeRespawn;
    }
}

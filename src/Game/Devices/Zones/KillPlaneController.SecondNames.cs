namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class KillPlaneController
{
    public void TurnOnIfObjectEnabled()
    {
        if (Object.Parent?.ActiveInHierarchy != false)
            RequestActivation();
    }

    public void TurnOffIfObjectEnabled()
    {
        if (Object.ActiveInHierarchy && currentState)
            Activate();
    }

    public void AllowActivation() => activationAllowed = true;
    public void DissallowActivation() => activationAllowed = false;
}

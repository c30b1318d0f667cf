namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class LightLaserController
{
    public void RequestOn()
    {
        if (!activated)
            Activate();
    }

    public void RequestOff()
    {
        if (activated)
            Deactivate();
    }
}

namespace Velorn.Game.Devices;

/// <summary>A door.</summary>
public sealed class PorteScript : Component
{
    public bool open;

    public void Open() => open = true;

    public void Close() => open = false;

    public void Activate()
    {
        if (open)
            Deactivate();
        else
            Open();
    }

    public void Deactivate() => Close();

    public void FirstInitAfterLevelLoad() { }
}

namespace Velorn.Game.Devices;

/// <summary>A pressure plate. Its records are sent at once, those without a target are skipped.</summary>
public sealed class BlocSwitchScript : Component
{
    /// <summary>Something lies on it.</summary>
    public bool activated;

    public Messenger[] onDrop = [];
    public Messenger[] onDropElements = [];
    public Messenger[] onRemove = [];
    public Messenger[] onRemoveElements = [];
}

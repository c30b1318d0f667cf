namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class COMPONENT_Messenger
{
    /// <summary>A label for the designer.</summary>
    public string _name = "Notify";
}

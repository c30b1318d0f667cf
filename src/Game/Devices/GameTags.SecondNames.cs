namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public static partial class GameTags
{
    public static bool IsKnown(string tag) => promised.ContainsKey(tag);
}

namespace Velorn.Game.Foundation;

/// <summary>A unique name for an object, given in the scene.</summary>
public sealed class UniqueId : Component
{
    public static readonly Dictionary<string, UniqueId> allGuids = [];

    public string uniqueId = "";
}

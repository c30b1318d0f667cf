namespace Velorn.Game.Foundation;

/// <summary>A name that no other object in the game has, given in the scene.</summary>
public sealed class UniqueId : Component
{
    public static readonly Dictionary<string, UniqueId> allGuids = [];

    public string uniqueId = "";
}

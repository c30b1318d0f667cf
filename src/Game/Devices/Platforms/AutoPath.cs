namespace Velorn.Game.Devices;

/// <summary>
/// A floor tile that extends itself. When the player reaches a side's trigger, a copy of the tile is added there.
/// Triggers between adjacent tiles are removed.
/// </summary>
public sealed class AutoPath : Component
{
    private const float Gap = 0.1f, Reach = 5;

    private static readonly (string Side, string Opposite, Vector3 Way)[] sides =
    [
        ("Right", "Left", Vector3.UnitZ), ("Left", "Right", -Vector3.UnitZ),
        ("Front", "Back", -Vector3.UnitX), ("Back", "Front", Vector3.UnitX),
    ];

    /// <summary>The layer of the tiles.</summary>
    public int layer = GameLayers.Ground;

    protected override void OnEnable() => CheckAdjacentGrounds();

    /// <param name="side">The name of the trigger that the player entered.</param>
    public void CreateNewGround(string side)
    {
        var way = Array.Find(sides, known => known.Side == side).Way;
        if (way == default || Get<BoxCollider>() is not { } box)
            return;
        var tile = Object.Copy(Object.Parent);
        tile.SetActive(false);
        tile.Name = Object.Name;
        var path = tile.Get<AutoPath>()!;
        path.EnableAllColliders();
        tile.Position = Object.Position + way * (Vector3.Dot(Vector3.Abs(way), box.Size) + Gap);
        tile.SetActive(true);
    }

    /// <summary>Removes the triggers between this tile and its neighbours.</summary>
    public void CheckAdjacentGrounds()
    {
        foreach (var (side, opposite, way) in sides)
        {
            if (!World.Physics.RayCast(Object.Position, way, Reach, out var hit, layer, hitTriggers: false))
                continue;
            DisableCollider(side);
            if ((hit.Object.Get<AutoPath>() ?? hit.Object.Parent?.Get<AutoPath>()) is { } other && other != this)
                other.DisableCollider(opposite);
        }
    }

    public void DisableCollider(string colliderToDisable) => Object.FindChild(colliderToDisable)?.SetActive(false);

    public void EnableAllColliders()
    {
        foreach (var (side, _, _) in sides)
            Object.FindChild(side)?.SetActive(true);
    }
}

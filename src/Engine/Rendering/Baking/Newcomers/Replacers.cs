namespace Velorn.Engine.Rendering.Baking;

/// <summary>Rooms that take the place of others: see <see cref="MeshRenderer.Replaces"/>.</summary>
internal sealed class Replacers(BakedThings things)
{
    /// <summary>One object of each such room, which tells whether the room is shown.</summary>
    private readonly MeshRenderer[] rooms = [.. things.Renderers.Where(one => one.Replaces != null).DistinctBy(one => one.Replaces)];

    /// <summary>Whether something is hidden because another room stands there now.</summary>
    public bool HaveReplaced(MeshRenderer hidden)
    {
        foreach (var replacer in rooms)
        {
            if (replacer.Exists() && replacer.IsActiveAndEnabled && IsUnder(hidden, replacer.Replaces!))
                return true;
        }
        return false;
    }

    private static bool IsUnder(MeshRenderer thing, SceneObject[] wholes)
    {
        for (var at = thing.Object; at != null; at = at.Parent)
        {
            if (Array.IndexOf(wholes, at) >= 0)
                return true;
        }
        return false;
    }

    /// <summary>What will stand there with each room that isn't shown yet, by the room it replaces.</summary>
    public static Dictionary<SceneObject[], Obstacles> FindObstacles(LitScene scene, BakedThings things)
    {
        var found = new Dictionary<SceneObject[], Obstacles>();
        foreach (var room in things.Renderers.Index().Where(one => one.Item.Replaces != null && !one.Item.IsActiveAndEnabled).GroupBy(one => one.Item.Replaces!))
        {
            var own = room.Where(one => one.Item.CastsShadows).Select(one =>
                new StandingThing(one.Item, one.Item.Mesh!, one.Item.Object.WorldMatrix, scene.LastOf(one.Item), one.Index));
            found[room.Key] = new Obstacles([.. scene.Obstacles.Things.Where(thing => !IsUnder(thing.Renderer, room.Key)), .. own], scene.Obstacles);
        }
        return found;
    }
}

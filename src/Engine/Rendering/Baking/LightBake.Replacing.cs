namespace Velorn.Engine.Rendering.Baking;

/// <summary>Rooms that are replaced by others in the same place: see <see cref="MeshRenderer.Replaces"/>.</summary>
internal sealed partial class LightBake
{
    /// <summary>One object of each such room, which tells whether the room is shown.</summary>
    private readonly List<MeshRenderer> replacers = [];

    private void RememberReplacers(BakedThings things)
    {
        replacers.Clear();
        replacers.AddRange(things.Renderers.Where(one => one.Replaces != null).DistinctBy(one => one.Replaces));
    }

    private bool IsReplaced(MeshRenderer hidden)
    {
        foreach (var replacer in replacers)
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

    /// <summary>The obstacles of each room that isn't shown yet, by the room it replaces.</summary>
    private Dictionary<SceneObject[], Obstacles> FindReplacements(BakedThings things)
    {
        var found = new Dictionary<SceneObject[], Obstacles>();
        foreach (var room in things.Renderers.Index().Where(one => one.Item.Replaces != null && !one.Item.IsActiveAndEnabled).GroupBy(one => one.Item.Replaces!))
        {
            var own = room.Where(one => one.Item.CastsShadows).Select(one =>
                new StandingThing(one.Item, one.Item.Mesh!, one.Item.Object.WorldMatrix, byRenderer.GetValueOrDefault(one.Item), one.Index));
            found[room.Key] = new Obstacles([.. obstacles.Things.Where(thing => !IsUnder(thing.Renderer, room.Key)), .. own], obstacles);
        }
        return found;
    }
}

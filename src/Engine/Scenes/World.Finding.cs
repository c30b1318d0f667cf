namespace Velorn.Engine.Scenes;

public sealed partial class World
{
    /// <summary>What stands at the top of the present scene, without what outlives it.</summary>
    public IEnumerable<SceneObject> SceneRoots => Roots.Where(root => !root.IsKept);

    /// <summary>
    /// An active object by name ("Checkpoints") or by path from the top ("Character/PlayerContainer/Player").
    /// </summary>
    public SceneObject? Find(string path) => path.Contains('/')
        ? SceneObject.FindByPath(Roots, path, includeInactive: false)
        : Find(Roots, candidate => candidate.Name == path, includeInactive: false);

    /// <summary>The same by name, inactive objects included.</summary>
    public SceneObject? FindAny(string name) =>
        Find(Roots, candidate => candidate.Name == name, includeInactive: true);

    /// <summary>The first component of that type, root by root, depth first.</summary>
    public T? First<T>(bool includeInactive = false) where T : class
    {
        foreach (var root in Roots)
        {
            if (root.GetInChildren<T>(includeInactive) is { } found)
                return found;
        }
        return null;
    }

    public List<T> All<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var root in Roots)
            root.Collect(found, includeInactive);
        return found;
    }

    private static SceneObject? Find(
        IReadOnlyList<SceneObject> level, Predicate<SceneObject> isWanted, bool includeInactive)
    {
        foreach (var candidate in level)
        {
            if (!includeInactive && !candidate.ActiveInHierarchy)
                continue;
            if (isWanted(candidate))
                return candidate;
            if (Find(candidate.Children, isWanted, includeInactive) is { } below)
                return below;
        }
        return null;
    }
}

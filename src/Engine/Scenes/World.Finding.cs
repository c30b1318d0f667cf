namespace Velorn.Engine.Scenes;

public sealed partial class World
{
    /// <summary>
    /// An active object by name ("Checkpoints") or by path from the top ("Character/PlayerContainer/Player").
    /// </summary>
    public SceneObject? Find(string path)
    {
        var slash = path.IndexOf('/');
        if (slash < 0)
            return FindActive(Roots, candidate => candidate.Name == path);
        foreach (var root in Roots)
        {
            if (root.ActiveInHierarchy && path.AsSpan(0, slash).SequenceEqual(root.Name)
                && root.FindChild(path[(slash + 1)..]) is { ActiveInHierarchy: true } found)
                return found;
        }
        return null;
    }

    /// <summary>The same by name, inactive objects included.</summary>
    public SceneObject? FindAny(string name) => FindAny(Roots, name);

    public SceneObject? FindTagged(string tag) => FindActive(Roots, candidate => candidate.Tag == tag);

    /// <summary>All active objects with that tag, root by root, depth first.</summary>
    public List<SceneObject> FindAllTagged(string tag)
    {
        var found = new List<SceneObject>();
        void Search(IReadOnlyList<SceneObject> level)
        {
            foreach (var candidate in level)
            {
                if (!candidate.ActiveInHierarchy)
                    continue;
                if (candidate.Tag == tag)
                    found.Add(candidate);
                Search(candidate.Children);
            }
        }
        Search(Roots);
        return found;
    }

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

    private static SceneObject? FindActive(IReadOnlyList<SceneObject> level, Predicate<SceneObject> isWanted)
    {
        foreach (var candidate in level)
        {
            if (!candidate.ActiveInHierarchy)
                continue;
            if (isWanted(candidate))
                return candidate;
            if (FindActive(candidate.Children, isWanted) is { } below)
                return below;
        }
        return null;
    }

    private static SceneObject? FindAny(IReadOnlyList<SceneObject> level, string name)
    {
        foreach (var candidate in level)
        {
            if (candidate.Name == name)
                return candidate;
            if (FindAny(candidate.Children, name) is { } below)
                return below;
        }
        return null;
    }
}

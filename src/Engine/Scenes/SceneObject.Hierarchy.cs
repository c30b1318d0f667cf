namespace Velorn.Engine.Scenes;

public sealed partial class SceneObject
{
    private readonly List<SceneObject> children = [];
    private SceneObject? parent;

    public IReadOnlyList<SceneObject> Children => children;

    public SceneObject? Parent => parent;

    public SceneObject Root => parent?.Root ?? this;

    /// <summary>The place among its parent's children, or among the roots.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
        }
    }

    private List<SceneObject> Siblings => parent?.children ?? World.Roots;

    /// <summary>Moves the object below another one (null for none), by default without changing its place in the world.</summary>
    public void SetParent(SceneObject? newParent, bool keepWorldPose = true)
    {
        // Objects that are being destroyed keep their parent; otherwise they would stay in the scene for ever.
        if (newParent == parent || isEnding)
            return;
        if (newParent != null && newParent.IsWithin(this))
            throw new ArgumentException($"{newParent.Path} lies below {Path}");
        var (position, rotation, scale) = (Position, Rotation, WorldScale);
        if (parent == null)
            World.Roots.Remove(this);
        else
            Leave();
        if (newParent == null)
            World.Roots.Add(this);
        else
            Join(newParent);
        if (keepWorldPose)
        {
            localScale = Divide(scale, parent?.WorldScale ?? Vector3.One);
            PoseChanged();
            Position = position;
            Rotation = rotation;
        }
        else
        {
            PoseChanged();
        }
        RefreshActivity();
    }

    public bool IsWithin(SceneObject other)
    {
        for (var at = this; at != null; at = at.parent)
        {
            if (at == other)
                return true;
        }
        return false;
    }

    /// <summary>A child by its relative path ("Camera/Panel"), inactive ones included.</summary>
    public SceneObject? FindChild(string path) => FindByPath(children, path, includeInactive: true);

    internal static SceneObject? FindByPath(List<SceneObject> level, ReadOnlySpan<char> path, bool includeInactive)
    {
        var end = path.IndexOf('/');
        var name = end < 0 ? path : path[..end];
        foreach (var candidate in level)
        {
            if (!name.SequenceEqual(candidate.Name) || !(includeInactive || candidate.ActiveInHierarchy))
                continue;
            var found = end < 0 ? candidate : FindByPath(candidate.children, path[(end + 1)..], includeInactive);
            if (found != null)
                return found;
        }
        return null;
    }

    private static Vector3 Divide(Vector3 a, Vector3 b) =>
        new(b.X == 0 ? a.X : a.X / b.X, b.Y == 0 ? a.Y : a.Y / b.Y, b.Z == 0 ? a.Z : a.Z / b.Z);

    private void Join(SceneObject newParent)
    {
        parent = newParent;
        newParent.children.Add(this);
    }

    private void Leave()
    {
        parent!.children.Remove(this);
        parent = null;
    }
}

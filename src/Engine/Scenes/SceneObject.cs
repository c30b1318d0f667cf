using System.Buffers;

namespace Velorn.Engine.Scenes;

/// <summary>An object in a scene: a name, a pose, a parent, children, and components with its behaviour.</summary>
public sealed partial class SceneObject
{
    private bool active = true;
    private int layer;

    /// <summary>While a scene or template is being built, hooks are delayed: see <see cref="World.Build"/>.</summary>
    internal bool IsHeld;

    internal bool IsGone;

    /// <summary>Set while the destroy hooks run, which may destroy it again.</summary>
    private bool isEnding;

    /// <summary>Creates an object. Outside <see cref="World.Build"/> it is active at once.</summary>
    public SceneObject(string name, SceneObject? parent = null, bool active = true)
        : this(parent?.World ?? World.Current, name, parent, active) { }

    public SceneObject(World world, string name, SceneObject? parent = null, bool active = true)
    {
        World = world;
        Name = name;
        this.active = active;
        IsHeld = world.Hold(this);
        if (parent == null)
            world.Roots.Add(this);
        else
            Join(parent);
        ActiveInHierarchy = ShouldBeActive;
    }

    public World World { get; }

    public string Name { get; set; }

    public string Tag { get; set; } = "Untagged";

    /// <summary>See <see cref="Layers"/>.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            if (layer == value)
                return;
            layer = value;
            foreach (var component in components)
                (component as Collider)?.MeetAnew();
        }
    }

    /// <summary>The object's own switch.</summary>
    public bool Active => active;

    /// <summary>Whether the object and all above it are switched on.</summary>
    public bool ActiveInHierarchy { get; private set; }

    /// <summary>Kept when another scene is loaded. Counts for the whole tree, so it is asked of the root.</summary>
    public bool IsKept { get; private set; }

    public string Path => parent == null ? Name : $"{parent.Path}/{Name}";

    public override string ToString() => Path;

    /// <summary>Switches the object on or off; the hooks of its tree run before this returns.</summary>
    public void SetActive(bool value)
    {
        if (active == value || IsGone)
            return;
        active = value;
        RefreshActivity();
    }

    /// <summary>Moves the object to the top of the hierarchy and keeps it across scene loads.</summary>
    public void KeepAcrossLoads()
    {
        SetParent(null);
        IsKept = true;
    }

    /// <summary>Destroys the object and its children at the end of the frame. Until then it works normally.</summary>
    public void Destroy(float afterSeconds = 0) => World.Destruction.Add(this, afterSeconds);

    /// <summary>
    /// A copy with its children and their present state, named like the original with "(Clone)". Without a parent
    /// it stands where the original stands; below one it has the original's local pose.
    /// </summary>
    public SceneObject Copy(SceneObject? newParent = null) => Copying.Copy(this, newParent, Name + "(Clone)");

    public void DestroyNow()
    {
        if (isEnding)
            return;
        isEnding = true;
        if (ActiveInHierarchy)
        {
            active = false;
            RefreshActivity();
        }
        End();
        if (parent != null)
            Leave();
        else
            World.Roots.Remove(this);
    }

    /// <summary>Updates the activity of the whole tree and calls the resulting hooks.</summary>
    internal void RefreshActivity()
    {
        if (ActiveInHierarchy == ShouldBeActive)
            return;
        SpreadActivity();
        RunActivityHooks(ActiveInHierarchy);
    }

    private bool ShouldBeActive => active && !IsHeld && !IsGone && (parent?.ActiveInHierarchy ?? true);

    private void SpreadActivity()
    {
        var value = ShouldBeActive;
        if (ActiveInHierarchy == value)
            return;
        ActiveInHierarchy = value;
        foreach (var child in children)
            child.SpreadActivity();
    }

    private void RunActivityHooks(bool activated)
    {
        foreach (var component in components)
        {
            // A hook may have changed the activity again.
            if (ActiveInHierarchy != activated)
                return;
            if (!activated)
                World.Routines.StopAll(component);
            Lifecycle.Refresh(component);
        }
        if (children.Count == 0)
            return;
        // A child that is moved away by a hook still gets all of its hooks.
        var count = children.Count;
        var present = ArrayPool<SceneObject>.Shared.Rent(count);
        children.CopyTo(present);
        for (var i = 0; i < count; i++)
        {
            if (present[i].ActiveInHierarchy == activated)
                present[i].RunActivityHooks(activated);
        }
        Array.Clear(present, 0, count);
        ArrayPool<SceneObject>.Shared.Return(present);
    }

    private void End()
    {
        isEnding = true;
        foreach (var child in children.ToArray())
        {
            // A hook may have moved it away.
            if (child.parent == this)
                child.End();
        }
        foreach (var component in components)
            Lifecycle.End(component);
        IsGone = true;
    }
}

namespace Velorn.Engine.Scenes;

public sealed partial class SceneObject
{
    /// <summary>Replaced as a whole, so that hooks may add and remove components during an iteration.</summary>
    private Component[] components = [];

    /// <summary>A snapshot: later changes don't affect it.</summary>
    public IReadOnlyList<Component> Components => components;

    /// <summary>Adds a component; the setup runs before its create hook.</summary>
    public T Add<T>(Action<T>? setup = null) where T : Component, new()
    {
        var component = new T();
        Attach(component);
        setup?.Invoke(component);
        Lifecycle.Refresh(component);
        return component;
    }

    /// <summary>The first component of that type or interface, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    public IEnumerable<T> GetAll<T>() where T : class => components.OfType<T>();

    /// <summary>The first component of that type on this object or above it.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (var at = this; at != null; at = at.parent)
        {
            if (at.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>The first component of that type on this object or below it, depth first.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return null;
        if (Get<T>() is { } found)
            return found;
        foreach (var child in children)
        {
            if (child.GetInChildren<T>(includeInactive) is { } below)
                return below;
        }
        return null;
    }

    /// <summary>All components of that type on this object and below it, depth first.</summary>
    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, includeInactive);
        return found;
    }

    /// <summary>Calls the method of that name on every component that has it. Inactive objects get no messages.</summary>
    public void Send(string message) => Deliver(message, false, null);

    public void Send(string message, object? argument) => Deliver(message, true, argument);

    /// <summary>The same, with an error in the log when nothing there has such a method.</summary>
    public void SendRequired(string message)
    {
        if (!Deliver(message, false, null))
            Log.Error($"{Path} has no receiver for {message}");
    }

    public void SendRequired(string message, object? argument)
    {
        if (!Deliver(message, true, argument))
            Log.Error($"{Path} has no receiver for {message}");
    }

    /// <summary>The same for this object and each one above it.</summary>
    public void SendUpwards(string message)
    {
        for (var at = this; at != null; at = at.parent)
            at.Deliver(message, false, null);
    }

    public void SendUpwards(string message, object? argument)
    {
        for (var at = this; at != null; at = at.parent)
            at.Deliver(message, true, argument);
    }

    /// <summary>Whether any component has a method for the message.</summary>
    internal bool Receives(string message)
    {
        foreach (var component in components)
        {
            if (MethodTable.Of(component).Has(message))
                return true;
        }
        return false;
    }

    internal void Attach(Component component)
    {
        component.Object = this;
        components = [.. components, component];
    }

    internal void Detach(Component component)
    {
        Lifecycle.End(component);
        components = Array.FindAll(components, other => other != component);
    }

    internal void Collect<T>(List<T> found, bool includeInactive) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy)
            return;
        foreach (var component in components)
        {
            if (component is T match)
                found.Add(match);
        }
        foreach (var child in children)
            child.Collect(found, includeInactive);
    }

    /// <summary>Calls a hook of every component; exceptions are logged.</summary>
    internal void Tell<T>(T news, Action<Component, T> hook)
    {
        foreach (var component in components)
        {
            if (!component.Exists())
                continue;
            try
            {
                hook(component, news);
            }
            catch (Exception error)
            {
                Log.ErrorAt($"{component.Path} in {error.TargetSite?.Name}", error);
            }
        }
    }

    private bool Deliver(string message, bool withArgument, object? argument) =>
        ActiveInHierarchy && Call(message, withArgument, argument);

    /// <summary>A message that reaches inactive objects too. False when nothing has such a method.</summary>
    internal bool Call(string message, bool withArgument, object? argument)
    {
        var received = false;
        foreach (var component in components)
        {
            if (component.Exists())
                received |= withArgument ? component.Invoke(message, argument) : component.Invoke(message);
        }
        return received;
    }
}

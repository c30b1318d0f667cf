namespace Velorn.Engine.Scenes;

/// <summary>
/// Brings a component to the state that its object's activity and its own switch require. Hooks may change that
/// state, so it is checked again before each one.
/// </summary>
internal static class Lifecycle
{
    public static void Refresh(Component component)
    {
        if (component.IsGone || component.Object is not { } owner)
            return;
        if (owner.ActiveInHierarchy && !component.IsCreated)
        {
            component.IsCreated = true;
            Run(component, static one => one.OnCreate(), nameof(component.OnCreate));
        }
        if (component.IsCreated && component.IsActiveAndEnabled != component.IsRunning)
        {
            if (component.IsRunning)
                Disable(component);
            else
                Enable(component);
        }
    }

    public static void Start(Component component)
    {
        if (component.IsStarted || !component.IsRunning)
            return;
        component.IsStarted = true;
        Run(component, static one => one.OnStart(), nameof(component.OnStart));
    }

    /// <summary>Ends a component: calls the disable and destroy hooks and removes it everywhere.</summary>
    public static void End(Component component)
    {
        if (component.IsGone)
            return;
        if (component.IsRunning)
            Disable(component);
        if (component.IsCreated)
            Run(component, static one => one.OnDestroy(), nameof(component.OnDestroy));
        // Last, because the hooks may have added calls.
        component.World.Calls.Cancel(component, null);
        component.World.Routines.StopAll(component);
        component.IsGone = true;
    }

    private static void Enable(Component component)
    {
        component.IsRunning = true;
        component.World.Phases.Add(component);
        if (!component.IsStarted)
            component.World.AwaitStart(component);
        Run(component, static one => one.OnEnable(), nameof(component.OnEnable));
    }

    private static void Disable(Component component)
    {
        component.IsRunning = false;
        component.World.Phases.Remove(component);
        Run(component, static one => one.OnDisable(), nameof(component.OnDisable));
    }

    private static void Run(Component component, Action<Component> hook, string name)
    {
        try
        {
            hook(component);
        }
        catch (Exception error)
        {
            Log.ErrorAt($"{component.Path} in {name}", error);
        }
    }
}

using System.Runtime.CompilerServices;

namespace Velorn.Engine.Scenes;

/// <summary>
/// A piece of behaviour on a scene object. Hooks run in this order: create (once, when the object first is
/// active), enable, start (once, before the first frame); then fixed steps, frames and late frames; disable
/// and destroy. A disabled component only misses start, fixed steps, frames and late frames: calls, messages,
/// contacts, delayed calls and routines still reach it.
/// </summary>
public abstract class Component
{
    [NotCopied] private bool enabled = true;
    [NotCopied] internal bool IsCreated;
    [NotCopied] internal bool IsRunning;
    [NotCopied] internal bool IsAwaitingStart;
    [NotCopied] internal bool IsStarted;
    [NotCopied] internal bool IsGone;

    /// <summary>The component's index in the world's list of each phase.</summary>
    [NotCopied] internal readonly int[] PhaseSlots = new int[PhaseLists.PhaseCount];

    [field: NotCopied]
    public SceneObject Object { get; internal set; } = null!;

    public World World => Object.World;

    protected Clock Time => Object.World.Time;

    /// <summary>The component's own switch. See <see cref="IsActiveAndEnabled"/> for the effective state.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            Lifecycle.Refresh(this);
        }
    }

    public bool IsActiveAndEnabled => enabled && !IsGone && Object.ActiveInHierarchy;

    /// <summary>Object path and type, for logs.</summary>
    public string Path => Object == null ? GetType().Name : $"{Object.Path}:{GetType().Name}";

    protected internal virtual void OnCreate() { }
    protected internal virtual void OnEnable() { }
    protected internal virtual void OnStart() { }
    protected internal virtual void OnFixedStep() { }
    protected internal virtual void OnFrame() { }
    protected internal virtual void OnLateFrame() { }

    /// <summary>Draws over everything, once a frame: nothing of it stays for the next one.</summary>
    protected internal virtual void OnDraw(ImmediateDrawing draw) { }

    protected internal virtual void OnDisable() { }
    protected internal virtual void OnDestroy() { }

    /// <summary>
    /// A trigger on either side began to overlap a collider of the other side. Told to the components on both
    /// colliders' objects and on the objects of their bodies.
    /// </summary>
    protected internal virtual void OnTriggerEnter(Collider other) { }

    /// <summary>Every physics step after the one of <see cref="OnTriggerEnter"/>.</summary>
    protected internal virtual void OnTriggerStay(Collider other) { }

    /// <summary>They no longer overlap. A side that was switched off or destroyed reports no exit.</summary>
    protected internal virtual void OnTriggerExit(Collider other) { }

    /// <summary>A solid collider began to touch a body, or a moving thing the character capsule.</summary>
    protected internal virtual void OnContactEnter(Contact contact) { }

    protected internal virtual void OnContactExit(Contact contact) { }

    /// <summary>The character capsule of this object met something, told while its move runs.</summary>
    protected internal virtual void OnCapsuleContact(CapsuleContact contact) { }

    /// <summary>Where the engine's own animations and tweens take their step: after frames and routines.</summary>
    internal virtual void OnAnimate() { }

    /// <summary>The window gained or lost the focus.</summary>
    protected internal virtual void OnFocus(bool focused) { }

    /// <summary>The window was put away, or brought back.</summary>
    protected internal virtual void OnPause(bool paused) { }

    /// <summary>The program is about to end: the last chance to write something down.</summary>
    protected internal virtual void OnQuit() { }

    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>Calls a method of this component after some game seconds. Several calls may be pending.</summary>
    public void CallLater(string method, float seconds) => World.Calls.Add(this, method, seconds);

    public void CallRepeatedly(string method, float firstAfter, float interval) =>
        World.Calls.Add(this, method, firstAfter, MathF.Max(interval, 0.001f));

    public void CancelCalls(string method) => World.Calls.Cancel(this, method);

    public void CancelAllCalls() => World.Calls.Cancel(this, null);

    public bool IsCallPending(string method) => World.Calls.IsPending(this, method);

    /// <summary>
    /// Starts a routine; its first step runs inside this call. Null when the object is inactive. It can be
    /// stopped by the handle or by the name of the method that made it.
    /// </summary>
    public Routine? StartRoutine(IEnumerator<Wait> steps, [CallerArgumentExpression(nameof(steps))] string name = "")
    {
        var call = name.IndexOf('(');
        if (call > 0)
            name = name[(name.LastIndexOf('.', call) + 1)..call];
        return World.Routines.Start(this, name, steps);
    }

    /// <summary>Starts the routine method of that name, without arguments.</summary>
    public Routine? StartRoutine(string method)
    {
        if (MethodTable.Of(this).Find(method)?.Invoke(this, Type.Missing) is IEnumerator<Wait> steps)
            return World.Routines.Start(this, method, steps);
        Log.Error($"{Path} has no routine {method}");
        return null;
    }

    public void StopRoutine(Routine? routine)
    {
        if (routine != null)
            World.Routines.Stop(routine);
    }

    public void StopRoutine(string method) => World.Routines.Stop(this, method);

    public void StopAllRoutines() => World.Routines.StopAll(this);

    /// <summary>Removes the component at the end of the frame.</summary>
    public void Destroy() => World.Destruction.Add(this);

    /// <summary>Calls a method by name, if it exists; exceptions are logged.</summary>
    internal bool Invoke(string method) => Call(MethodTable.Of(this).Find(method), method, Type.Missing);

    /// <summary>The same with an argument, which is dropped for methods without parameters.</summary>
    internal bool Invoke(string method, object? argument) =>
        Call(MethodTable.Of(this).FindFor(method, argument), method, argument);

    private bool Call(MethodTable.Method? found, string name, object? argument)
    {
        if (found == null)
            return false;
        try
        {
            found.Invoke(this, argument);
        }
        catch (Exception error)
        {
            Log.ErrorAt($"{Path} in {name}", error);
        }
        return true;
    }
}

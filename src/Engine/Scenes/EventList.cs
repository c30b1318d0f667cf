using System.Buffers;

namespace Velorn.Engine.Scenes;

/// <summary>
/// A list of calls for an event. Authored entries are data (target, method, fixed argument), so that a
/// copied object calls its own parts. Listeners are delegates, added at run time and never copied.
/// </summary>
public class EventList
{
    private readonly List<Entry> entries = [];
    private readonly List<Delegate> listeners = [];

    public bool IsEmpty => entries.Count == 0 && listeners.Count == 0;

    /// <summary>Adds a method of a component or scene object, called without argument.</summary>
    public EventList Add(object target, string method)
    {
        entries.Add(new Entry(target, method, false, null));
        return this;
    }

    public EventList Add(object target, string method, object? argument)
    {
        entries.Add(new Entry(target, method, true, argument));
        return this;
    }

    public void Listen(Action listener) => listeners.Add(listener);

    public void Unlisten(Action listener) => listeners.Remove(listener);

    /// <summary>Removes the run-time listeners; authored entries stay.</summary>
    public void ClearListeners() => listeners.Clear();

    /// <summary>
    /// Calls everything in the order in which it was added, authored entries first. Missing and destroyed targets
    /// are skipped.
    /// </summary>
    public void Fire()
    {
        for (var i = 0; i < entries.Count; i++)
        {
            if (entries[i].HasTarget)
                entries[i].Call();
        }
        Notify(static listener => (listener as Action)?.Invoke());
    }

    private protected void Listen(Delegate listener) => listeners.Add(listener);

    private protected void Unlisten(Delegate listener) => listeners.Remove(listener);

    private protected void CallEntries(object? value)
    {
        for (var i = 0; i < entries.Count; i++)
        {
            if (entries[i].HasTarget)
                entries[i].CallWith(value);
        }
    }

    private protected void Notify(Action<Delegate> call)
    {
        if (listeners.Count == 0)
            return;
        // Listeners may be added and removed during the calls.
        var (told, count) = (ArrayPool<Delegate>.Shared.Rent(listeners.Count), listeners.Count);
        listeners.CopyTo(told);
        Listeners.Tell(told.AsSpan(0, count), call);
        ArrayPool<Delegate>.Shared.Return(told, clearArray: true);
    }

    private readonly record struct Entry(object? Target, string Method, bool HasArgument, object? Argument)
    {
        public bool HasTarget => Target is not (null or Component { IsGone: true } or SceneObject { IsGone: true });

        /// <summary>For logs.</summary>
        private string Place => $"{(Target as Component)?.Path ?? Target} in {Method}";

        public void Call()
        {
            if (HasArgument)
                Invoke(MethodTable.Of(Target!).FindFor(Method, Argument), Argument);
            else
                Invoke(MethodTable.Of(Target!).Find(Method), Type.Missing);
        }

        /// <summary>A fixed argument has priority over the event's value; methods without parameters get none.</summary>
        public void CallWith(object? value)
        {
            if (!HasArgument && MethodTable.Of(Target!).FindFor(Method, value) is { } taker)
                Invoke(taker, value);
            else
                Call();
        }

        private void Invoke(MethodTable.Method? method, object? argument)
        {
            if (method == null)
            {
                Log.Error($"{Place}: there is no such method for this event");
                return;
            }
            try
            {
                method.Invoke(Target!, argument);
            }
            catch (Exception error)
            {
                Log.ErrorAt(Place, error);
            }
        }
    }
}

/// <summary>An event with a value.</summary>
public sealed class EventList<T> : EventList
{
    public void Listen(Action<T> listener) => Listen((Delegate)listener);

    public void Unlisten(Action<T> listener) => Unlisten((Delegate)listener);

    public void Fire(T value)
    {
        CallEntries(value);
        Notify(listener =>
        {
            if (listener is Action<T> typed)
                typed(value);
            else
                ((Action)listener)();
        });
    }
}

namespace Velorn.Engine.Input;

/// <summary>
/// The actions of a game, in the order they were made. A game derives its own set, with a property an action.
/// </summary>
public abstract class ActionSet : IDisposable
{
    private const string Heading = "bindings 1";

    private readonly InputSystem input;
    private readonly List<InputAction> actions = [];

    protected ActionSet(InputSystem input)
    {
        this.input = input;
        input.Add(this);
    }

    public IReadOnlyList<InputAction> Actions => actions;

    /// <summary>What kind of control any action was pressed or released with last.</summary>
    public BindingKind LastInputKind { get; internal set; }

    /// <summary>What listening takes when the action has no options of its own.</summary>
    public ListenOptions ListenOptions { get; set; } = new();

    /// <summary>While a new binding is awaited, no action answers.</summary>
    public bool RestsWhileListening { get; set; } = true;

    public bool IsListening => Listener != null;

    internal BindingListener? Listener { get; set; }

    protected InputAction Add(string name, bool isSettable = true)
    {
        var action = new InputAction(this, name) { IsSettable = isSettable };
        actions.Add(action);
        return action;
    }

    protected static TwoAxisAction Combine(InputAction left, InputAction right, InputAction down, InputAction up) =>
        new(left, right, down, up);

    public void ResetBindings()
    {
        foreach (var action in actions)
            action.ResetBindings();
    }

    /// <summary>The bindings of all actions that can be set as text: a line an action.</summary>
    public string Save() => string.Join('\n', actions.Where(action => action.IsSettable)
        .Select(action => $"{action.Name}: {string.Join("; ", action.AllBindings.Select(binding => binding.Text))}")
        .Prepend(Heading));

    /// <summary>
    /// Takes saved bindings. Actions that the text does not name keep theirs, and those that are not known here are
    /// left out. A text of another kind or a damaged one changes nothing and answers false.
    /// </summary>
    public bool Load(string text)
    {
        var lines = text.Split('\n', StringSplitOptions.TrimEntries);
        if (lines[0] != Heading)
            return false;
        var loaded = new List<(InputAction Action, Binding?[] Bindings)>();
        foreach (var line in lines.Skip(1))
        {
            var colon = line.IndexOf(':');
            if (colon < 0)
                return false;
            if (actions.Find(action => action.IsSettable && action.Name == line[..colon]) is { } named)
                loaded.Add((named, [.. line[(colon + 1)..].Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Select(Binding.Parse)]));
        }
        if (loaded.Exists(one => Array.Exists(one.Bindings, binding => binding is null)))
            return false;
        foreach (var (action, bindings) in loaded)
            action.SetBindings(bindings!);
        return true;
    }

    public void Dispose()
    {
        input.Remove(this);
        GC.SuppressFinalize(this);
    }

    internal void Advance(float frameTime)
    {
        var isResting = IsListening && RestsWhileListening;
        Listener?.Advance(input);
        foreach (var action in actions)
        {
            if (isResting)
                action.Rest();
            else
                action.Advance(input, frameTime);
        }
    }
}

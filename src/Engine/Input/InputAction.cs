namespace Velorn.Engine.Input;

/// <summary>
/// Something the player can do, with the controls that do it in the order they were bound. The strongest control
/// counts.
/// </summary>
public sealed class InputAction
{
    /// <summary>How far a trigger or stick must go to count as pressed.</summary>
    internal const float PressPoint = 0.4f;
    private const float ReleasePoint = 0.3f;

    private readonly List<Binding> bindings = [];
    private readonly List<Binding> defaults = [];
    private bool mustRest;

    internal InputAction(ActionSet set, string name)
    {
        Set = set;
        Name = name;
    }

    public ActionSet Set { get; }
    public string Name { get; }

    /// <summary>The player may give it other controls. Only such actions are saved and loaded.</summary>
    public bool IsSettable { get; init; } = true;

    /// <summary>A disabled action never answers.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>0 to 1; more when a fast mouse movement works the action.</summary>
    public float Value { get; private set; }

    /// <summary>The value in the frame before.</summary>
    public float PreviousValue { get; private set; }

    /// <summary>The pixels of mouse movement that worked the action in this frame.</summary>
    public float MouseMotion { get; private set; }

    /// <summary>The value without mouse movement.</summary>
    public float StickValue { get; private set; }

    public bool IsHeld { get; private set; }

    /// <summary>True in the frame in which the action begins.</summary>
    public bool WasPressed { get; private set; }

    /// <summary>True in the frame in which the action ends.</summary>
    public bool WasReleased { get; private set; }

    /// <summary>What kind of control worked the action last.</summary>
    public BindingKind LastInputKind { get; private set; }

    /// <summary>All bindings in order, placeholders included.</summary>
    public IReadOnlyList<Binding> AllBindings => bindings;

    /// <summary>What it came with.</summary>
    public IReadOnlyList<Binding> Defaults => defaults;

    /// <summary>The bindings that the player can use.</summary>
    public IEnumerable<Binding> Bindings => bindings.Where(binding => binding.IsValid);

    /// <summary>What listening for this action takes; without it the set's options hold.</summary>
    public ListenOptions? ListenOptions { get; set; }

    public bool IsListening => Set.Listener?.Action == this;

    /// <summary>Binds a control for good: it comes back with <see cref="ResetBindings"/>.</summary>
    public void AddDefault(Binding binding)
    {
        defaults.Add(binding);
        Add(binding);
    }

    public void AddDefault(params Key[] keys) => AddDefault(new KeyBinding(keys));

    public void AddDefault(MouseControl control) => AddDefault(new MouseBinding(control));

    public void AddDefault(GamepadControl control) => AddDefault(new GamepadBinding(control));

    /// <summary>Nothing happens when the action has this binding already.</summary>
    public void Add(Binding binding)
    {
        if (!bindings.Contains(binding))
            bindings.Add(binding);
    }

    public void Remove(Binding binding) => bindings.Remove(binding);

    /// <summary>Puts a binding in the place of another; at the end when that one is not there.</summary>
    public void Replace(Binding old, Binding binding)
    {
        var index = bindings.IndexOf(old);
        if (index >= 0)
            bindings[index] = binding;
        else
            Add(binding);
    }

    public bool Has(Binding binding) => bindings.Contains(binding);

    public void ResetBindings()
    {
        bindings.Clear();
        bindings.AddRange(defaults);
    }

    /// <summary>The next control the player uses is bound as well, or in the place of another.</summary>
    public void Listen(Binding? replaced = null) => Set.Listener = new BindingListener(this, replaced);

    public void StopListening()
    {
        if (IsListening)
            Set.Listener = null;
    }

    internal void SetBindings(IEnumerable<Binding> loaded)
    {
        bindings.Clear();
        foreach (var binding in loaded)
            Add(binding);
    }

    internal void Advance(InputSystem input, float frameTime)
    {
        var strongest = default(Reading);
        var kind = BindingKind.None;
        var stick = 0f;
        var motion = 0f;
        foreach (var binding in bindings)
        {
            var reading = binding.Read(input, frameTime);
            motion += reading.Motion;
            if (reading.Motion == 0)
                stick = Math.Max(stick, reading.Value);
            if (reading.Value > strongest.Value)
                (strongest, kind) = (reading, binding.Kind);
        }
        mustRest &= strongest.Value > 0;
        if (!Enabled || mustRest)
        {
            Rest();
            return;
        }

        PreviousValue = Value;
        Value = strongest.Value;
        StickValue = stick;
        MouseMotion = motion;
        var wasHeld = IsHeld;
        IsHeld = Value >= (wasHeld ? ReleasePoint : PressPoint);
        WasPressed = IsHeld && (!wasHeld || strongest.IsNotch);
        WasReleased = wasHeld && !IsHeld;
        if (WasPressed)
            LastInputKind = kind;
        if (WasPressed || WasReleased)
            Set.LastInputKind = LastInputKind;
    }

    /// <summary>
    /// Nothing pressed and nothing released. What is held down now does not count until it has been let go.
    /// </summary>
    internal void Rest()
    {
        mustRest = true;
        PreviousValue = Value = StickValue = MouseMotion = 0;
        IsHeld = WasPressed = WasReleased = false;
    }
}

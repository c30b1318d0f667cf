namespace Velorn.Engine.Input;

/// <summary>
/// Which controls are taken when an action listens for a new binding, and who is told. A control that the action
/// has already is refused, and listening goes on.
/// </summary>
public sealed class ListenOptions
{
    public bool AcceptsKeys { get; set; } = true;
    public bool AcceptsMouseButtons { get; set; } = true;
    public bool AcceptsMouseWheel { get; set; } = true;
    public bool AcceptsControllers { get; set; } = true;

    /// <summary>The action has the new binding now.</summary>
    public event Action<InputAction, Binding>? Added;

    public event Action<InputAction, Binding, BindingRejection>? Rejected;

    internal void TellAdded(InputAction action, Binding binding) =>
        Listeners.Tell<Action<InputAction, Binding>>(Added?.GetInvocationList(), listener => listener(action, binding));

    internal void TellRejected(InputAction action, Binding binding, BindingRejection why) =>
        Listeners.Tell<Action<InputAction, Binding, BindingRejection>>(
            Rejected?.GetInvocationList(), listener => listener(action, binding, why));
}

public enum BindingRejection
{
    /// <summary>The action has this binding already.</summary>
    DuplicateOnAction,
}

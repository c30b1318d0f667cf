namespace Velorn.Engine.Input;

public enum BindingKind { None, Device, Key, Mouse }

/// <summary>One way to work an action. Two bindings to the same control are equal.</summary>
public abstract class Binding : IEquatable<Binding>
{
    public abstract BindingKind Kind { get; }

    /// <summary>As players see it: "Left Control", "LeftButton", "Left Trigger".</summary>
    public abstract string Name { get; }

    /// <summary>False for a placeholder, and for a control that the player's gamepad does not have.</summary>
    public abstract bool IsValid { get; }

    /// <summary>The form in which bindings are saved.</summary>
    internal abstract string Text { get; }

    internal abstract Reading Read(InputSystem input, float frameTime);

    public bool Equals(Binding? other) => other?.Text == Text;

    public override bool Equals(object? other) => Equals(other as Binding);

    public override int GetHashCode() => Text.GetHashCode();

    public override string ToString() => Name;

    internal static Binding? Parse(string text)
    {
        var space = text.IndexOf(' ');
        var rest = space < 0 ? "" : text[(space + 1)..];
        switch (space < 0 ? text : text[..space])
        {
            case "key":
                var names = rest.Split('+', StringSplitOptions.RemoveEmptyEntries);
                var keys = new Key[names.Length];
                for (var i = 0; i < names.Length; i++)
                {
                    if (!TryName(names[i], out keys[i]))
                        return null;
                }
                return new KeyBinding(keys);
            case "mouse":
                return TryName(rest, out MouseControl control) ? new MouseBinding(control) : null;
            case "gamepad":
                return TryName(rest, out GamepadControl button) ? new GamepadBinding(button) : null;
            default:
                return null;
        }
    }

    // Numbers would pass the usual parsing, also those that no member has.
    private static bool TryName<T>(string name, out T value) where T : struct, Enum =>
        Enum.TryParse(name, out value) && Enum.GetName(value) == name;
}

/// <summary>What a control gives in a frame.</summary>
/// <param name="Value">0 for at rest, 1 for fully pressed; mouse movement has no upper end.</param>
/// <param name="Motion">Pixels, for mouse movement alone.</param>
/// <param name="IsNotch">A notch of the wheel: each one is a press of its own.</param>
internal readonly record struct Reading(float Value, float Motion = 0, bool IsNotch = false);

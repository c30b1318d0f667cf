namespace Velorn.Engine.Input;

/// <summary>A key, or several that must be held together.</summary>
public sealed class KeyBinding : Binding
{
    private readonly Key[] keys;

    public KeyBinding(params Key[] keys)
    {
        this.keys = keys;
        Text = "key " + string.Join('+', keys);
    }

    public IReadOnlyList<Key> Keys => keys;

    public override BindingKind Kind => BindingKind.Key;
    public override string Name => string.Join(" + ", keys.Select(World.Current.Input.Keyboard.NameOf));
    internal override string Text { get; }

    public override bool IsValid =>
        keys.Length > 0 && Array.TrueForAll(keys, key => key is not (Key.None or Key.NoneSecondary));

    internal override Reading Read(InputSystem input, float frameTime)
    {
        foreach (var key in keys)
        {
            if (!input.Keyboard.IsHeldForActions(key))
                return default;
        }
        return new Reading(keys.Length > 0 ? 1 : 0);
    }
}

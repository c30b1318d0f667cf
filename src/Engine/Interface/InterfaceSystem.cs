namespace Velorn.Engine.Interface;

/// <summary>What the player moves about the pages with.</summary>
public enum ControlScheme { Mouse, Touch, Controller }

/// <summary>
/// All pages together: what is hovered and selected, the pointers and keys that reach them, and what is to be
/// drawn.
/// </summary>
public sealed partial class InterfaceSystem
{
    private readonly World world;
    private readonly PageKeys keys;
    private SceneObject? hovered;
    private SceneObject? selected;

    internal InterfaceSystem(World world)
    {
        this.world = world;
        keys = new PageKeys(world);
        world.Display.Rescaled += KeepMouseInPlace;
    }

    /// <summary>The highlighted object. Setting it sends "OnHover"(bool) to the old and the new one.</summary>
    public SceneObject? Hovered
    {
        get => IsThere(hovered) ? hovered : null;
        set
        {
            if (hovered == value)
                return;
            var before = hovered;
            hovered = value;
            if (before.Exists())
                before.Send("OnHover", false);
            if (hovered == value && value.Exists())
                value.Send("OnHover", true);
        }
    }

    /// <summary>The object that receives keys. Setting it sends "OnSelect"(bool) to the old and the new one.</summary>
    public SceneObject? Selected
    {
        get => IsThere(selected) ? selected : null;
        set
        {
            if (selected == value)
                return;
            var before = selected;
            selected = value;
            if (before.Exists())
                before.Send("OnSelect", false);
            if (selected == value && value.Exists())
                value.Send("OnSelect", true);
        }
    }

    /// <summary>Follows the device in use, unless the game sets it. Starts with keys.</summary>
    public ControlScheme Scheme { get; set; } = ControlScheme.Controller;

    /// <summary>Whether the player is writing in a text input.</summary>
    public bool IsTyping => Selected?.Get<TextInput>() is { IsSelected: true };

    /// <summary>The pop-up list that is open.</summary>
    public PopupList? OpenList { get; internal set; }

    /// <summary>
    /// Replaces the interface's own handling of keys and gamepads; called once in each input pass. The game then
    /// sends the messages "OnClick", "OnNavigate"(Key) and "OnKey"(Key) itself.
    /// </summary>
    public Action? CustomInput { get; set; }

    /// <summary>The commands of this frame's immediate drawing.</summary>
    public ImmediateDrawing Immediate { get; } = new();

    internal Fades Fades { get; } = new();

    internal List<Toggle> Toggles { get; } = [];

    internal List<KeyNavigation> Navigations { get; } = [];

    /// <summary>Tells the pages what the pointers and keys did since the last frame.</summary>
    internal void ReadInput()
    {
        LetGoOfHidden();
        if (world.Input.Keyboard.Typed.Count > 0 || world.Input.Devices.Active is Input.Gamepad)
            Scheme = ControlScheme.Controller;
        ReadPointers();
        keys.Advance();
        Fades.Advance(world.Time.RealDelta);
    }

    private static bool IsThere(SceneObject? thing) => thing is { IsGone: false, ActiveInHierarchy: true };

    private void LetGoOfHidden()
    {
        if (hovered != null && !IsThere(hovered))
            hovered = null;
        if (selected != null && !IsThere(selected))
            selected = null;
        if (OpenList is { IsActiveAndEnabled: false })
            OpenList.Close();
    }
}

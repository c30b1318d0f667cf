namespace Velorn.Engine.Interface;

public enum PointerKind { None, Mouse, Touch }

/// <summary>A pressed or hovering pointer: the mouse or a finger.</summary>
public sealed class Pointer
{
    public PointerKind Kind { get; internal set; }

    /// <summary>In pixels from the bottom left corner of the screen.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>What it was pressed on.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>What lies under it.</summary>
    public SceneObject? Over { get; internal set; }

    /// <summary>Whether it has moved too far since the press to be a click.</summary>
    public bool IsDragging { get; internal set; }
}

/// <summary>
/// All pages together: what is hovered and selected, the pointers and keys that reach them, and what is to be
/// drawn.
/// </summary>
public sealed class InterfaceSystem
{
    private readonly World world;
    private SceneObject? hovered;
    private SceneObject? selected;

    internal InterfaceSystem(World world) => this.world = world;

    /// <summary>What keys or the mouse point at. Setting it tells both objects with "OnHover"(bool).</summary>
    public SceneObject? Hovered
    {
        get => hovered.Exists() ? hovered : null;
        set
        {
            if (hovered == value)
                return;
            var before = Hovered;
            hovered = value;
            before?.Send("OnHover", false);
            if (hovered == value)
                value?.Send("OnHover", true);
        }
    }

    /// <summary>What keys are given to. Setting it tells both objects with "OnSelect"(bool).</summary>
    public SceneObject? Selected
    {
        get => selected.Exists() ? selected : null;
        set
        {
            if (selected == value)
                return;
            var before = Selected;
            selected = value;
            before?.Send("OnSelect", false);
            if (selected == value)
                value?.Send("OnSelect", true);
        }
    }

    /// <summary>What the current pointer event found under the pointer; null while keys or a gamepad are in use.</summary>
    public SceneObject? LastHit { get; internal set; }

    /// <summary>The pointer whose event is being told, or the last one.</summary>
    public Pointer CurrentPointer { get; internal set; } = new();

    /// <summary>Whether the player is writing in a text input.</summary>
    public bool IsTyping => Selected?.Get<TextInput>() != null;

    /// <summary>
    /// Called once in each input pass, in place of the interface's own handling of keys and gamepads. Pages then
    /// move as the game decides, with the messages "OnClick", "OnNavigate" and "OnKey".
    /// </summary>
    public Action? CustomInput { get; set; }

    /// <summary>The commands of this frame's immediate drawing.</summary>
    public ImmediateDrawing Immediate { get; } = new();

    /// <summary>Tells the pages what the pointers and keys did since the last frame.</summary>
    internal void ReadInput() { }

    /// <summary>Lays the pages out and collects what is to be drawn.</summary>
    internal void Arrange()
    {
        Immediate.Begin(new Vector2(world.Display.Width, world.Display.Height));
        world.Phases.Run(Phase.Draw);
    }
}

namespace Velorn.Engine.Input;

/// <summary>
/// All input of the current frame. Nothing here knows of a window: the window, or a test, puts input in through
/// <see cref="Feed"/>, and reads what the game asks of it (<see cref="CapturesPointer"/>, <see cref="WantsText"/>).
/// </summary>
public sealed class InputSystem
{
    private readonly List<ActionSet> actionSets = [];

    internal InputSystem() => Feed = new InputFeed(this);

    public InputFeed Feed { get; }
    public InputDevices Devices { get; } = new();
    public Keyboard Keyboard { get; } = new();
    public Mouse Mouse { get; } = new();

    /// <summary>The fingers on the screen. The mouse is never among them.</summary>
    public IReadOnlyList<Touch> Touches => TouchScreen.Touches;

    /// <summary>
    /// Set while the player steers: the pointer is hidden and its movement turns the view. Otherwise it is free
    /// and visible. A window without the focus frees it in any case.
    /// </summary>
    public bool CapturesPointer { get; set; }

    /// <summary>Set while a text field is being written in: typed text then arrives in the keyboard.</summary>
    public bool WantsText { get; set; }

    internal TouchScreen TouchScreen { get; } = new();

    internal void Add(ActionSet actions) => actionSets.Add(actions);

    internal void Remove(ActionSet actions) => actionSets.Remove(actions);

    internal void Advance(float frameTime)
    {
        Keyboard.BeginFrame();
        Mouse.BeginFrame();
        TouchScreen.BeginFrame();
        for (var i = 0; i < Devices.All.Count; i++)
            (Devices.All[i] as Gamepad)?.BeginFrame();
        Feed.Apply();
        Devices.Announce();
        if (WantsText)
            Keyboard.TakeWriting();
        foreach (var actions in actionSets)
            actions.Advance(frameTime);
    }
}

namespace Velorn.Engine.Input;

/// <summary>
/// The devices there are, and the one in use. Keyboard and mouse together are one device, always there. Using
/// a device makes it the active one; a finger on the screen makes <see cref="InputDevice.None"/> active.
/// <para>Events come at the start of a frame, to the handlers in the order they were added. What happened
/// before anybody listened is told as soon as somebody does.</para>
/// </summary>
public sealed class InputDevices
{
    private readonly List<InputDevice> all = [];
    private readonly List<InputDevice> gone = [];
    private readonly List<Predicate<InputDevice>> ignored = [];
    private InputDevice? announced;

    internal InputDevices()
    {
        Keyboard = new InputDevice("Keyboard and Mouse", DeviceClass.Keyboard);
        Active = Keyboard;
        Attach(Keyboard);
    }

    public event Action<InputDevice>? Attached;
    public event Action<InputDevice>? Detached;

    /// <summary>
    /// Raised once at the start, then when another device is used, and after any gamepad was unplugged, since
    /// listeners may have let go of their device then.
    /// </summary>
    public event Action<InputDevice>? ActiveChanged;

    public IReadOnlyList<InputDevice> All => all;

    /// <summary>The keyboard together with the mouse.</summary>
    public InputDevice Keyboard { get; }

    public InputDevice Active { get; private set; }

    /// <summary>The gamepad that prompts are drawn for: the one in use, else the first.</summary>
    public Gamepad? Gamepad
    {
        get
        {
            if (Active is Gamepad active)
                return active;
            foreach (var device in all)
            {
                if (device is Gamepad gamepad)
                    return gamepad;
            }
            return null;
        }
    }

    /// <summary>Keeps devices out of the list: a remote control, say, that would pass for a gamepad.</summary>
    public void Ignore(Predicate<InputDevice> which)
    {
        ignored.Add(which);
        foreach (var device in all.Where(device => device != Keyboard && which(device)).ToArray())
            Detach(device);
    }

    internal void Attach(InputDevice device)
    {
        if (device.IsAttached || ignored.Exists(which => which(device)))
            return;
        device.IsAttached = true;
        gone.Remove(device);
        all.Add(device);
    }

    internal void Detach(InputDevice device)
    {
        if (!all.Remove(device))
            return;
        device.IsAttached = false;
        if (device.IsAnnounced)
            gone.Add(device);
        if (device == Active)
            Active = Keyboard;
    }

    internal void Use(InputDevice device)
    {
        if (device.IsAttached || device == InputDevice.None)
            Active = device;
    }

    internal void Announce()
    {
        if (Attached != null)
        {
            // A listener may detach devices, so the search starts anew after each.
            while (all.Find(device => !device.IsAnnounced) is { } arrived)
            {
                arrived.IsAnnounced = true;
                Tell(Attached, arrived);
            }
        }
        while (gone.Count > 0)
        {
            var device = gone[0];
            gone.RemoveAt(0);
            device.IsAnnounced = false;
            announced = null;
            Tell(Detached, device);
        }
        if (ActiveChanged != null && announced != Active)
        {
            announced = Active;
            Tell(ActiveChanged, Active);
        }
    }

    private static void Tell(Action<InputDevice>? listeners, InputDevice device) =>
        Listeners.Tell<Action<InputDevice>>(listeners?.GetInvocationList(), listener => listener(device));
}

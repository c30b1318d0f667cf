using Option = Velorn.Game.Editor.ConnectionOptions.ConnectionOption;

namespace Velorn.Game.Editor;

/// <summary>A device's setting: a row in its panel and a key in the level file.</summary>
/// <param name="IsSwitch">On or off, stored as 1 or 0. Otherwise a positive number.</param>
public sealed record DeviceSetting(string Key, bool IsSwitch, Func<Component, float> Get, Action<Component, float> Set)
{
    public string TextKey => "Editor_Set_" + Key;

    /// <summary>Whether the panel shows it now.</summary>
    public Func<Component, bool> IsOffered { get; init; } = _ => true;
}

/// <summary>The settings and actions of a device in the level editor.</summary>
public abstract class PlaceableDevice
{
    /// <summary>Actions that every object has.</summary>
    public static readonly IReadOnlyList<Option> Visibility = [Option.HIDE, Option.SHOW, Option.INVERT_VISIBILITY];

    private readonly List<DeviceSetting> settings = [];

    /// <summary>In the order of the panel and the file.</summary>
    public IReadOnlyList<DeviceSetting> Settings => settings;

    /// <summary>All possible actions for connections, in the file's order.</summary>
    public abstract IReadOnlyList<Option> Actions { get; }

    /// <summary>It can be selected and has a panel.</summary>
    public bool HasPanel { get; init; } = true;

    public abstract Component? Find(SceneObject placed);

    /// <summary>Null if the device does not have this action.</summary>
    public abstract Action? Action(SceneObject placed, Option option);

    /// <summary>The events for being switched on and off.</summary>
    public abstract (EventList On, EventList Off)? Signals(SceneObject placed);

    /// <summary>Restarts the device with its new settings.</summary>
    public void Apply(SceneObject placed) => Find(placed)?.Object.Send("OnEditorSpawn");

    private protected void Add(DeviceSetting setting) => settings.Add(setting);
}

/// <summary>A device of a certain component type.</summary>
public sealed class PlaceableDevice<T>(Func<T, EventList>? on = null, Func<T, EventList>? off = null) : PlaceableDevice where T : Component
{
    private readonly List<(Option Option, Action<T> Do)> actions = [];

    public override IReadOnlyList<Option> Actions => [.. Visibility, .. actions.Select(action => action.Option)];

    public PlaceableDevice<T> Switch(string key, Func<T, bool> get, Action<T, bool> set, Func<T, bool>? isOffered = null)
    {
        Add(new DeviceSetting(key, true, device => get((T)device) ? 1 : 0, (device, value) => set((T)device, value != 0)) { IsOffered = Offer(isOffered) });
        return this;
    }

    public PlaceableDevice<T> Number(string key, Func<T, float> get, Action<T, float> set, Func<T, bool>? isOffered = null)
    {
        Add(new DeviceSetting(key, false, device => get((T)device), (device, value) => set((T)device, value)) { IsOffered = Offer(isOffered) });
        return this;
    }

    public PlaceableDevice<T> Does(Option option, Action<T> action)
    {
        actions.Add((option, action));
        return this;
    }

    public override Component? Find(SceneObject placed) => placed.GetInChildren<T>(includeInactive: true);

    public override Action? Action(SceneObject placed, Option option)
    {
        var found = actions.Find(action => action.Option == option).Do;
        return found != null && Find(placed) is T device ? () => found(device) : null;
    }

    public override (EventList On, EventList Off)? Signals(SceneObject placed) =>
        on != null && off != null && Find(placed) is T device ? (on(device), off(device)) : null;

    private static Func<Component, bool> Offer(Func<T, bool>? isOffered) => device => isOffered?.Invoke((T)device) ?? true;
}

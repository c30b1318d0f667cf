using Option = Velorn.Game.Editor.ConnectionOptions.ConnectionOption;

namespace Velorn.Game.Editor;

/// <summary>A setting of a device: a row of its panel, and a key of its level file.</summary>
/// <param name="IsSwitch">On or off, kept as 1 or 0; otherwise a number above 0.</param>
public sealed record DeviceSetting(string Key, bool IsSwitch, Func<Component, float> Get, Action<Component, float> Set)
{
    public string TextKey => "Editor_Set_" + Key;

    /// <summary>Whether the panel shows it at present.</summary>
    public Func<Component, bool> IsOffered { get; init; } = _ => true;
}

/// <summary>What a device of the level editor can be told, by its panel and by other devices.</summary>
public abstract class PlaceableDevice
{
    /// <summary>What every object can be told.</summary>
    public static readonly IReadOnlyList<Option> Visibility = [Option.HIDE, Option.SHOW, Option.INVERT_VISIBILITY];

    private readonly List<DeviceSetting> settings = [];

    /// <summary>In the order of the panel and of the file.</summary>
    public IReadOnlyList<DeviceSetting> Settings => settings;

    /// <summary>All that a connection can do here, in the order in which files write it.</summary>
    public abstract IReadOnlyList<Option> Actions { get; }

    /// <summary>It has a panel of its own.</summary>
    public bool HasPanel { get; init; } = true;

    public abstract Component? Find(SceneObject placed);

    /// <summary>Null when this device cannot do such a thing.</summary>
    public abstract Action? Action(SceneObject placed, Option option);

    /// <summary>What it tells when it goes on, and when it goes off.</summary>
    public abstract (EventList On, EventList Off)? Signals(SceneObject placed);

    /// <summary>Lets the device take up its settings at once.</summary>
    public void Apply(SceneObject placed) => Find(placed)?.Object.Send("OnEditorSpawn");

    private protected void Add(DeviceSetting setting) => settings.Add(setting);
}

/// <summary>The same, written down for one class of devices.</summary>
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

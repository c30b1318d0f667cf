namespace Velorn.Engine.Interface;

/// <summary>A value chosen out of a list that opens on a click.</summary>
public sealed class PopupList : HitArea
{
    private readonly List<string> items = [];
    private string value = "";

    public IReadOnlyList<string> Items => items;

    /// <summary>Shows the value.</summary>
    public Label? Label { get; set; }

    /// <summary>Whether items are keys of the localisation table.</summary>
    public bool IsLocalised { get; set; }

    public bool IsOpen { get; private set; }

    /// <summary>Told with this list when it has opened.</summary>
    public EventList<PopupList> Opened { get; private set; } = new();

    /// <summary>Told each time a value is set, even the same one again.</summary>
    public EventList<string> Changed { get; private set; } = new();

    public string Value
    {
        get => value;
        set
        {
            this.value = value;
            Changed.Fire(value);
        }
    }

    public void Add(string item) => items.Add(item);

    public void Clear() => items.Clear();

    public void Open()
    {
        IsOpen = true;
        Opened.Fire(this);
    }

    public void Close() => IsOpen = false;
}

namespace Velorn.Engine.Interface;

/// <summary>
/// A value chosen out of a list that opens on a click. While it is open, up and down ("OnNavigate") choose, a
/// click takes the choice and Escape ("OnKey") closes it.
/// </summary>
public sealed class PopupList : HitArea
{
    private const float RowHeight = 56;

    /// <summary>Half a row shows that the list continues. With less room than the second, the list covers its own field.</summary>
    private const float MostRows = 12.5f, FewestRows = 4.5f;

    private readonly List<string> items = [];
    private string value = "";
    [NotCopied] private readonly List<Button> rows = [];
    [NotCopied] private SceneObject? list;
    [NotCopied] private int marked;

    public IReadOnlyList<string> Items => items;

    /// <summary>Shows the value.</summary>
    public Label? Label { get; set; }

    /// <summary>Whether items are keys of the table of texts.</summary>
    public bool IsLocalised { get; set; }

    public bool IsOpen => list.Exists();

    /// <summary>Fired when it has opened.</summary>
    public EventList<PopupList> Opened { get; private set; } = new();

    /// <summary>Fired each time a value is set, even if it is the same.</summary>
    public EventList<string> Changed { get; private set; } = new();

    public string Value
    {
        get => value;
        set
        {
            this.value = value ?? "";
            Refresh();
            Changed.Fire(this.value);
        }
    }

    public void Add(string item) => items.Add(item);

    public void Clear() => items.Clear();

    /// <summary>Updates the shown value, for example after a change of language.</summary>
    public void Refresh()
    {
        if (Label.Exists())
            Label.Text = TextOf(value);
    }

    public void Open()
    {
        if (IsOpen || items.Count == 0 || !Object.ActiveInHierarchy)
            return;
        World.Interface.OpenList?.Close();
        World.Interface.OpenList = this;
        marked = Math.Max(0, items.IndexOf(value));
        list = World.Build(BuildList);
        if (World.Interface.Scheme == ControlScheme.Controller)
            Mark(marked);
        Opened.Fire(this);
    }

    public void Close()
    {
        if (World.Interface.OpenList == this)
            World.Interface.OpenList = null;
        if (!list.Exists())
            return;
        var holdsHover = World.Interface.Hovered?.IsWithin(list) == true;
        rows.Clear();
        list.SetActive(false);
        list.Destroy();
        list = null;
        if (holdsHover)
            World.Interface.Hovered = Object;
    }

    /// <summary>Whether an object belongs to the list or its opened part.</summary>
    internal bool Holds(SceneObject thing) => thing.IsWithin(Object);

    protected internal override void OnEnable() => Refresh();

    protected internal override void OnDisable() => Close();

    protected internal override void OnFrame()
    {
        // Remove the highlight when the mouse points elsewhere.
        if (rows.Count > 0 && World.Interface.Scheme != ControlScheme.Controller
            && rows[marked].State == ButtonState.Hovered && World.Interface.Hovered != rows[marked].Object)
            rows[marked].SetState(ButtonState.Normal);
    }

    private string TextOf(string item) => IsLocalised ? World.Texts.Get(item) : item;

    private void OnClick()
    {
        if (!IsActiveAndEnabled)
            return;
        if (!IsOpen)
            Open();
        else if (World.Interface.Scheme == ControlScheme.Controller)
            rows[marked].Object.Send("OnClick");
        else
            Close();
    }

    private void OnNavigate(Key direction)
    {
        if (!IsOpen)
            return;
        if (direction == Key.DownArrow)
            Mark((marked + 1) % rows.Count);
        else if (direction == Key.UpArrow)
            Mark((marked + rows.Count - 1) % rows.Count);
    }

    private void OnKey(Key key)
    {
        if (key == Key.Escape)
            Close();
    }

    private void Choose(string item)
    {
        Close();
        Value = item;
    }

    private void Mark(int row)
    {
        rows[marked].SetState(ButtonState.Normal);
        marked = row;
        rows[marked].SetState(ButtonState.Hovered);
        rows[marked].Object.GetInParents<ScrollView>()?.Show(rows[marked].Object);
    }

    private SceneObject BuildList()
    {
        var field = Reach(Get<Widget>());
        var top = field.Y - Theme.Gap / 2;
        var room = MathF.Floor((top - LowestPlace - 2 * Theme.Gap) / RowHeight - 0.5f) + 0.5f;
        var shown = MathF.Min(items.Count, Math.Clamp(room, FewestRows, MostRows));
        var size = new Vector2(field.Width, shown * RowHeight + 2 * Theme.Gap);
        var opened = new SceneObject("List", Object);
        opened.Add<Panel>(panel => (panel.Order, panel.LeavesClip) = (1000, true));
        opened.LocalPosition = new Vector3(field.Centre.X, MathF.Max(top - size.Y / 2, LowestPlace + size.Y / 2), 0);
        opened.AddSprite("Background", "Card", size, Theme.List);
        var view = opened.AddWidget<Area>("View", size - new Vector2(Theme.Gap, 2 * Theme.Gap));
        var content = new SceneObject("Content", view.Object)
        {
            LocalPosition = new Vector3(-view.Width / 2, view.Height / 2, 0),
        };
        view.Object.Add<ScrollView>(scroll => scroll.Content = content);
        for (var i = 0; i < items.Count; i++)
        {
            var item = items[i];
            var row = content.AddButton(item, TextOf(item), new Vector2(view.Width, RowHeight - 4));
            row.Object.LocalPosition = new Vector3(view.Width / 2, -(i + 0.5f) * RowHeight, 0);
            row.NormalColour = Theme.List.WithAlpha(0);
            row.Margin = 2;
            var text = row.Object.Caption();
            text.Alignment = Label?.Alignment ?? text.Alignment;
            if (item == value)
                text.Colour = Theme.Cyan;
            row.Clicked.Listen(() => Choose(item));
            rows.Add(row);
        }
        // One size for all, so that none seems to matter less.
        var letters = rows.Min(row => row.Object.Caption().ShrunkSize);
        foreach (var row in rows)
            row.Object.Caption().FontSize = letters;
        return opened;
    }

    /// <summary>The lower edge of the page, seen from the field.</summary>
    private float LowestPlace => Object.GetInParents<InterfaceRoot>() is { } root
        ? Object.ToLocal(root.Object.ToWorld(new Vector3(0, -root.Height / 2 + Theme.Gap, 0))).Y
        : float.NegativeInfinity;
}

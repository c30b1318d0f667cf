namespace Velorn.Game.FrontEnd;

/// <summary>A page with a scrolling list of rows and a back button. Several lists are shown as tabs.</summary>
public abstract class ListPage : MenuPage
{
    /// <summary>Below the tabs there is just room for nine rows.</summary>
    private const float TabHeight = 60, Top = 320, Bottom = -396;

    private readonly List<Tab> tabs = [];
    private SceneObject choices = null!;
    private Tab shown = null!;

    private sealed record Tab(string Text, Action<SceneObject> AddRows, string? Sign)
    {
        public ScrollView View = null!;
        public SceneObject? Button;
        public SceneObject? Mark;

        public IEnumerable<SceneObject> ShownRows => View.Content!.Children.Where(row => row.Active);
    }

    /// <summary>The current list's content, for adding rows later.</summary>
    protected SceneObject Rows => shown.View.Content!;

    protected SceneObject BackButton { get; private set; } = null!;

    /// <summary>The index of the current list.</summary>
    protected int ShownList => tabs.IndexOf(shown);

    protected virtual float RowGap => Theme.Gap / 2;

    protected override SceneObject? FirstButton => shown.ShownRows.SelectMany(WaysOf).FirstOrDefault()?.Object ?? BackButton;

    /// <summary>Adds the page's list, or several.</summary>
    protected abstract void AddLists();

    /// <param name="text">The text key of the tab.</param>
    /// <param name="addRows">Adds rows to the object it is given. The page positions them.</param>
    /// <param name="sign">Replaces the text on narrow tabs.</param>
    protected void AddList(string text, Action<SceneObject> addRows, string? sign = null) => tabs.Add(new Tab(text, addRows, sign));

    public override void Build()
    {
        GameTitle.BuildHeading(Object, Title);
        choices = new SceneObject("Choices", Object) { LocalPosition = new Vector3(0, (Top + Bottom) / 2, 0) };
        choices.Add<Area>(area => area.Size = OptionRow.Size);
        choices.Add<Anchors>(anchors => anchors.Left = new Anchor(GameTitle.Left));
        AddLists();
        shown = tabs[0];
        var aboveList = tabs.Count > 1 ? TabHeight + Theme.Gap : 0;
        foreach (var tab in tabs)
        {
            tab.View = choices.AddScrollView(tab.Text + " rows",
                new Vector2(OptionRow.Size.X + 40, Top - Bottom - aboveList), new Vector2(20, -aboveList / 2));
            tab.AddRows(tab.View.Content!);
        }
        if (tabs.Count > 1)
            AddTabButtons();
        BackButton = choices.AddCommand(ButtonController.Type.BACK, "Back");
    }

    private void AddTabButtons()
    {
        var size = new Vector2((OptionRow.Size.X - (tabs.Count - 1) * Theme.Gap / 2) / tabs.Count, TabHeight);
        foreach (var (i, tab) in tabs.Index())
        {
            var place = new Vector2((size.X - OptionRow.Size.X) / 2 + i * (size.X + Theme.Gap / 2), (Top - Bottom - TabHeight) / 2);
            tab.Button = choices.AddCommand(ButtonController.Type.NONE, tab.Text, size);
            tab.Button.LocalPosition = new Vector3(place, 0);
            if (tab.Sign != null)
                tab.Button.Caption().Get<LocalisedLabel>()!.Key = tab.Sign;
            tab.Button.Get<Button>()!.Clicked.Listen(() => ShowList(i));
            tab.Mark = tab.Button.AddSprite("Mark", "Track", new Vector2(size.X - 2 * Theme.Gap, 5), Theme.Cyan, new Vector2(0, -size.Y / 2 + 6)).Object;
        }
    }

    /// <summary>Whoever comes back finds each row where he left it.</summary>
    protected override void OnShow()
    {
        var place = shown.View.Position;
        ShowList(ShownList);
        if (IsReturn)
            shown.View.Position = place;
    }

    public override void SwitchTab(int direction) => ShowList((ShownList + direction + tabs.Count) % tabs.Count);

    /// <summary>Shows a list and updates which of its rows are offered.</summary>
    protected virtual void ShowList(int index)
    {
        shown = tabs[index];
        AddLateRows(index);
        foreach (var tab in tabs)
        {
            tab.Mark?.SetActive(tab == shown);
            tab.View.Object.SetActive(tab == shown);
            tab.View.VerticalBar?.Object.SetActive(tab == shown);
        }
        LayOutRows();
        RefreshRows();
        LeadKeys();
        Highlight.Move(FirstButton);
    }

    /// <summary>Adds rows that were not known when the page was built.</summary>
    protected virtual void AddLateRows(int index) { }

    /// <summary>Updates the values of all rows.</summary>
    public void RefreshRows()
    {
        foreach (var row in Rows.GetAllInChildren<OptionRow>(includeInactive: true))
            row.Refresh();
    }

    private static KeyNavigation[] WaysOf(SceneObject row) =>
        row.Get<KeyNavigation>() is { } own ? [own] : [.. row.GetAllInChildren<KeyNavigation>()];

    private void LayOutRows()
    {
        var view = shown.View.Get<Widget>()!;
        var height = 0f;
        foreach (var row in Rows.Children)
        {
            row.SetActive(row.Get<OptionRow>() is not { IsOffered: false });
            var size = row.Get<Widget>()!.Size;
            row.LocalPosition = new Vector3(size.X / 2, -height - size.Y / 2, 0);
            if (row.Active)
                height += size.Y + RowGap;
        }
        shown.View.ResetPosition();
        var top = view.Object.LocalPosition.Y + view.Height / 2;
        // With tabs, the back button stays in the same place on each.
        var used = tabs.Count > 1 ? view.Height : MathF.Min(height - RowGap, view.Height);
        BackButton.LocalPosition = new Vector3((WidgetBuilding.ButtonSize.X - OptionRow.Size.X) / 2,
            top - used - 1.5f * Theme.Gap - Theme.RowHeight / 2, 0);
    }

    /// <summary>
    /// Sets the navigation by keys: from the tab down through the rows to the back button, and round. Left and right stay within a
    /// row, as some have several buttons.
    /// </summary>
    private void LeadKeys()
    {
        SceneObject?[] all = [shown.Button, .. shown.ShownRows, BackButton];
        KeyNavigation[][] way = [.. all.OfType<SceneObject>().Select(WaysOf).Where(row => row.Length > 0)];
        for (var i = 0; i < way.Length; i++)
        {
            var (above, below) = (way[(i + way.Length - 1) % way.Length], way[(i + 1) % way.Length]);
            foreach (var (column, place) in way[i].Index())
            {
                place.Constraint = NavigationConstraint.Explicit;
                (place.Up, place.Down) = (above[Math.Min(column, above.Length - 1)].Object, below[Math.Min(column, below.Length - 1)].Object);
                if (way[i].Length > 1)
                    (place.Left, place.Right) = (way[i][Math.Max(column - 1, 0)].Object, way[i][Math.Min(column + 1, way[i].Length - 1)].Object);
            }
        }
        if (tabs.Count == 1)
            return;
        for (var i = 0; i < tabs.Count; i++)
        {
            var ways = tabs[i].Button!.Get<KeyNavigation>()!;
            ways.Constraint = NavigationConstraint.Explicit;
            (ways.Left, ways.Right) = (tabs[(i + tabs.Count - 1) % tabs.Count].Button, tabs[(i + 1) % tabs.Count].Button);
            (ways.Up, ways.Down) = (BackButton, FirstButton);
        }
    }
}

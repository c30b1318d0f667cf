using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.Settings;

/// <summary>
/// The settings page, and the options that the whole game reads. Each tab has a file of its own, with its rows, its
/// values and what they change. Every change is felt at once, and saved.
/// </summary>
public sealed partial class OptionsController : MenuPage
{
    private const float TabHeight = 60, ListHeight = 660;

    private static OptionsController? instance;

    private readonly List<Tab> tabs = [];
    private SceneObject list = null!;
    private SceneObject back = null!;
    private Tab shown = null!;
    private ((int, int) Size, bool IsFull) shownWindow;

    public enum Tabs { GAME, CONTROLS, OTHER, GRAPHICS, ACCESSIBILITY, NONE }

    /// <summary>The page, or none in a level that was started without the front-end.</summary>
    public static OptionsController? Instance => instance.Exists() ? instance : null;

    protected override SceneObject? FirstButton => RowsOf(shown).FirstOrDefault() ?? back;

    private sealed record Tab(Tabs Kind, SceneObject Button, SceneObject Mark, ScrollView View);

    public static OptionsController Build(SceneObject frontEnd, MenuController menu)
    {
        var page = new SceneObject("Settings", frontEnd, active: false);
        page.Add<Panel>();
        GameTitle.BuildHeading(page, "Options");
        return page.Add<OptionsController>(made => made.BuildTabs(menu));
    }

    private void BuildTabs(MenuController menu)
    {
        // It is asked long before it is seen for the first time.
        instance = this;
        // A row needs no command of its own: it is heard like any other button, and acts by itself.
        menu.AddCommand(Command.NONE, () => { });
        list = new SceneObject("Choices", Object) { LocalPosition = new Vector3(0, -70, 0) };
        list.Add<Area>(area => area.Size = OptionRow.Size);
        list.Add<Anchors>(anchors => anchors.Left = new Anchor(GameTitle.Left));
        AddTab(menu, Tabs.GAME, Command.TAB_GAME_OPTIONS, "Options_Game", AddGameRows);
        AddTab(menu, Tabs.CONTROLS, Command.TAB_CONTROLS_OPTIONS, "Options_Controls", AddControlsRows);
        AddTab(menu, Tabs.GRAPHICS, Command.TAB_GRAPHICS_OPTIONS, "Options_Graphics", AddPictureRows);
        shown = tabs[0];
        back = list.AddCommand(Command.BACK, "Back");
        back.LocalPosition = new Vector3((WidgetBuilding.ButtonSize.X - OptionRow.Size.X) / 2, -ListHeight / 2 - Theme.Gap - Theme.RowHeight / 2, 0);
    }

    private void AddTab(MenuController menu, Tabs kind, Command command, string text, Action<SceneObject> addRows)
    {
        const int count = 3;
        var size = new Vector2((OptionRow.Size.X - (count - 1) * Theme.Gap / 2) / count, TabHeight);
        var place = new Vector2(-OptionRow.Size.X / 2 + size.X / 2 + tabs.Count * (size.X + Theme.Gap / 2), ListHeight / 2 + Theme.Gap + TabHeight / 2);
        var button = list.AddButton(text, "", size, place).Object;
        button.FindChild("Label")!.Add<LocalisedLabel>(label => label.Key = text);
        button.Add<ButtonController>(made => made.m_type = command);
        var mark = button.AddSprite("Mark", "Track", new Vector2(size.X - 2 * Theme.Gap, 5), Theme.Cyan, new Vector2(0, -size.Y / 2 + 6)).Object;
        var view = list.AddScrollView(text + " rows", new Vector2(OptionRow.Size.X + 40, ListHeight), new Vector2(20, 0));
        addRows(view.Content!);
        tabs.Add(new Tab(kind, button, mark, view));
        menu.AddCommand(command, () => SwitchToTab(kind));
    }

    public Tabs GetCurrentTab() => Object.ActiveInHierarchy ? shown.Kind : Tabs.NONE;

    public void SwitchToTab(Tabs newTab)
    {
        if (tabs.Find(tab => tab.Kind == newTab) is not { } chosen)
        {
            Log.Warn("UNDEFINED TAB");
            return;
        }
        shown = chosen;
        foreach (var tab in tabs)
        {
            tab.Mark.SetActive(tab == shown);
            tab.View.Object.SetActive(tab == shown);
            tab.View.VerticalBar?.Object.SetActive(tab == shown);
        }
        LayOutRows();
        RefreshRows();
        FrontEnd.ShowGameBehindSettings(isPicture: newTab == Tabs.GRAPHICS);
        LeadKeys();
        MenuController.HoverObject(FirstButton);
    }

    public override void SwitchTab(int direction) =>
        SwitchToTab(tabs[(tabs.IndexOf(shown) + direction + tabs.Count) % tabs.Count].Kind);

    /// <summary>One below the other, those that are offered at present.</summary>
    private void LayOutRows()
    {
        var place = new Vector3(OptionRow.Size.X / 2, -OptionRow.Size.Y / 2, 0);
        foreach (var row in shown.View.Content!.GetAllInChildren<OptionRow>(includeInactive: true))
        {
            row.Object.SetActive(row.IsOffered);
            row.Object.LocalPosition = place;
            if (row.Object.Active)
                place.Y -= OptionRow.Size.Y + Theme.Gap / 2;
        }
        shown.View.ResetPosition();
    }

    /// <summary>Shows every setting of the tab as it stands.</summary>
    public void RefreshRows()
    {
        foreach (var row in shown.View.Content!.GetAllInChildren<OptionRow>(includeInactive: true))
            row.Refresh();
    }

    /// <summary>Puts everything into effect that the save holds, once as the menu starts.</summary>
    public void RestoreValuesFromSave()
    {
        RestoreGameOptions();
        RestoreControlsOptions();
        RestorePictureOptions();
    }

    protected override void OnShow() => SwitchToTab(Tabs.GAME);

    protected override void OnLeave() => FrontEnd.ShowGameBehindSettings(isPicture: false, isLeaving: true);

    /// <summary>Resolutions are those of the window, and F11 fills the screen without asking here.</summary>
    protected override void OnFrame()
    {
        if (shownWindow == (World.Display.WindowSize, World.Display.IsFullScreen))
            return;
        shownWindow = (World.Display.WindowSize, World.Display.IsFullScreen);
        RefreshRows();
    }

    private static IEnumerable<SceneObject> RowsOf(Tab tab) => tab.View.Content!.Children.Where(row => row.Active);

    /// <summary>From the tab down through its rows to the way back, and round again. Left and right belong to the rows.</summary>
    private void LeadKeys()
    {
        SceneObject[] way = [shown.Button, .. RowsOf(shown), back];
        for (var i = 0; i < way.Length; i++)
        {
            var ways = way[i].Get<KeyNavigation>()!;
            ways.Constraint = NavigationConstraint.Explicit;
            (ways.Up, ways.Down) = (way[(i + way.Length - 1) % way.Length], way[(i + 1) % way.Length]);
        }
        for (var i = 0; i < tabs.Count; i++)
        {
            var ways = tabs[i].Button.Get<KeyNavigation>()!;
            ways.Constraint = NavigationConstraint.Explicit;
            (ways.Left, ways.Right) = (tabs[(i + tabs.Count - 1) % tabs.Count].Button, tabs[(i + 1) % tabs.Count].Button);
            (ways.Up, ways.Down) = (back, way[1]);
        }
    }
}

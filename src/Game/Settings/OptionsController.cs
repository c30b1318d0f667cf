using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.Settings;

/// <summary>
/// The settings page, and cached settings that the whole game reads. Each tab has its own file with its rows and what
/// they change. Changes apply at once and are saved.
/// </summary>
public sealed partial class OptionsController : ListPage
{
    private static readonly Tabs[] tabs = [Tabs.GAME, Tabs.CONTROLS, Tabs.GRAPHICS];

    private static OptionsController? instance;

    private readonly HashSet<MenuItem> itemsWithRow = [];
    private ((int, int) Size, bool IsFull) shownWindow;
    private bool isForFingers;

    public enum Tabs { GAME, CONTROLS, OTHER, GRAPHICS, ACCESSIBILITY, NONE }

    /// <summary>Null in a level started without the front-end.</summary>
    public static OptionsController? Instance => instance.Exists() ? instance : null;

    public override string Title => "Options";

    public override Command Command => Command.OPTIONS;

    public override MenuController.UIContext Context => MenuController.UIContext.OPTIONS_PAGE;

    protected override void AddLists()
    {
        // Other code needs it before the page is first opened.
        instance = this;
        AddList("Options_Game", AddGameRows);
        AddList("Options_Controls", AddControlsRows);
        AddList("Options_Graphics", AddPictureRows);
    }

    public Tabs GetCurrentTab() => Object.ActiveInHierarchy ? tabs[ShownList] : Tabs.NONE;

    public void SwitchToTab(Tabs newTab)
    {
        if (Array.IndexOf(tabs, newTab) is >= 0 and var index)
            ShowList(index);
        else
            Log.Warn("UNDEFINED TAB");
    }

    protected override void ShowList(int index)
    {
        isForFingers = Controls.UsesTouchControls;
        base.ShowList(index);
        FrontEnd.ShowGameBehindSettings(isPicture: tabs[index] == Tabs.GRAPHICS);
    }

    /// <summary>Buttons of sub-pages come below the tab's own rows.</summary>
    protected override void AddLateRows(int index)
    {
        var place = tabs[index] switch
        {
            Tabs.GAME => MenuPlace.GameSettings,
            Tabs.CONTROLS => MenuPlace.ControlsSettings,
            _ => MenuPlace.PictureSettings,
        };
        foreach (var item in FrontEnd.ItemsAt(place))
        {
            if (itemsWithRow.Add(item))
                OptionRow.AddAction(Rows, item.Text, item.Command).OfferWhen(item.IsOffered);
        }
    }

    /// <summary>Applies all saved settings when the menu starts.</summary>
    public void RestoreValuesFromSave()
    {
        RestoreGameOptions();
        RestoreControlsOptions();
        RestorePictureOptions();
    }

    protected override void OnLeave() => FrontEnd.ShowGameBehindSettings(isPicture: false, isLeaving: true);

    /// <summary>
    /// The window's size may change at any time, which changes the resolutions on offer. Touch players see other rows.
    /// </summary>
    protected override void OnFrame()
    {
        if (isForFingers != Controls.UsesTouchControls)
            ShowList(ShownList);
        if (shownWindow == (World.Display.WindowSize, World.Display.IsFullScreen))
            return;
        shownWindow = (World.Display.WindowSize, World.Display.IsFullScreen);
        RefreshRows();
    }
}

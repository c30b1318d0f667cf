using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.Settings;

/// <summary>
/// The settings page, and the options that the whole game reads. Each tab has a file of its own, with its rows, its
/// values and what they change. Every change is felt at once, and saved.
/// </summary>
public sealed partial class OptionsController : ListPage
{
    private static readonly Tabs[] tabs = [Tabs.GAME, Tabs.CONTROLS, Tabs.GRAPHICS];

    private static OptionsController? instance;

    private readonly HashSet<MenuItem> itemsWithRow = [];
    private ((int, int) Size, bool IsFull) shownWindow;
    private bool isForFingers;

    public enum Tabs { GAME, CONTROLS, OTHER, GRAPHICS, ACCESSIBILITY, NONE }

    /// <summary>The page, or none in a level that was started without the front-end.</summary>
    public static OptionsController? Instance => instance.Exists() ? instance : null;

    public override string Title => "Options";

    public override Command Command => Command.OPTIONS;

    public override MenuController.UIContext Context => MenuController.UIContext.OPTIONS_PAGE;

    protected override void AddLists()
    {
        // It is asked long before it is seen for the first time.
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

    /// <summary>Pages that belong to a tab stand below its own rows.</summary>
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

    /// <summary>Puts everything into effect that the save holds, once as the menu starts.</summary>
    public void RestoreValuesFromSave()
    {
        RestoreGameOptions();
        RestoreControlsOptions();
        RestorePictureOptions();
    }

    protected override void OnLeave() => FrontEnd.ShowGameBehindSettings(isPicture: false, isLeaving: true);

    /// <summary>
    /// Resolutions are those of the window, and F11 fills the screen without asking here. Fingers have settings of their own.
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

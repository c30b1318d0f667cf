using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>The pages and the items on the menus.</summary>
public sealed partial class MenuController
{
    /// <summary>Pages without a named context or command get numbers from here on.</summary>
    private const int FirstNameless = 1000;

    private readonly Dictionary<UIContext, MenuPage> pages = [];
    private readonly List<MenuItem> items = [];

    /// <summary>Creates a page and adds its button to the menu that it names.</summary>
    public T AddPage<T>() where T : MenuPage, new()
    {
        var holder = new SceneObject(typeof(T).Name, Object, active: false);
        holder.Add<Panel>();
        return holder.Add<T>(page =>
        {
            holder.Name = page.Title;
            var number = FirstNameless + pages.Count;
            var context = page.Context == UIContext.NONE ? (UIContext)number : page.Context;
            var command = page.Command == Command.NONE ? (Command)number : page.Command;
            pages.Add(context, page);
            AddCommand(command, () => SwitchToUIContext(context, hidePrevious: true));
            AddItem(new MenuItem(page.Place, page.Title, command, () => page.IsOffered));
            page.Build();
        });
    }

    public T PageOf<T>() where T : MenuPage => pages.Values.OfType<T>().First();

    public void OpenPage<T>() where T : MenuPage => SwitchToUIContext(pages.First(page => page.Value is T).Key, hidePrevious: true);

    /// <summary>Uses one page for two contexts.</summary>
    public void AlsoShow(MenuPage page, UIContext context) => pages.Add(context, page);

    /// <summary>Adds an item that is not a page.</summary>
    public void AddItem(MenuItem item) => items.Add(item);

    /// <summary>In the menu's order, also what is not offered yet.</summary>
    internal List<MenuItem> AllItemsAt(MenuPlace place) => items.FindAll(item => item.Place == place);

    /// <summary>The items currently offered in a menu.</summary>
    public List<MenuItem> ItemsAt(MenuPlace place) =>
        place == MenuPlace.Play && IsInPauseMenu() ? [] : items.FindAll(item => item.Place == place && item.IsOffered());

    /// <summary>Text and command of the button that leads to a sub-menu.</summary>
    public (string Text, Command Command) GroupAt(MenuPlace place)
    {
        var page = pages.Values.OfType<GroupPage>().First(page => page.Group == place);
        return (page.Title, items.Find(item => item.Text == page.Title)!.Command);
    }

    /// <summary>The page on which a menu's items can be seen.</summary>
    public UIContext ScreenWith(MenuPlace place) => place switch
    {
        MenuPlace.GameSettings or MenuPlace.ControlsSettings or MenuPlace.PictureSettings => UIContext.OPTIONS_PAGE,
        // A single item stands in the main menu itself.
        MenuPlace.Play or MenuPlace.Collection when ItemsAt(place).Count > 1 =>
            pages.First(page => page.Value is GroupPage group && group.Group == place).Key,
        _ => Home,
    };
}

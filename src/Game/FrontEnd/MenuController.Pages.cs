using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>The pages, and what the menus offer in each place.</summary>
public sealed partial class MenuController
{
    /// <summary>Screens and commands of pages that need no name are counted from here on.</summary>
    private const int FirstNameless = 1000;

    private readonly Dictionary<UIContext, MenuPage> pages = [];
    private readonly List<MenuItem> items = [];

    /// <summary>Makes a page and offers it where it wants to be.</summary>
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

    /// <summary>One page for two screens.</summary>
    public void AlsoShow(MenuPage page, UIContext context) => pages.Add(context, page);

    /// <summary>Offers something that is no page.</summary>
    public void AddItem(MenuItem item) => items.Add(item);

    /// <summary>What is offered there at present.</summary>
    public List<MenuItem> ItemsAt(MenuPlace place) =>
        place == MenuPlace.Play && IsInPauseMenu() ? [] : items.FindAll(item => item.Place == place && item.IsOffered());

    /// <summary>Text and command of the button behind which several things stand.</summary>
    public (string Text, Command Command) GroupAt(MenuPlace place)
    {
        var page = pages.Values.OfType<GroupPage>().First(page => page.Group == place);
        return (page.Title, items.Find(item => item.Text == page.Title)!.Command);
    }

    /// <summary>The screen on which the items of a place can be seen.</summary>
    public UIContext ScreenWith(MenuPlace place) => place switch
    {
        MenuPlace.GameSettings or MenuPlace.ControlsSettings or MenuPlace.PictureSettings => UIContext.OPTIONS_PAGE,
        // A single one stands in the main menu itself.
        MenuPlace.Play or MenuPlace.Collection when ItemsAt(place).Count > 1 =>
            pages.First(page => page.Value is GroupPage group && group.Group == place).Key,
        _ => Home,
    };
}

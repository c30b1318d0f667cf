using Command = Velorn.Game.FrontEnd.ButtonController.Type;
using Context = Velorn.Game.FrontEnd.MenuController.UIContext;

namespace Velorn.Game.FrontEnd;

/// <summary>The buttons that the menus offer: one for each page that names a place, and others.</summary>
public sealed class MenuItems(MenuController menu)
{
    private readonly List<MenuItem> all = [];

    public void Add(MenuItem item) => all.Add(item);

    /// <summary>In the menu's order, also what is not offered yet.</summary>
    internal List<MenuItem> AllAt(MenuPlace place) => all.FindAll(item => item.Place == place);

    /// <summary>The items currently offered in a menu.</summary>
    public List<MenuItem> At(MenuPlace place) =>
        place == MenuPlace.Play && menu.IsInPauseMenu() ? [] : all.FindAll(item => item.Place == place && item.IsOffered());

    /// <summary>Text and command of the button that leads to a sub-menu.</summary>
    public (string Text, Command Command) GroupAt(MenuPlace place)
    {
        var title = menu.pages.GroupOf(place).Title;
        return (title, all.Find(item => item.Text == title)!.Command);
    }

    /// <summary>The page on which a menu's items can be seen.</summary>
    public Context ScreenWith(MenuPlace place) => place switch
    {
        MenuPlace.GameSettings or MenuPlace.ControlsSettings or MenuPlace.PictureSettings => Context.OPTIONS_PAGE,
        // A single item stands in the main menu itself.
        MenuPlace.Play or MenuPlace.Collection when At(place).Count > 1 => menu.pages.ContextOf(menu.pages.GroupOf(place)),
        _ => menu.pages.Home,
    };
}

using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>Buttons for external pages. Only offered if there is an address.</summary>
internal static class OutsidePages
{
    private static readonly (Command Command, string Address, MenuPlace Place)[] all =
    [
        (Command.DISCORD, "Community", MenuPlace.GameSettings),
        (Command.FACEBOOK_LIKE, "Friends", MenuPlace.GameSettings),
        (Command.TWITTER_FOLLOW, "News", MenuPlace.GameSettings),
        (Command.GET_ON_PC, "Store", MenuPlace.GameSettings),
        (Command.HD_EDITION, "LargeScreen", MenuPlace.GameSettings),
        (Command.REPORT_BUG, "BugReport", MenuPlace.GameSettings),
        (Command.PERFORMANCE_GUIDE, "PerformanceGuide", MenuPlace.PictureSettings),
        (Command.OPT_OUT_PRIVACY, "OptOut", MenuPlace.GameSettings),
    ];

    public static void AddTo(MenuController menu)
    {
        foreach (var (command, address, place) in all)
        {
            menu.AddCommand(command, () => menu.World.Browser.Open(Addresses.Of(address)));
            menu.items.Add(new MenuItem(place, "Outside_" + address, command, () => Addresses.Has(address)));
        }
    }
}

using Command = Velorn.Game.FrontEnd.ButtonController.Type;
using Context = Velorn.Game.FrontEnd.MenuController.UIContext;

namespace Velorn.Game.FrontEnd;

/// <summary>
/// Which page of the menus is open, and the way to the next: the old one hides, the new one shows, then input is accepted again.
/// Only one switch at a time: what is asked for meanwhile is ignored. A question over the old page goes with it.
/// </summary>
public sealed partial class MenuPages(MenuController menu)
{
    /// <summary>Until a page is gone, with a moment to spare.</summary>
    internal const float HideTime = 0.4f;

    /// <summary>Pages without a named context or command get numbers from here on.</summary>
    private const int FirstNameless = 1000;

    /// <summary>How dark the game behind a page is.</summary>
    private const float Dim = 0.9f;

    private readonly Dictionary<Context, MenuPage> all = [];
    private Context next;
    private Routine? way;

    /// <summary>Darkens the game behind the pages.</summary>
    public SceneObject Occluder { get; set; } = null!;

    /// <summary>The open page. A question may stand over it.</summary>
    public Context Current { get; private set; }

    /// <summary>The page that was open before.</summary>
    public Context Before { get; private set; }

    public bool IsSwitching { get; private set; }

    /// <summary>The last page is closing, and none follows.</summary>
    public bool IsClosing => IsSwitching && next == Context.NONE;

    /// <summary>A level is about to be loaded.</summary>
    public bool LeadsToLoading => IsSwitching && next == Context.LOADING;

    /// <summary>The page that keys belong to: none while a question stands over it.</summary>
    public MenuPage? InFront => menu.questions.IsOpen ? null : all.GetValueOrDefault(Current);

    /// <summary>Where "back" leads by default.</summary>
    public Context Home => menu.IsInPauseMenu() ? Context.PAUSE : Context.MAIN_MENU;

    /// <summary>The last button that ran a command on the open page.</summary>
    internal SceneObject? LastPressed { get; set; }

    /// <summary>Creates a page and adds its button to the menu that it names.</summary>
    public T Add<T>() where T : MenuPage, new()
    {
        var holder = new SceneObject(typeof(T).Name, menu.Object, active: false);
        holder.Add<Panel>();
        return holder.Add<T>(page =>
        {
            holder.Name = page.Title;
            var number = FirstNameless + all.Count;
            var context = page.Context == Context.NONE ? (Context)number : page.Context;
            var command = page.Command == Command.NONE ? (Command)number : page.Command;
            all.Add(context, page);
            menu.AddCommand(command, () => SwitchTo(context));
            menu.items.Add(new MenuItem(page.Place, page.Title, command, () => page.IsOffered));
            page.Build();
        });
    }

    /// <summary>Uses one page for two contexts.</summary>
    public void AlsoShow(MenuPage page, Context context) => all.Add(context, page);

    public T Of<T>() where T : MenuPage => all.Values.OfType<T>().First();

    /// <summary>The sub-menu of a place.</summary>
    public GroupPage GroupOf(MenuPlace place) => all.Values.OfType<GroupPage>().First(page => page.Group == place);

    public Context ContextOf(MenuPage page) => all.First(one => one.Value == page).Key;

    public void Open<T>() where T : MenuPage => SwitchTo(ContextOf(Of<T>()));

    /// <param name="then">Called when the page is there.</param>
    /// <param name="hidesCurrent">Not where nothing is shown yet.</param>
    public void SwitchTo(Context context, Action? then = null, bool hidesCurrent = true, float delay = 0.05f)
    {
        if (IsSwitching)
            return;
        menu.questions.Forget();
        Highlight.Deselect();
        (IsSwitching, next) = (true, context);
        way = menu.StartRoutine(Switch(hidesCurrent, then, delay));
    }

    private IEnumerator<Wait> Switch(bool hidesCurrent, Action? then, float delay)
    {
        MenuGate.Close(ClosedBy.Switch);
        if (hidesCurrent)
            Before = Current;
        yield return Wait.RealSeconds(delay);
        if (hidesCurrent)
        {
            Hide();
            yield return Current == Context.NONE ? Wait.NextFrame : Wait.RealSeconds(HideTime);
        }
        Current = next;
        Show();
        yield return Wait.NextFrame;
        menu.keys.HighlightDefault();
        yield return Wait.RealSeconds(0.1f);
        IsSwitching = false;
        MenuGate.Open(ClosedBy.Switch);
        then?.Invoke();
    }

    private void Show()
    {
        switch (Current)
        {
            case Context.NONE or Context.MAIN_MENU:
                Highlight.Deselect();
                Lighten();
                break;
            case Context.PAUSE:
            case Context.LEADERBOARDS when RoundScores.Instance is { AreShown: true }:
                Darken(InGameUIManager.Instance.IntroTextDisplayed ? 1 : Dim);
                break;
            case Context.LOADING:
                menu.World.Input.CapturesPointer = true;
                menu.World.Sound.Levels[SoundLevels.Effects] = SoundLevels.Silence;
                menu.loading.Page.Show();
                break;
        }
        if (all.GetValueOrDefault(Current) is not { } page)
            return;
        if (Current != Context.MAIN_MENU)
            menu.PlayOnce(menu.showNewPageSound);
        page.Show();
    }

    /// <summary>Hides the open page, while another one or a level is on its way.</summary>
    public void Hide()
    {
        // Whoever pauses anew begins at the top, whatever he last pressed there.
        all.GetValueOrDefault(Current)?.Hide(by: next == Context.NONE ? null : LastPressed);
        LastPressed = null;
        if (Current == Context.PAUSE && next == Context.NONE)
            Lighten();
    }

    /// <summary>Aborts a switch and accepts input again.</summary>
    public void CancelSwitch()
    {
        menu.StopRoutine(way);
        IsSwitching = false;
        MenuGate.Open(ClosedBy.Switch);
    }

    /// <summary>Hides all at once. The main menu counts as open, and shows with the next switch.</summary>
    public void HideAllNow()
    {
        foreach (var page in all.Values)
            page.HideNow();
        Lighten();
        Current = Before = Context.MAIN_MENU;
    }

    /// <summary>None counts as open from now on. What is shown stays.</summary>
    public void Forget() => Current = Context.NONE;

    public void Darken(float by = Dim) => Occluder.Appear(0.15f, by);

    public void Lighten() => Occluder.Disappear();
}

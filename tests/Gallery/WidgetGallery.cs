/*
 * Builds one page with all the widgets laid out in three columns and keeps those that are used
 * later in public fields. The constructor does it in one go: root, camera and panel first, then
 * the heading, then the columns of buttons, values and recordings. Column and NamedSlider make the
 * parts that repeat; places inside a column are counted from the middle of its card.
 */
namespace Velorn.Gallery;

/// <summary>A page with every kind of widget: tests play with it, and it is where the look is judged.</summary>
public sealed class WidgetGallery
{
    public readonly InterfaceRoot Root;
    public readonly Button Play;
    public readonly Button Locked;
    public readonly Toggle Subtitles;
    public readonly Toggle[] Difficulty = new Toggle[3];
    public readonly Slider Volume;
    public readonly Slider Brightness;
    public readonly PopupList Language;
    public readonly TextInput Name;
    public readonly ScrollView Recordings;
    public readonly ProgressBar Loading;
    public readonly Typewriter Notice;

    public WidgetGallery(World world)
    {
        var top = new SceneObject(world, "Gallery");
        Root = top.Add<InterfaceRoot>();
        top.AddWidget<Area>("Marker", new Vector2(10, 10));
        var camera = new SceneObject("Camera", top);
        camera.Add<InterfaceCamera>();
        var page = new SceneObject("Panel", camera);
        page.Add<Panel>();

        page.AddSprite("Star", "Star", new Vector2(84, 84), Theme.Amber, new Vector2(-854, 440));
        page.AddTitle("Title", "All widgets", new Vector2(1100, 90), new Vector2(-230, 440));
        page.AddLabel("Keys", "/Keyboard_Up\\ /Keyboard_Down\\  Move     /Keyboard_Return\\  Choose     /Keyboard_Escape\\  Back",
            new Vector2(900, 50), new Vector2(446, 440), TextAlignment.Right).FontSize = Theme.SmallSize;

        var left = Column(page, "Buttons", -620);
        Play = left.AddButton("Play", "Resume game", at: new Vector2(0, 270));
        Play.Get<KeyNavigation>()!.StartsHovered = true;
        Locked = left.AddButton("Locked", "Not yet", at: new Vector2(0, 180));
        // Shows how a button looks that can't be used.
        Locked.Enabled = false;
        Subtitles = left.AddToggle("Subtitles", "Subtitles", at: new Vector2(0, 90));
        string[] names = ["Calm", "Even", "Fierce"];
        for (var i = 0; i < 3; i++)
        {
            Difficulty[i] = left.AddToggle(names[i], names[i], at: new Vector2(0, -i * 90));
            // All three share a group, so they act as one choice, and the line below lets just the
            // middle one, "Even", start on.
            Difficulty[i].Group = 1;
            Difficulty[i].StartsOn = i == 1;
        }
        Language = left.AddPopupList("Language", at: new Vector2(0, -290));
        foreach (var language in Localisation.Languages)
            Language.Add(language);
        // Set after the list is filled, so that the entry is there to be chosen.
        Language.Value = "French";

        var middle = Column(page, "Values", 0);
        Volume = NamedSlider(middle, "Volume", 270);
        Brightness = NamedSlider(middle, "Brightness", 150);
        // Eleven places from 0 to 1 lie a tenth apart, so the 0.7 that NamedSlider has set falls
        // on one of them.
        Brightness.Steps = 11;
        Name = middle.AddTextInput("Name", "Your name", at: new Vector2(0, 30));
        middle.AddLabel("Loading", "Loading", new Vector2(460, 40), new Vector2(0, -55), TextAlignment.Left).FontSize = Theme.SmallSize;
        Loading = middle.AddProgressBar("Bar", new Vector2(460, 12), new Vector2(0, -90));
        Loading.Value = 0.64f;
        var notice = middle.AddLabel("Notice", "[67DDE2]Checkpoint.[-] The door behind you is [b]open[/b].", new Vector2(460, 110), new Vector2(0, -170), TextAlignment.Left);
        // The typewriter works on the label, so it goes onto the label's own object.
        Notice = notice.Object.Add<Typewriter>();
        var prompt = middle.AddLabel("Prompt", "/Keyboard_E\\ Take   /x360_X\\ Take   /PS4_Square\\ Take", new Vector2(460, 70), new Vector2(0, -290), TextAlignment.Left);
        prompt.FontSize = 28;

        var right = Column(page, "Recordings", 620);
        Recordings = right.AddScrollView("View", new Vector2(464, 620), new Vector2(0, -6));
        // Hung into the scroll view's content and not the view itself, so that it moves when one
        // scrolls.
        var grid = new SceneObject("Grid", Recordings.Content) { LocalPosition = new Vector3(220, -38, 0) };
        for (var i = 1; i <= 14; i++)
            grid.AddButton($"Recording {i}", $"Recording {i}", new Vector2(436, Theme.RowHeight));
        // The buttons are made without places; this sets them, so it has to follow the loop.
        // Fourteen rows of 90 make 1260, about twice the view's 620, so there is something to
        // scroll.
        grid.Add<Grid>(cells => cells.CellHeight = 90).LayOut();
    }

    /// <summary>
    /// Returns the card's object as parent for what follows. Cards are 560 wide and stand 620
    /// apart, which leaves 60 between them.
    /// </summary>
    private static SceneObject Column(SceneObject page, string title, float x)
    {
        var card = page.AddCard(title, new Vector2(560, 800), new Vector2(x, -50)).Object;
        var heading = card.AddLabel("Heading", title, new Vector2(460, 50), new Vector2(0, 348), TextAlignment.Left);
        heading.Colour = Theme.Dust;
        heading.FontSize = Theme.SmallSize;
        return card;
    }

    /// <summary>
    /// The name stands above and the slider below the given height: 270 puts them at 290 and 242.
    /// </summary>
    private static Slider NamedSlider(SceneObject column, string name, float y)
    {
        column.AddLabel(name + " name", name, new Vector2(460, 40), new Vector2(0, y + 20), TextAlignment.Left);
        var slider = column.AddSlider(name, new Vector2(460, 60), new Vector2(0, y - 28));
        slider.Value = 0.7f;
        return slider;
    }
}

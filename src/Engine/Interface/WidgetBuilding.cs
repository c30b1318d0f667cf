namespace Velorn.Engine.Interface;

/// <summary>
/// The game's standard pieces, put together: each call adds one below an object, named and sized, in the
/// <see cref="Theme"/>'s look. What a page needs beyond that is set on the parts.
/// </summary>
public static class WidgetBuilding
{
    public static readonly Vector2 ButtonSize = new(460, Theme.RowHeight);

    public static T AddWidget<T>(this SceneObject parent, string name, Vector2 size, Vector2 at = default) where T : Widget, new()
    {
        var made = new SceneObject(name, parent) { LocalPosition = new Vector3(at, 0), Layer = parent.Layer };
        return made.Add<T>(widget => widget.Size = size);
    }

    public static Sprite AddSprite(
        this SceneObject parent, string name, string drawing, Vector2 size, Colour colour, Vector2 at = default)
    {
        var sprite = parent.AddWidget<Sprite>(name, size, at);
        sprite.Name = drawing;
        sprite.Colour = colour;
        return sprite;
    }

    public static Label AddLabel(
        this SceneObject parent, string name, string text, Vector2 size, Vector2 at = default,
        TextAlignment alignment = TextAlignment.Centre)
    {
        var label = parent.AddWidget<Label>(name, size, at);
        label.Alignment = alignment;
        label.Text = text;
        return label;
    }

    /// <summary>Lets a label show the text of a key, in whatever language is chosen.</summary>
    public static Label Reading(this Label label, string key)
    {
        label.Object.Add<LocalisedLabel>(text => text.Key = key);
        return label;
    }

    /// <summary>The title of a page or of a part of it.</summary>
    public static Label AddTitle(this SceneObject parent, string name, string text, Vector2 size, Vector2 at = default)
    {
        var label = parent.AddLabel(name, text, size, at, TextAlignment.Left);
        label.Font = Theme.DisplayFont;
        label.FontSize = Theme.TitleSize;
        return label;
    }

    /// <summary>A surface that other things stand on. What lies on it does not let the pointer through.</summary>
    public static Sprite AddCard(this SceneObject parent, string name, Vector2 size, Vector2 at = default)
    {
        var card = parent.AddSprite(name, "Card", size, Theme.Ink.WithAlpha(0.86f), at);
        card.Object.Add<Panel>();
        return card;
    }

    public static Button AddButton(this SceneObject parent, string name, string text, Vector2? size = null, Vector2 at = default)
    {
        var room = size ?? ButtonSize;
        var plate = parent.AddSprite(name, "Button", room, Colour.White, at);
        plate.Object.AddLabel("Label", text, room - new Vector2(2 * Theme.Gap, 0));
        plate.Object.Add<KeyNavigation>();
        return plate.Object.Add<Button>();
    }

    /// <summary>The text on a button, a toggle or a list, as they are built here.</summary>
    public static Label Caption(this SceneObject widget) => widget.FindChild("Label")!.Get<Label>()!;

    /// <summary>A button that shows the text of a key, and is named like it.</summary>
    public static Button AddLocalisedButton(this SceneObject parent, string key, Vector2 at = default, Vector2? size = null)
    {
        var button = parent.AddButton(key, "", size, at);
        button.Object.Caption().Reading(key);
        return button;
    }

    /// <summary>A row with its name on the left and a switch on the right.</summary>
    public static Toggle AddToggle(this SceneObject parent, string name, string text, Vector2? size = null, Vector2 at = default)
    {
        var room = size ?? ButtonSize;
        var row = parent.AddButton(name, text, room, at).Object;
        var label = row.Caption();
        label.Alignment = TextAlignment.Left;
        label.Width = room.X - 150;
        label.Object.LocalPosition = new Vector3(2 * Theme.Gap - 75, 0, 0);
        var place = new Vector2(room.X / 2 - 70, 0);
        var off = row.AddSprite("Off", "Switch", new Vector2(76, 42), Theme.Dust, place);
        var on = row.AddSprite("On", "SwitchOn", new Vector2(76, 42), Theme.Cyan, place);
        return row.Add<Toggle>(toggle => (toggle.Mark, toggle.OffMark) = (on, off));
    }

    /// <summary>A thin bar with a thumb; all of the size takes the pointer.</summary>
    public static Slider AddSlider(this SceneObject parent, string name, Vector2 size, Vector2 at = default)
    {
        var track = parent.AddSprite(name, "Track", size with { Y = 10 }, Theme.Line.WithAlpha(0.7f), at);
        var fill = track.Object.AddSprite("Fill", "Track", track.Size, Theme.Cyan);
        var thumb = track.Object.AddSprite("Thumb", "Thumb", new Vector2(44, 44), Theme.Cyan);
        track.Object.Add<KeyNavigation>();
        return track.Object.Add<Slider>(slider =>
        {
            slider.Size = track.Size;
            slider.Margin = (size.Y - track.Height) / 2;
            slider.Foreground = fill;
            slider.Thumb = thumb;
        });
    }

    public static ProgressBar AddProgressBar(this SceneObject parent, string name, Vector2 size, Vector2 at = default)
    {
        var track = parent.AddSprite(name, "Track", size, Theme.Line.WithAlpha(0.5f), at);
        var fill = track.Object.AddSprite("Fill", "Track", size, Theme.Cyan);
        return track.Object.Add<ProgressBar>(bar =>
        {
            bar.Foreground = fill;
            bar.Enabled = false;
        });
    }

    public static PopupList AddPopupList(this SceneObject parent, string name, Vector2? size = null, Vector2 at = default)
    {
        var room = size ?? ButtonSize;
        var plate = parent.AddSprite(name, "Button", room, Colour.White, at).Object;
        var label = plate.AddLabel("Label", "", room - new Vector2(120, 0), new Vector2(2 * Theme.Gap - 60, 0), TextAlignment.Left);
        // As text it gets dark with the rest when the button lights up.
        plate.AddLabel("Arrow", "/ChevronDown\\", new Vector2(60, 60), new Vector2(room.X / 2 - 44, 0)).Colour = Theme.Cyan;
        plate.Add<KeyNavigation>();
        plate.Add<Button>();
        return plate.Add<PopupList>(list => list.Label = label);
    }

    public static TextInput AddTextInput(
        this SceneObject parent, string name, string hint, Vector2? size = null, Vector2 at = default)
    {
        var room = size ?? ButtonSize;
        var field = parent.AddSprite(name, "Field", room, Theme.Ink, at).Object;
        var label = field.AddLabel("Label", "", room - new Vector2(3 * Theme.Gap, 0), default, TextAlignment.Left);
        var caret = field.AddSprite("Caret", "Square", new Vector2(3, Theme.TextSize * 1.2f), Theme.Amber);
        field.Add<KeyNavigation>();
        return field.Add<TextInput>(input =>
        {
            input.Hint = hint;
            input.Caret = caret;
            input.Label = label;
        });
    }

    /// <summary>A part of the page that scrolls, with its bar on the right. Put things into its content, from the top left on.</summary>
    public static ScrollView AddScrollView(this SceneObject parent, string name, Vector2 size, Vector2 at = default)
    {
        const float BarWidth = 8;
        var bar = parent.AddSprite(name + " bar", "Track", new Vector2(BarWidth, size.Y), Theme.Line.WithAlpha(0.35f),
            at + new Vector2(size.X / 2 - BarWidth / 2, 0)).Object;
        var thumb = bar.AddSprite("Thumb", "Track", new Vector2(BarWidth), Theme.Line);
        var slider = bar.Add<Slider>(added => added.Margin = 12);
        slider.Thumb = thumb;
        var view = parent.AddWidget<Area>(name, size - new Vector2(BarWidth + Theme.Gap, 0), at - new Vector2((BarWidth + Theme.Gap) / 2, 0));
        var content = new SceneObject("Content", view.Object) { LocalPosition = new Vector3(-view.Width / 2, view.Height / 2, 0) };
        return view.Object.Add<ScrollView>(scroll => (scroll.Content, scroll.VerticalBar) = (content, slider));
    }
}

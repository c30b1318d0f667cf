/*
 * Checks widgets through their public properties, through messages such as OnClick and OnNavigate,
 * and through input fed to the world, without opening a window. The constructor gives each test a
 * fresh world and a page with an InterfaceRoot, and a test adds its widgets to that page. Some
 * effects are there at once, while others need Frames or Advance before they can be read. Dispose
 * also fails a test that has logged an error, so every test here promises a clean log besides what
 * it asserts.
 */
namespace Velorn.Engine.Tests.Interface;

/// <summary>What widgets promise to those who use them in code.</summary>
public sealed class WidgetTests : IDisposable
{
    private readonly World world = new();
    /// <summary>
    /// The page is not handed a world. Field initialisers run from top to bottom, so the world has
    /// been made by the time the page is.
    /// </summary>
    private readonly SceneObject page = new("Page");

    public WidgetTests()
    {
        Log.Clear();
        page.Add<InterfaceRoot>();
    }

    public void Dispose()
    {
        // This runs after each test, so a case that provokes a logged error on purpose would have
        // to clear the log before it ends.
        Assert.Equal(0, Log.ErrorCount);
        world.Dispose();
    }

    [Fact]
    public void Toggles_and_sliders_tell_real_changes_only_and_lists_tell_every_setting()
    {
        var told = new List<object>();
        var toggle = page.AddToggle("Toggle", "");
        toggle.Changed.Listen(value =>
        {
            told.Add(value);
            // The listener sets the very value it was told. If an equal value were told again,
            // this would go round without end.
            toggle.Value = value;
        });
        var slider = page.AddSlider("Slider", new Vector2(400, 40));
        slider.Changed.Listen(value => told.Add(value));
        var list = page.AddPopupList("List");
        list.Changed.Listen(value => told.Add(value));
        (toggle.Value, toggle.Value) = (true, true);
        (slider.Value, slider.Value) = (2, 1);
        (list.Value, list.Value) = ("a", "a");
        // The toggle tells the first of its two settings. The slider is set to 2, which is cut to
        // 1, and then to 1, which is no change, so 1 is told once. The list tells "a" both times.
        Assert.Equal([true, 1f, "a", "a"], told);
    }

    [Fact]
    public void One_toggle_of_a_group_is_on_and_a_click_does_not_turn_it_off()
    {
        var toggles = Enumerable.Range(0, 3).Select(i => page.AddToggle($"{i}", "")).ToArray();
        foreach (var toggle in toggles)
            toggle.Group = 4;
        toggles[0].Value = true;
        toggles[2].Object.Send("OnClick");
        // The first click turned this toggle on and the first one off. The second finds it on
        // already and must leave it so, as the group would otherwise have none.
        toggles[2].Object.Send("OnClick");
        Assert.Equal([false, false, true], toggles.Select(toggle => toggle.Value));
        toggles[2].GroupMayBeOff = true;
        toggles[2].Object.Send("OnClick");
        Assert.DoesNotContain(true, toggles.Select(toggle => toggle.Value));
    }

    [Fact]
    public void A_world_begins_with_the_first_fonts_whatever_the_last_one_put_in_their_place()
    {
        // The theme's fonts are static and outlive a world, so a replacement made for one language
        // would reach the next world if its constructor did not take it back.
        Theme.TextFont.Replacement = Theme.DisplayFont.Replacement = new Font(Font.EastAsianFamily);
        using var next = new World();
        Assert.Equal([Font.TextFamily, Font.DisplayFamily], [Theme.TextFont.Final.Family, Theme.DisplayFont.Final.Family]);
    }

    [Fact]
    public void A_toggle_keeps_what_was_set_before_it_appeared()
    {
        var holder = new SceneObject("Holder", page, active: false);
        var untouched = holder.AddToggle("A", "");
        var set = holder.AddToggle("B", "");
        // StartsOn is a wish for the moment of appearing, which has not come yet, as the holder is
        // inactive. A value set by hand before then wins over it, and the toggle that nobody
        // touched follows it.
        untouched.StartsOn = set.StartsOn = true;
        set.Value = false;
        holder.SetActive(true);
        Assert.Equal((true, false), (untouched.Value, set.Value));
    }

    [Fact]
    public void Each_way_of_hiding_works_alone()
    {
        var panel = page.Add<Panel>();
        var sprite = page.AddSprite("Sprite", "Square", new Vector2(50), Colour.White);
        // What is shown is worked out during a step of the world, so one is taken before looking.
        // Each way of hiding is undone before the next is tried, so that no two of them work
        // together.
        bool Shows()
        {
            world.Advance(0.02f);
            return world.Interface.Screen.Shown.Contains(sprite);
        }
        Assert.True(Shows());
        // A disabled panel hides what is on it; it does not merely stop having an effect.
        panel.Enabled = false;
        Assert.False(Shows());
        panel.Enabled = true;
        panel.Alpha = 0;
        Assert.False(Shows());
        panel.Alpha = 1;
        page.SetActive(false);
        Assert.False(Shows());
        page.SetActive(true);
        Assert.True(Shows());
    }

    [Theory]
    [InlineData("[FF0000]a[-]b", "ab")]
    [InlineData("a[00ff00]b", "ab")]
    [InlineData("[None] [ key ] 1/2", "[None] [ key ] 1/2")]
    [InlineData("[b]x[/b] /Keyboard_E\\ /Nothing\\", "x \uFFFC /Nothing\\")]
    [InlineData("/Keyboard_\\\\", "\uFFFC")]
    public void Codes_are_taken_out_of_a_text_and_all_else_stays(string written, string shown)
    {
        // The reader is given the question whether a drawing exists, which is how it tells a
        // glyph's name from ordinary text between slashes.
        var markup = new Markup(Drawings.Has);
        markup.Read(written, usesMarkup: true);
        Assert.Equal(shown, markup.Letters.ToString());
    }

    [Fact]
    public void A_text_breaks_where_it_may_and_gets_smaller_when_it_must()
    {
        var label = page.AddLabel("Text", "one two three four", new Vector2(200, 200));
        Assert.Equal(label.FontSize, label.Layout.FontSize);
        // More than two font sizes high within 200 units means that the text was broken into
        // several lines and kept its size.
        Assert.True(label.TextSize.X <= 200 && label.TextSize.Y > label.FontSize * 2);
        // One long word has no place to break, so getting smaller is the one way left to fit. With
        // free overflow it keeps its size and runs past the width.
        label.Text = "Unverhältnismäßigkeit";
        Assert.True(label.Layout.FontSize < label.FontSize);
        label.Overflow = TextOverflow.Free;
        Assert.True(label.TextSize.X > 200);
        label.Overflow = TextOverflow.Wrap;
        // Chinese is written without spaces, so the lines have to break between its letters.
        label.Text = "门已打开按下按钮即可继续。";
        Assert.True(label.TextSize.X <= 200);
        // A key goes to the next line together with its word.
        (label.Text, label.Alignment) = ("Hold /Keyboard_E\\ Opening", TextAlignment.Left);
        // With left alignment a line starts at 0. The key being there, and not behind "Hold",
        // shows that it went down with "Opening".
        Assert.Equal(0, label.Layout.Symbols[0].Area.X, 10f);
    }

    [Fact]
    public void No_single_word_is_left_below_a_centred_line()
    {
        var label = page.AddLabel("Text", "Mostly I ask myself whether anyone could be happy in there", new Vector2(4000, 200));
        // The width of the text on one line is taken first, from a label that is far too wide for
        // it.
        var whole = label.TextSize.X;
        label.Width = whole * 0.95f;
        Assert.Equal(2, label.TextSize.Y / (label.FontSize * label.LineHeight), 0.01f);
        // Filling the first line would leave one word for the second, and the wider line would
        // then measure nearly the whole. Two even lines measure about half of it each. The lower
        // bound is a little under half, because the space at the break is dropped.
        Assert.InRange(label.TextSize.X, whole * 0.45f, whole * 0.6f);
    }

    [Fact]
    public void A_typewriter_writes_in_real_time_and_starts_over_when_enabled()
    {
        var label = page.AddLabel("Text", "[FF0000]0123456789", new Vector2(400, 50));
        var typewriter = label.Object.Add<Typewriter>();
        typewriter.CharactersPerSecond = 20;
        // World time stands still, so any letter that appears was counted in real time.
        world.Time.Scale = 0;
        Frames(3);
        // Three frames of 0.1 s at 20 letters a second make about 6 of the 10 letters. The range
        // leaves room for a frame more or less, but not for none or all of them.
        Assert.InRange(label.ShownCharacters, 1, 9);
        // Another second is enough for 20 letters, so the writing must be over.
        Frames(10);
        Assert.False(typewriter.IsWriting);
        label.Object.SetActive(false);
        label.Object.SetActive(true);
        Assert.Equal((true, 0), (typewriter.IsWriting, label.ShownCharacters));
        // Turning the typewriter off in the middle of its work shows the whole text and does not
        // leave it cut short.
        typewriter.Enabled = false;
        Assert.True(label.ShownCharacters >= 10);
    }

    [Fact]
    public void A_text_that_is_typed_again_shows_the_same_letters_at_each_step()
    {
        var label = page.AddLabel("Text", "abcdefghijklmnopqrstuvwxyz", new Vector2(900, 50));
        float[] first = Type(), again = Type();
        // Sorting and dropping doubles changes nothing, so the right edge moves further out with
        // each letter.
        Assert.Equal(first.Order().Distinct(), first);
        // The second round starts again at one letter after all 26 were shown. Equal edges mean
        // that a step's layout does not depend on what was laid out before it.
        Assert.Equal(first, again);

        float[] Type() => [.. Enumerable.Range(1, 26).Select(shown =>
        {
            label.ShownCharacters = shown;
            return label.Layout.Blobs[0].Blob.Bounds.Right;
        })];
    }

    [Fact]
    public void A_localised_label_follows_the_language_unless_disabled()
    {
        var label = page.AddLabel("Text", "", new Vector2(400, 50));
        // A key without a translation is shown as it is. The text is there as soon as Add returns,
        // with no frame in between.
        var text = label.Object.Add<LocalisedLabel>(added => added.Key = "NoSuchKey");
        Assert.Equal("NoSuchKey", label.Text);
        text.Enabled = false;
        label.Text = "by hand";
        label.Object.SetActive(false);
        // Appearing again is a moment at which the label could fetch its translation. A disabled
        // one must leave the text written by hand.
        label.Object.SetActive(true);
        Assert.Equal("by hand", label.Text);
    }

    /// <summary>
    /// The page is at least 1920 by 1080 units and grows in one direction to match the window. 1600
    /// by 720 is wider, so the width becomes 1080 * 1600 / 720 = 2400; 1280 by 1024 is taller, so
    /// the height becomes 1920 * 1024 / 1280 = 1536.
    /// </summary>
    [Theory]
    [InlineData(1280, 720, 1920, 1080)]
    [InlineData(1600, 720, 2400, 1080)]
    [InlineData(1280, 1024, 1920, 1536)]
    public void Anchors_hold_edges_at_every_shape_of_the_window(int width, int height, float pageWidth, float pageHeight)
    {
        // What is anchored to the marker comes before it.
        var corner = page.AddWidget<Area>("Corner", new Vector2(300, 50));
        // An anchor is a share of the size of what it refers to, and a distance in units. The
        // marker's sides lie 40 units inside the page, which makes it 80 narrower.
        var marker = page.AddWidget<Area>("Safe", new Vector2(100, 100));
        marker.Object.Add<Anchors>(anchors =>
            (anchors.Left, anchors.Right, anchors.Bottom, anchors.Top) = (new(0, 40), new(1, -40), new(0), new(1)));
        corner.Object.Add<Anchors>(anchors => (anchors.Right, anchors.Top) = (new(1, -10, marker.Object), new(1, -20, marker.Object)));
        var note = page.AddWidget<Area>("Note", new Vector2(10, 10));
        // From 800 units right of the left edge to the middle leaves 160 on a page of 1920, so the
        // least width of 300 takes over. On a page of 2400 it leaves 400, and that stands.
        note.Object.Add<Anchors>(anchors => (anchors.Left, anchors.Right, anchors.LeastWidth) = (new(0, 800), new(0.5f), 300));
        world.Display.Resize(width, height);
        world.Advance(0.02f);
        Assert.Equal(MathF.Max(300, pageWidth / 2 - 800), note.Width, 0.1);
        Assert.Equal(pageWidth - 80, marker.Width, 0.1);
        Assert.Equal(pageHeight, marker.Height, 0.1);
        // The right side is 40 and another 10 units in from the page's edge, and half of the width
        // of 300 leads to the middle: 960 - 50 - 150 = 760 on a page of 1920.
        Assert.Equal(pageWidth / 2 - 50 - 150, corner.Object.LocalPosition.X, 0.1);
        Assert.Equal(pageHeight / 2 - 20 - 25, corner.Object.LocalPosition.Y, 0.1);
    }

    [Fact]
    public void Grids_and_tables_skip_what_is_hidden()
    {
        var grid = new SceneObject("Grid", page).Add<Grid>(added => (added.Columns, added.CellWidth) = (2, 50));
        var table = new SceneObject("Table", page).Add<Table>(added => added.Padding = new Vector2(0, 10));
        foreach (var parent in new[] { grid.Object, table.Object })
        {
            for (var i = 0; i < 4; i++)
                parent.AddWidget<Area>($"{i}", new Vector2(40, 20 + i * 10)).Object.SetActive(i != 1);
        }
        grid.LayOut();
        table.LayOut();
        // Child 1 is hidden and takes no cell, so child 2 moves up into the second column of the
        // first row, and child 3 begins the second row.
        Assert.Equal(new Vector3(50, 0, 0), grid.Object.Children[2].LocalPosition);
        Assert.Equal(new Vector3(0, -100, 0), grid.Object.Children[3].LocalPosition);
        // The shown children are 20, 40 and 50 high with gaps of 10 between them, and their
        // positions are their middles. The first spans 0 to -20, the next -30 to -70, and the last
        // -80 to -130.
        Assert.Equal([-10, -50, -105], new[] { 0, 2, 3 }.Select(i => table.Object.Children[i].LocalPosition.Y));
    }

    [Fact]
    public void Keys_pass_over_hidden_neighbours_and_keep_to_given_ones()
    {
        var buttons = Enumerable.Range(0, 3).Select(i => page.AddButton($"{i}", "", at: new Vector2(0, -i * 100)).Object).ToArray();
        foreach (var (above, below) in buttons.Zip(buttons.Skip(1)))
            above.Get<KeyNavigation>()!.Down = below;
        // With this constraint the given neighbours alone count, and no way is looked for by
        // position.
        foreach (var button in buttons)
            button.Get<KeyNavigation>()!.Constraint = NavigationConstraint.Explicit;
        buttons[1].SetActive(false);
        world.Interface.Hovered = buttons[0];
        buttons[0].Send("OnNavigate", Key.DownArrow);
        // The hidden button is passed over by following its own Down to the third one.
        Assert.Equal(buttons[2], world.Interface.Hovered);
        buttons[2].Send("OnNavigate", Key.UpArrow);
        // No Up was given to the third button, so the hover stays, although the first button is
        // visible above it.
        Assert.Equal(buttons[2], world.Interface.Hovered);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Keys_find_no_way_to_what_a_panel_hides_or_its_camera_withholds(bool hasPanel)
    {
        var start = page.AddButton("Start", "");
        var other = new SceneObject("Other");
        other.Add<InterfaceRoot>();
        // The two cases hide the button in different ways: one by a panel with no alpha, under a
        // camera that takes the controller, the other by a camera that does not take it, with no
        // panel.
        var camera = new SceneObject("Camera", other).Add<InterfaceCamera>(added => added.TakesController = hasPanel);
        if (hasPanel)
            other.Add<Panel>().Alpha = 0;
        var view = camera.Object.AddScrollView("View", new Vector2(400, 300), new Vector2(0, -300));
        var hidden = view.Content!.AddButton("Hidden", "", at: new Vector2(200, -50));
        Frames(2);
        world.Interface.Hovered = start.Object;
        start.Object.Send("OnNavigate", Key.DownArrow);
        // The button lies below the start, so a search by position would come upon it if it were
        // not kept out.
        Assert.Equal(start.Object, world.Interface.Hovered);
        start.Get<KeyNavigation>()!.Down = hidden.Object;
        start.Object.Send("OnNavigate", Key.DownArrow);
        // A neighbour given by hand gets past a camera that withholds its widgets, but not past a
        // panel that hides them.
        Assert.Equal(hasPanel ? start.Object : hidden.Object, world.Interface.Hovered);
    }

    [Fact]
    public void What_is_typed_over_marked_text_replaces_it()
    {
        var input = page.AddTextInput("Input", "");
        input.Value = "Old";
        world.Interface.Selected = input.Object;
        Press(Key.LeftControl, Key.A);
        world.Input.Feed.Type("New");
        Frames(1);
        Assert.Equal("New", input.Value);
        Press(Key.LeftControl, Key.A);
        // The arrow gives up the marking and puts the caret one letter before the end, so Delete
        // takes the "w" and not the whole text.
        Press(Key.LeftArrow);
        Press(Key.Delete);
        Assert.Equal("Ne", input.Value);
        Press(Key.LeftControl, Key.A);
        Press(Key.Delete);
        Assert.Equal("", input.Value);

        void Press(params ReadOnlySpan<Key> keys)
        {
            // The keys go down one after the other, a frame apart, and are let go together
            // afterwards. Control is therefore still held when A arrives.
            foreach (var key in keys)
            {
                world.Input.Feed.Press(key);
                Frames(1);
            }
            foreach (var key in keys)
                world.Input.Feed.Release(key);
            Frames(1);
        }
    }

    [Fact]
    public void Off_and_on_again_refreshes_a_widget_and_loses_neither_hover_nor_selection()
    {
        var button = page.AddButton("Button", "");
        var slider = page.AddSlider("Slider", new Vector2(400, 40));
        var input = page.AddTextInput("Input", "");
        void Refresh(int framesBetween)
        {
            page.SetActive(false);
            Frames(framesBetween);
            page.SetActive(true);
        }
        world.Interface.Selected = input.Object;
        world.Interface.Hovered = button.Object;
        // With no frame in between, off and on again counts as a refresh, so the hover and the
        // typing carry on.
        Refresh(0);
        Assert.Equal((ButtonState.Hovered, true, true), (button.State, world.Interface.IsTyping, world.Input.WantsText));
        world.Interface.Hovered = slider.Object;
        Assert.Equal((ButtonState.Normal, 1f), (button.State, ((Sprite)slider.Thumb!).Highlight));
        // A single frame while the page is off is enough for both to be lost, and the thumb must
        // not come back lit.
        Refresh(1);
        Assert.Equal((0f, false, false), (((Sprite)slider.Thumb!).Highlight, world.Interface.IsTyping, world.Input.WantsText));
    }

    [Fact]
    public void A_scroll_view_keeps_to_its_content_when_that_shrinks()
    {
        var view = page.AddScrollView("View", new Vector2(400, 300));
        var grid = new SceneObject("Grid", view.Content).Add<Grid>(added => added.CellHeight = 100);
        for (var i = 0; i < 9; i++)
            grid.Object.AddButton($"{i}", "");
        grid.LayOut();
        // Nine rows of 100 do not fit into a height of 300, and the bar is there as soon as the
        // grid is laid out.
        Assert.True(view.VerticalBar!.Object.Active);
        // This is far more than there is to scroll, so the view comes to rest at the end of its
        // content.
        view.Scroll(-100);
        Frames(20);
        Assert.True(view.Content!.LocalPosition.Y > 600);
        foreach (var row in grid.Object.Children.Skip(1))
            row.SetActive(false);
        grid.LayOut();
        Frames(20);
        // 150 is half the height of the view, where the content's top meets the view's top. One
        // row is left, so the view has to come back from beyond 600 and drop its bar.
        Assert.Equal(150, view.Content.LocalPosition.Y);
        Assert.False(view.VerticalBar.Object.Active);
    }

    [Fact]
    public void A_copied_button_shows_and_calls_its_own_parts()
    {
        var first = page.AddToggle("First", "");
        var copy = first.Object.Copy(page).Get<Toggle>()!;
        copy.Value = true;
        Frames(5);
        // A copy that still pointed to the first toggle's mark would light that one up, so both
        // the place of the mark and the alpha of the two are checked.
        Assert.True(copy.Mark!.Object.IsWithin(copy.Object));
        Assert.Equal((0f, 1f), (first.Mark!.Alpha, copy.Mark.Alpha));
    }

    private sealed class Overlay : Component
    {
        protected internal override void OnDraw(ImmediateDrawing draw) =>
            draw.Text(new Rect(0, 0, draw.Width, 40), "over all", new TextStyle(Theme.TextFont, 20));
    }

    [Fact]
    public void Immediate_drawing_is_told_anew_each_frame_without_a_window()
    {
        var overlay = page.Add<Overlay>();
        Frames(2);
        // Two frames have passed and one command is there, so the commands of a frame replace
        // those of the one before.
        var command = Assert.Single(world.Interface.Immediate.Commands);
        Assert.Equal(("over all", (float)world.Display.Width), (command.Text, command.Area.Width));
        overlay.Enabled = false;
        Frames(1);
        Assert.Empty(world.Interface.Immediate.Commands);
    }

    /// <summary>
    /// Steps are 0.1 s long, and the typewriter and scrolling tests count on that when they turn
    /// frames into seconds.
    /// </summary>
    private void Frames(int count)
    {
        for (var i = 0; i < count; i++)
            world.Advance(0.1f);
    }
}

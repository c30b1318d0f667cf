using Velorn.Gallery;

namespace Velorn.Engine.Tests.Interface;

/// <summary>The page of all widgets, used with each device alone.</summary>
public sealed class InputTests : IDisposable
{
    private readonly World world = new();
    private readonly WidgetGallery gallery;
    private readonly List<string> heard = [];

    public InputTests()
    {
        Log.Clear();
        gallery = world.Build(() => new WidgetGallery(world));
        gallery.Play.Clicked.Listen(() => heard.Add("play"));
        gallery.Locked.Clicked.Listen(() => heard.Add("locked"));
        gallery.Name.Submitted.Listen(name => heard.Add(name));
        Frame(5);
    }

    public void Dispose()
    {
        Assert.Equal(0, Log.ErrorCount);
        world.Dispose();
    }

    [Fact]
    public void Mouse_alone()
    {
        Click(gallery.Play.Object);
        Assert.Equal(gallery.Play.Object, world.Interface.Hovered);
        Click(gallery.Locked.Object);
        Click(gallery.Subtitles.Object);
        Click(gallery.Difficulty[2].Object);
        Click(gallery.Volume.Object, 0.25f);
        Click(gallery.Language.Object);
        Frame();
        // Further down than the list reaches.
        world.Input.Feed.PointAt(PlaceOf(Item("Spanish")));
        Frame();
        world.Input.Feed.TurnWheel(new Vector2(0, -20));
        Frame(30);
        Click(Item("Turkish"));
        world.Input.Feed.PointAt(PlaceOf(gallery.Recordings.Object));
        world.Input.Feed.TurnWheel(new Vector2(0, -3));
        Frame(20);
        Click(gallery.Name.Object);
        Write();
        CheckAll();
    }

    [Fact]
    public void A_mouse_at_rest_stays_on_its_button_when_the_resolution_changes()
    {
        Click(gallery.Play.Object);
        world.Display.RenderScale = 0.5f;
        Frame(2);
        world.Input.Feed.Press(MouseButton.Left);
        Frame(2);
        world.Input.Feed.Release(MouseButton.Left);
        Frame(2);
        Assert.Equal(["play", "play"], heard);
    }

    /// <summary>A series of clicks that was meant for the page before does nothing on the new one.</summary>
    [Fact]
    public void A_hasty_click_does_not_reach_a_page_that_has_just_opened()
    {
        Click(gallery.Play.Object);
        world.Interface.IgnoreHastyClicks();
        for (var i = 0; i < 4; i++)
            ClickAtRest(frames: 6);
        Assert.Equal(["play"], heard);
        Frame(40);
        ClickAtRest();
        Assert.Equal(["play", "play"], heard);
        world.Interface.IgnoreHastyClicks();
        world.Input.Feed.PointAt(PlaceOf(gallery.Play.Object) + new Vector2(30, 0));
        Frame();
        ClickAtRest();
        Assert.Equal(["play", "play", "play"], heard);

        void ClickAtRest(int frames = 2)
        {
            world.Input.Feed.Press(MouseButton.Left);
            Frame(2);
            world.Input.Feed.Release(MouseButton.Left);
            Frame(frames);
        }
    }

    [Fact]
    public void Anyone_may_ask_what_lies_at_a_point()
    {
        Assert.Equal(gallery.Play.Object, world.Interface.ObjectAt(PlaceOf(gallery.Play.Object)));
        Assert.Null(world.Interface.ObjectAt(new Vector2(-5, -5)));
        var keypad = new SceneObject("Keypad").Add<WorldPage>();
        var digit = keypad.Object.AddSprite("7", "Square", new Vector2(40, 40), Colour.Red).Object;
        digit.Add<HitArea>();
        digit.LocalPosition = new Vector3(-100, 80, 0);
        Frame();
        Assert.Equal(digit, keypad.ObjectAt(new Vector2(-90, 90)));
        Assert.Null(keypad.ObjectAt(new Vector2(-90, -90)));
    }

    [Fact]
    public void A_mouse_set_free_takes_nothing_from_the_keys()
    {
        world.Input.CapturesPointer = true;
        Frame();
        world.Input.Feed.Press(Key.Escape);
        Frame();
        world.Input.CapturesPointer = false;
        world.Interface.Hovered = gallery.Play.Object;
        world.Input.Feed.PointAt(PlaceOf(gallery.Locked.Object));
        Frame(20);
        Assert.Equal((gallery.Play.Object, ControlScheme.Controller), (world.Interface.Hovered, world.Interface.Scheme));

        world.Input.Feed.PointAt(PlaceOf(gallery.Subtitles.Object));
        Frame();
        Assert.Equal(gallery.Subtitles.Object, world.Interface.Hovered);
    }

    [Fact]
    public void Touch_alone()
    {
        Tap(gallery.Play.Object);
        Tap(gallery.Locked.Object);
        Tap(gallery.Subtitles.Object);
        Tap(gallery.Difficulty[2].Object);
        Tap(gallery.Volume.Object, 0.25f);
        Tap(gallery.Language.Object);
        Frame();
        // The list shows six of its sixteen rows, so it takes two strokes.
        DrawUp(Item("Spanish"));
        DrawUp(Item("Hungarian"));
        Tap(Item("Turkish"));
        DrawUp(gallery.Recordings.Object);
        Tap(gallery.Name.Object);
        Write();
        CheckAll();
    }

    private void DrawUp(SceneObject thing)
    {
        var finger = PlaceOf(thing);
        world.Input.Feed.BeginTouch(1, finger);
        Frame();
        for (var i = 0; i < 10; i++)
        {
            world.Input.Feed.MoveTouch(1, finger += new Vector2(0, 30));
            Frame();
        }
        world.Input.Feed.EndTouch(1);
        Frame(20);
    }

    [Fact]
    public void Keys_alone() => UseWithout(key => Press(key));

    [Fact]
    public void Gamepad_alone()
    {
        var pad = new Gamepad("Pad");
        world.Input.Feed.Attach(pad);
        UseWithout(key =>
        {
            var control = key switch
            {
                Key.UpArrow => GamepadControl.DPadUp,
                Key.DownArrow => GamepadControl.DPadDown,
                Key.LeftArrow => GamepadControl.DPadLeft,
                Key.RightArrow => GamepadControl.DPadRight,
                Key.Escape => GamepadControl.Action2,
                _ => GamepadControl.Action1,
            };
            world.Input.Feed.Press(pad, control);
            Frame();
            world.Input.Feed.Release(pad, control);
            Frame();
        });
    }

    private void UseWithout(Action<Key> press)
    {
        Assert.Equal(gallery.Play.Object, world.Interface.Hovered);
        press(Key.Return);
        press(Key.DownArrow);
        Assert.Equal(gallery.Subtitles.Object, world.Interface.Hovered);
        press(Key.Return);
        for (var i = 0; i < 3; i++)
            press(Key.DownArrow);
        press(Key.Return);
        press(Key.DownArrow);
        press(Key.Return);
        Assert.True(gallery.Language.IsOpen);
        var steps = gallery.Language.Items.ToList().IndexOf("Turkish") - gallery.Language.Items.ToList().IndexOf("French");
        for (var i = 0; i < steps; i++)
            press(Key.DownArrow);
        press(Key.Return);
        world.Interface.Hovered = gallery.Volume.Object;
        for (var i = 0; i < 9; i++)
            press(Key.LeftArrow);
        press(Key.DownArrow);
        press(Key.DownArrow);
        Assert.Equal(gallery.Name.Object, world.Interface.Hovered);
        press(Key.Return);
        Write();
        press(Key.RightArrow);
        for (var i = 0; i < 12; i++)
            press(Key.DownArrow);
        Frame(20);
        CheckAll();
    }

    private void CheckAll()
    {
        Assert.Equal(["play", "Ada"], heard);
        Assert.True(gallery.Subtitles.Value);
        Assert.Equal([false, false, true], gallery.Difficulty.Select(toggle => toggle.Value));
        Assert.Equal(0.25f, gallery.Volume.Value, 0.01f);
        Assert.Equal("Turkish", gallery.Language.Value);
        Assert.False(gallery.Language.IsOpen);
        Assert.InRange(gallery.Recordings.VerticalBar!.Value, 0.3f, 1f);
        Assert.False(world.Interface.IsTyping);
    }

    [Fact]
    public void Keys_take_each_row_of_a_scrolling_list_in_turn_and_do_not_jump_into_its_hidden_part()
    {
        Press(Key.DownArrow);
        world.Interface.Hovered = gallery.Language.Object;
        Press(Key.DownArrow);
        Assert.Equal(gallery.Language.Object, world.Interface.Hovered);
        world.Interface.Hovered = gallery.Recordings.Object.GetInChildren<Button>()!.Object;
        for (var i = 2; i <= 14; i++)
        {
            Press(Key.DownArrow);
            Frame(20);
            Assert.Equal($"Recording {i}", world.Interface.Hovered!.Name);
        }
    }

    [Fact]
    public void A_game_with_its_own_keys_moves_through_a_list_by_messages()
    {
        world.Interface.CustomInput = () =>
        {
            var target = world.Interface.Hovered!;
            if (world.Input.Keyboard.WasReleased(Key.F))
                target.Send("OnClick");
            if (world.Input.Keyboard.WasPressed(Key.DownArrow))
                target.Send("OnNavigate", Key.DownArrow);
        };
        world.Interface.Hovered = gallery.Language.Object;
        Press(Key.F);
        Press(Key.DownArrow);
        Press(Key.F);
        Assert.Equal(("German", false), (gallery.Language.Value, gallery.Language.IsOpen));
    }

    private sealed class Commands : ActionSet
    {
        public readonly InputAction Take;

        public Commands(InputSystem input) : base(input)
        {
            Take = Add("Take");
            Take.AddDefault(Key.E);
            ResetBindings();
        }
    }

    [Fact]
    public void Writing_reaches_no_action_and_numbers_take_only_numbers()
    {
        using var actions = new Commands(world.Input);
        gallery.Name.Kind = TextInputKind.Number;
        world.Interface.Selected = gallery.Name.Object;
        world.Input.Feed.Type("-1x.5.7");
        world.Input.Feed.Press(Key.E);
        Frame();
        Assert.False(actions.Take.IsHeld);
        world.Input.Feed.Release(Key.E);
        Press(Key.Home);
        Press(Key.Delete);
        Assert.Equal("1.57", gallery.Name.Value);
        world.Interface.Selected = null;
        Assert.False(world.Input.WantsText);
    }

    [Fact]
    public void Two_fingers_move_two_sliders()
    {
        world.Input.Feed.BeginTouch(1, PlaceOf(gallery.Volume.Object));
        world.Input.Feed.BeginTouch(2, PlaceOf(gallery.Brightness.Object));
        Frame();
        world.Input.Feed.MoveTouch(1, PlaceOf(gallery.Volume.Object, 1));
        world.Input.Feed.MoveTouch(2, PlaceOf(gallery.Brightness.Object, 0));
        Frame();
        Assert.Equal((1f, 0f), (gallery.Volume.Value, gallery.Brightness.Value));
    }

    [Fact]
    public void A_key_during_a_press_does_not_keep_the_mouse_from_letting_go()
    {
        world.Input.Feed.PointAt(PlaceOf(gallery.Volume.Object));
        world.Input.Feed.Press(MouseButton.Left);
        Frame();
        world.Input.Feed.Press(Key.LeftShift);
        Frame();
        world.Input.Feed.Release(MouseButton.Left);
        Frame();
        world.Input.Feed.PointAt(PlaceOf(gallery.Volume.Object, 1));
        Frame();
        Assert.Equal(0.5f, gallery.Volume.Value, 0.01f);
    }

    private sealed class Piece : Component
    {
        public readonly List<string> Told = [];

        private void OnPress(bool down) => Told.Add(down ? "down" : $"up over {World.Interface.LastHit?.Name ?? "nothing"}");
        private void OnClick() => Told.Add("click");
        private void OnDrag(Vector2 motion) => Object.LocalPosition += new Vector3(motion * Theme.PageWidth / World.Display.Width, 0);
    }

    [Fact]
    public void A_dragged_piece_is_looked_through_and_its_release_is_no_click()
    {
        var slot = gallery.Root.Object.AddSprite("Slot", "Square", new Vector2(80), Colour.White, new Vector2(0, -510));
        slot.Object.Add<HitArea>();
        var piece = gallery.Root.Object.AddSprite("Piece", "Square", new Vector2(60), Colour.Red, new Vector2(-400, -510));
        piece.Object.Add<HitArea>();
        var told = piece.Object.Add<Piece>().Told;
        Frame();
        var start = PlaceOf(piece.Object);
        world.Input.Feed.PointAt(start);
        world.Input.Feed.Press(MouseButton.Left);
        Frame(2);
        world.Input.Feed.PointAt(PlaceOf(slot.Object));
        Frame(2);
        Assert.True(world.Interface.CurrentPointer.IsDragging);
        world.Input.Feed.Release(MouseButton.Left);
        Frame(2);
        Assert.Equal(["down", "up over Slot"], told);
        Assert.Equal(0, Vector3.Distance(slot.Object.Position, piece.Object.Position), 1.5f);
    }

    [Fact]
    public void A_camera_that_takes_no_mouse_leaves_the_page_to_other_devices()
    {
        gallery.Root.Camera!.TakesMouse = false;
        Click(gallery.Play.Object);
        Assert.Empty(heard);
        Tap(gallery.Play.Object);
        Assert.Equal(["play"], heard);
    }

    private void Write()
    {
        Assert.True(world.Interface.IsTyping);
        world.Input.Feed.Type("Adax");
        Press(Key.Backspace);
        Press(Key.Return);
    }

    private SceneObject Item(string name) =>
        gallery.Language.Object.GetAllInChildren<Button>().Single(button => button.Object.Name == name).Object;

    private Vector2 PlaceOf(SceneObject thing, float across = 0.5f)
    {
        var area = thing.Get<HitArea>()!;
        var size = thing.Get<Widget>()!.Size;
        var pixel = Vector2.Transform(new Vector2((across - 0.5f) * size.X, 0), area.ToPixels);
        return pixel with { Y = world.Display.Height - pixel.Y };
    }

    private void Click(SceneObject thing, float across = 0.5f)
    {
        world.Input.Feed.PointAt(PlaceOf(thing, across));
        world.Input.Feed.Press(MouseButton.Left);
        Frame();
        world.Input.Feed.Release(MouseButton.Left);
        Frame(2);
    }

    private void Tap(SceneObject thing, float across = 0.5f)
    {
        world.Input.Feed.BeginTouch(7, PlaceOf(thing, across));
        Frame();
        world.Input.Feed.EndTouch(7);
        Frame(2);
    }

    private void Press(Key key)
    {
        world.Input.Feed.Press(key);
        Frame();
        world.Input.Feed.Release(key);
        Frame();
    }

    private void Frame(int count = 1)
    {
        for (var i = 0; i < count; i++)
            world.Advance(1 / 30f);
    }
}

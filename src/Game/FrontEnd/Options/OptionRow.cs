namespace Velorn.Game.FrontEnd;

/// <summary>
/// One row of a settings page: its name on the left, its value on the right. A click takes the next choice and starts over after
/// the last. Arrow keys and the drawn arrows go both ways and stop at the ends.
/// </summary>
public sealed partial class OptionRow : Component
{
    public static readonly Vector2 Size = new(700, 64);

    /// <summary>Movement a second while an arrow is held, and the least movement of one press.</summary>
    private const float SliderSpeed = 0.35f, SliderStep = 0.02f;

    /// <summary>Positions of a choice's value and of the arrows on both sides of it.</summary>
    private const float ChoiceMiddle = 165, ArrowOffset = 140, ArrowReach = 30;

    /// <summary>Alpha of an arrow at the end of the choices.</summary>
    private const float EndAlpha = 0.25f;

    private Action refresh = () => { };
    private Func<bool> isOffered = () => true;
    private Action<int>? step;
    private Choice? choice;
    private Slider? slider;

    /// <summary>Choices by index: their number, the current one, and how to set another.</summary>
    public sealed record Choice(Func<int> Count, Func<int> Chosen, Action<int> Choose)
    {
        public Choice(int count, Func<int> chosen, Action<int> choose) : this(() => count, chosen, choose)
        {
        }
    }

    /// <summary>Updates the displayed value.</summary>
    public void Refresh() => refresh();

    /// <summary>Whether the row is shown. Checked each time the page opens.</summary>
    public bool IsOffered => isOffered();

    public void OfferWhen(Func<bool> condition) => isOffered = condition;

    /// <summary>Sets what <see cref="Refresh"/> does, for custom rows.</summary>
    public void Show(Action asItStands) => refresh = asItStands;

    /// <summary>A switch for a setting that is only stored.</summary>
    public static OptionRow AddSwitch(SceneObject list, string text, Saved<bool> setting) =>
        AddSwitch(list, text, () => setting.Value, () => setting.Value = !setting.Value);

    /// <summary>On or off.</summary>
    public static OptionRow AddSwitch(SceneObject list, string text, Func<bool> isOn, Action toggle)
    {
        var row = AddPlate(list, text);
        var place = new Vector2(Size.X / 2 - 70, 0);
        var off = row.AddSprite("Off", "Switch", new Vector2(76, 42), Theme.Dust, place);
        var on = row.AddSprite("On", "SwitchOn", new Vector2(76, 42), Theme.Cyan, place);
        return row.Add<OptionRow>(made =>
        {
            made.step = _ => toggle();
            made.refresh = () => (on.Enabled, off.Enabled) = (isOn(), !isOn());
        });
    }

    /// <summary>One of several choices. The value is a text key.</summary>
    public static OptionRow AddChoice(SceneObject list, string text, Func<string> value, Choice choice)
    {
        var row = AddPlate(list, text);
        var label = row.AddLabel("Value", "", new Vector2(2 * (ArrowOffset - ArrowReach / 2), Size.Y), new Vector2(Size.X / 2 - ChoiceMiddle, 0));
        (label.FontSize, label.Overflow) = (Theme.SmallSize + 4, TextOverflow.Shrink);
        var (left, right) = (AddArrow("ChevronLeft", -1), AddArrow("ChevronRight", 1));
        return row.Add<OptionRow>(made =>
        {
            made.choice = choice;
            made.refresh = () =>
            {
                label.Text = Utils.GetLoc(value());
                left.Alpha = choice.Chosen() > 0 ? 1 : EndAlpha;
                right.Alpha = choice.Chosen() < choice.Count() - 1 ? 1 : EndAlpha;
            };
        });

        Label AddArrow(string name, float side)
        {
            var arrow = row.AddLabel(name, $"/{name}\\", new Vector2(30, 30), new Vector2(Size.X / 2 - ChoiceMiddle + side * ArrowOffset, 0));
            arrow.FontSize = Theme.SmallSize;
            return arrow;
        }
    }

    /// <summary>A button instead of a setting.</summary>
    public static OptionRow AddAction(SceneObject list, string text, ButtonController.Type command) =>
        AddPlate(list, text, command).Add<OptionRow>();

    /// <param name="show">The value as text, beside the slider.</param>
    public static OptionRow AddSlider(SceneObject list, string text, Func<float> value, Action<float> change, Func<string> show)
    {
        var row = AddPlate(list, text);
        var slider = row.AddSlider("Slider", new Vector2(220, 50), new Vector2(Size.X / 2 - 215, 0));
        var label = row.AddLabel("Value", "", new Vector2(76, Size.Y), new Vector2(Size.X / 2 - 50, 0), TextAlignment.Right);
        label.FontSize = Theme.SmallSize;
        return row.Add<OptionRow>(made =>
        {
            made.slider = slider;
            made.refresh = () => (slider.Value, label.Text) = (value(), show());
            slider.Changed.Listen(moved =>
            {
                // This event also comes when the slider is refreshed.
                if (moved != value())
                    change(moved);
                label.Text = show();
            });
        });
    }

    protected override void OnFrame()
    {
        if (slider == null || World.Interface.Hovered != Object || !MenuGate.IsOpen)
            return;
        var actions = InputActionsSingleton.Instance.playerActions;
        var push = MathF.Sign(actions.UINavigate.Value.X + actions.DirectionalMove.Value.X);
        slider.Value += push * SliderSpeed * Time.RealDelta;
    }

    private void OnNavigate(Key direction)
    {
        var way = direction switch { Key.LeftArrow => -1, Key.RightArrow => 1, _ => 0 };
        if (way == 0)
            return;
        if (slider != null)
            slider.Value += way * SliderStep;
        else
            Step(way);
    }

    private void OnClick()
    {
        if (!MenuGate.IsOpen)
            return;
        if (ClickedArrow() is var way and not 0)
            Step(way);
        else if (choice != null)
            Change(() => choice.Choose((choice.Chosen() + 1) % choice.Count()));
        else
            Step(1);
    }

    /// <summary>-1 or 1 for the clicked arrow, else 0. Clicks by key have no position.</summary>
    private int ClickedArrow()
    {
        var pointer = World.Interface.CurrentPointer;
        if (choice == null || pointer.Pressed != Object || Get<HitArea>() is not { } area)
            return 0;
        var aside = area.LocalPoint(pointer).X - (Size.X / 2 - ChoiceMiddle);
        return MathF.Abs(MathF.Abs(aside) - ArrowOffset) < ArrowReach ? MathF.Sign(aside) : 0;
    }

    private void Step(int way)
    {
        if (choice == null)
            Change(() => step?.Invoke(way));
        else if (choice.Chosen() + way is var next && next >= 0 && next < choice.Count())
            Change(() => choice.Choose(next));
    }

    private void Change(Action change)
    {
        change();
        // One setting may change others on the page.
        Object.GetInParents<ListPage>()?.RefreshRows();
    }

    private static SceneObject AddPlate(SceneObject list, string text, ButtonController.Type command = ButtonController.Type.NONE)
    {
        var row = list.AddButton(text, "", Size).Object;
        var title = row.Caption();
        (title.Alignment, title.Width, title.Overflow) = (TextAlignment.Left, 330, TextOverflow.Shrink);
        title.FontSize = Theme.SmallSize + 4;
        title.Object.LocalPosition = new Vector3(-Size.X / 2 + 24 + title.Width / 2, 0, 0);
        title.Reading(text);
        // Only for the button's sounds, if there is no command.
        row.Add<ButtonController>(made => made.m_type = command);
        return row;
    }
}

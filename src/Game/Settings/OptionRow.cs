namespace Velorn.Game.Settings;

/// <summary>
/// One line of a page: what it is called on the left, how it stands on the right. A click goes one step
/// on, on the arrow to the left one back; the arrow keys change it in both directions.
/// </summary>
public sealed class OptionRow : Component
{
    public static readonly Vector2 Size = new(700, 64);

    /// <summary>A slider moves by that much a second while an arrow is held, and at least that much at each push.</summary>
    private const float SliderSpeed = 0.35f, SliderStep = 0.02f;

    /// <summary>A choice's value between its two arrows: how far its middle is from the row's end, and the arrows from that.</summary>
    private const float ChoiceMiddle = 165, ArrowOffset = 140, ArrowReach = 30;

    private Action refresh = () => { };
    private Func<bool> isOffered = () => true;
    private Action<int>? step;
    private Slider? slider;
    private bool hasArrows;

    /// <summary>Shows the setting as it stands now.</summary>
    public void Refresh() => refresh();

    /// <summary>Whether the row is there at all, asked each time the page comes up.</summary>
    public bool IsOffered => isOffered();

    public void OfferWhen(Func<bool> condition) => isOffered = condition;

    /// <summary>For rows that change their setting by themselves.</summary>
    public void Show(Action asItStands) => refresh = asItStands;

    /// <summary>A setting that is only read from the save.</summary>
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

    /// <summary>One of several. The value is the key of a text.</summary>
    public static OptionRow AddChoice(SceneObject list, string text, Func<string> value, Action<int> step)
    {
        var row = AddPlate(list, text);
        var label = row.AddLabel("Value", "", new Vector2(270, Size.Y), new Vector2(Size.X / 2 - ChoiceMiddle, 0));
        (label.FontSize, label.Overflow) = (Theme.SmallSize + 4, TextOverflow.Shrink);
        foreach (var (name, side) in (ReadOnlySpan<(string, float)>)[("ChevronLeft", -1), ("ChevronRight", 1)])
            row.AddLabel(name, $"/{name}\\", new Vector2(30, 30), new Vector2(Size.X / 2 - ChoiceMiddle + side * ArrowOffset, 0)).FontSize = Theme.SmallSize;
        return row.Add<OptionRow>(made =>
        {
            (made.step, made.hasArrows) = (step, true);
            made.refresh = () => label.Text = Utils.GetLoc(value());
        });
    }

    /// <summary>Something to do rather than to set.</summary>
    public static OptionRow AddAction(SceneObject list, string text, ButtonController.Type command) =>
        AddPlate(list, text, command).Add<OptionRow>();

    /// <param name="show">The value in words, beside the bar.</param>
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
                // The bar also moves when the row is brought up to date.
                if (moved != value())
                    change(moved);
                label.Text = show();
            });
        });
    }

    protected override void OnFrame()
    {
        if (slider == null || World.Interface.Hovered != Object || !MenuController.IsInputOpen)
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
        if (MenuController.IsInputOpen)
            Step(IsOnLeftArrow() ? -1 : 1);
    }

    /// <summary>A click by key has no place.</summary>
    private bool IsOnLeftArrow()
    {
        var pointer = World.Interface.CurrentPointer;
        return hasArrows && pointer.Pressed == Object && Get<HitArea>() is { } area
            && MathF.Abs(area.LocalPoint(pointer).X - (Size.X / 2 - ChoiceMiddle - ArrowOffset)) < ArrowReach;
    }

    private void Step(int way)
    {
        if (step == null)
            return;
        step(way);
        // One setting may change others.
        Object.GetInParents<ListPage>()?.RefreshRows();
    }

    private static SceneObject AddPlate(SceneObject list, string text, ButtonController.Type command = ButtonController.Type.NONE)
    {
        var row = list.AddButton(text, "", Size).Object;
        var title = row.FindChild("Label")!.Get<Label>()!;
        (title.Alignment, title.Width, title.Overflow) = (TextAlignment.Left, 330, TextOverflow.Shrink);
        title.FontSize = Theme.SmallSize + 4;
        title.Object.LocalPosition = new Vector3(-Size.X / 2 + 24 + title.Width / 2, 0, 0);
        title.Object.Add<LocalisedLabel>(label => label.Key = text);
        // Most rows act by themselves; this makes the sounds.
        row.Add<ButtonController>(made => made.m_type = command);
        return row;
    }
}

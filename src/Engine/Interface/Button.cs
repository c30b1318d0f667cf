namespace Velorn.Engine.Interface;

public enum ButtonState { Normal, Hovered, Pressed, Disabled }

/// <summary>
/// A button. The message "OnClick" is a click, wherever it comes from. Disabling the component disables the
/// button and shows it.
/// </summary>
public sealed class Button : HitArea, IFades
{
    [NotCopied] private Colour shown;
    [NotCopied] private Colour from;
    [NotCopied] private float progress = 1;
    [NotCopied] private readonly List<Label> captions = [];

    private Colour normalColour = Theme.Button;

    /// <summary>The widget that is coloured by the state; null for the one of the button's own object.</summary>
    public Widget? Target { get; set; }

    public Colour NormalColour
    {
        get => normalColour;
        set
        {
            normalColour = value;
            if (Object != null)
                SetState(State);
        }
    }

    public Colour HoverColour { get; set; } = Theme.ButtonHovered;
    public Colour PressedColour { get; set; } = Theme.ButtonPressed;
    public Colour DisabledColour { get; set; } = Theme.ButtonDisabled;

    /// <summary>Played on a click, by the nearest audio source at or above the button.</summary>
    public AudioClip? ClickSound { get; set; }

    public EventList Clicked { get; private set; } = new();

    [field: NotCopied]
    public ButtonState State { get; private set; }

    private ButtonState StateAtRest => World.Interface.Hovered == Object ? ButtonState.Hovered : ButtonState.Normal;

    /// <summary>Shows a state, at once or over a moment.</summary>
    public void SetState(ButtonState state, bool atOnce = false)
    {
        State = state;
        from = shown;
        progress = atOnce ? 1 : 0;
        if (atOnce)
            Show(1);
        else
            World.Interface.Fades.Add(this);
    }

    bool IFades.Fade(float seconds)
    {
        if (IsGone || progress >= 1)
            return false;
        progress = MathF.Min(1, progress + seconds / Theme.Moment);
        Show(progress);
        return progress < 1;
    }

    protected internal override void OnEnable() => SetState(StateAtRest, atOnce: true);

    protected internal override void OnDisable() =>
        SetState(Enabled ? ButtonState.Normal : ButtonState.Disabled, atOnce: true);

    protected internal override void OnCreate()
    {
        if (!Enabled)
            SetState(ButtonState.Disabled, atOnce: true);
    }

    private void OnHover(bool hovered)
    {
        if (IsActiveAndEnabled)
            SetState(hovered ? ButtonState.Hovered : ButtonState.Normal);
    }

    private void OnPress(bool pressed)
    {
        if (IsActiveAndEnabled)
            SetState(pressed ? ButtonState.Pressed : StateAtRest);
    }

    private void OnClick()
    {
        if (!IsActiveAndEnabled)
            return;
        if (ClickSound != null)
        {
            var source = Object.GetInParents<AudioSource>() ?? Object.Add<AudioSource>(added => added.Group = SoundGroup.Interface);
            source.PlayOnce(ClickSound);
        }
        Clicked.Fire();
    }

    private void Show(float fraction)
    {
        var target = Target ?? Get<Widget>();
        if (target == null)
            return;
        shown = Colour.Lerp(from, ColourOf(State), fraction);
        target.Shade = shown;
        if (target is Sprite sprite)
        {
            var lit = State is ButtonState.Hovered or ButtonState.Pressed ? 1 : 0;
            sprite.Highlight += (lit - sprite.Highlight) * fraction;
        }
        ShowCaptions(target);
    }

    /// <summary>Text is dark on a bright button and faint on a disabled one.</summary>
    private void ShowCaptions(Widget target)
    {
        var brightness = shown.A * (0.3f * shown.R + 0.6f * shown.G + 0.1f * shown.B);
        Colour? shade = target is not Sprite ? null
            : State == ButtonState.Disabled ? Theme.Dust.WithAlpha(0.5f)
            : brightness > 0.45f ? Theme.Ink
            : null;
        if (shade != null && captions.Count == 0)
            FindCaptions(Object);
        foreach (var caption in captions)
            caption.Shade = shade;
        if (shade == null)
            captions.Clear();
    }

    /// <summary>All labels of the button, except those of other buttons below it.</summary>
    private void FindCaptions(SceneObject at)
    {
        if (at.Get<Label>() is { } caption)
            captions.Add(caption);
        foreach (var child in at.Children)
        {
            if (child.Get<HitArea>() == null && child.Get<Panel>() == null)
                FindCaptions(child);
        }
    }

    private Colour ColourOf(ButtonState state) => state switch
    {
        ButtonState.Hovered => HoverColour,
        ButtonState.Pressed => PressedColour,
        ButtonState.Disabled => DisabledColour,
        _ => normalColour,
    };
}

namespace Velorn.Game.Devices;

/// <summary>
/// The page of the timing console: two gauges above each other, and the connector below, with a light bar that reaches over both.
/// Shows the keys that move it, unless it is dragged by finger or mouse.
/// </summary>
public sealed class GaugePage : Component
{
    private const float Width = 800, Row = 110;

    /// <summary>Seconds for which one sees that a press was wrong, and where: longer than the page is red, as the next try may begin at once.</summary>
    private const float MarkTime = 2.5f;

    private static readonly Vector2 card = new(Width + 300, 4 * Row + 2 * Theme.Margin + 60);

    private Sprite leftKey = null!, rightKey = null!, okKey = null!, verdict = null!;
    private ActivateButtonQTController console = null!;
    private Sprite pressed = null!;
    private float shownRefusal, markLeft;
    private SceneObject panel = null!, frame = null!;

    /// <summary>Hidden until the console is activated.</summary>
    public static ActivateButtonQTController Build(SceneObject parent, string name = "Gauge console")
    {
        var console = ConsolePage.Build<ActivateButtonQTController>(parent, name, card, out var panel);
        var top = card.Y / 2 - Theme.Margin - Row / 2;
        // Added first, so that the gauges' thumbs are drawn above it.
        var connector = panel.AddSlider("Connector", new Vector2(Width, 90), new Vector2(0, top - 2 * Row));
        connector.Object.Get<KeyNavigation>()!.Enabled = false;
        connector.Foreground!.Object.SetActive(false);
        // A grip, for only the two gauges are lights.
        var grip = connector.Thumb!.Object.Get<Sprite>()!;
        (grip.Name, grip.Size) = ("Square", new Vector2(14, 44));
        var frame = AddFrame(connector.Thumb!.Object, 2 * Width * console.tolerance);
        (console.gauge1, console.gauge2, console.connector) = (AddGauge(panel, "Running", top), AddGauge(panel, "Resting", top - Row), connector);

        var buttons = top - 3 * Row - 30;
        var ok = AddButton(panel, "OK", "Check", new Vector2(0, buttons));
        ok.Clicked.Add(console, nameof(ActivateButtonQTController.OkPressed));
        AddButton(panel, "Cancel", "Cross", new Vector2(-Width / 2 + 40, buttons)).Clicked.Add(console, nameof(ActivateButtonQTController.ButtonCancelPressed));
        console.Object.Add<GaugePage>(page =>
        {
            (page.console, page.panel, page.frame) = (console, panel, frame);
            page.verdict = panel.AddSprite("Verdict", "", new Vector2(72, 72), Colour.White, new Vector2(Width / 2 - 40, buttons));
            page.pressed = console.gauge1.Object.AddSprite("Pressed", "Circle", new Vector2(40, 40), Theme.Vermilion);
            page.leftKey = AddSign(panel, new Vector2(-Width / 2 - 90, top - 2 * Row));
            page.rightKey = AddSign(panel, new Vector2(Width / 2 + 90, top - 2 * Row));
            page.okKey = AddSign(panel, new Vector2(180, buttons));
        });
        return console;
    }

    protected override void OnEnable()
    {
        // Touch players need no key signs.
        var hub = InputActionsSingleton.Instance;
        var hasKeys = DeviceInUse.ReplacesTouch;
        leftKey.Name = hasKeys ? hub.SpriteOf(hub.playerActions.MoveLeft) : "";
        rightKey.Name = hasKeys ? hub.SpriteOf(hub.playerActions.MoveRight) : "";
        okKey.Name = hasKeys ? hub.SpriteOf(hub.playerActions.Submit) : "";
    }

    /// <summary>A wrong press shakes the page and turns it red; a right one marks the gauge in green.</summary>
    protected override void OnFrame()
    {
        ShowPressedPlace();
        var colour = console.Refusal > 0 ? Theme.Vermilion : console.won ? Theme.Green : Theme.Cyan;
        frame.Get<Sprite>()!.Colour = colour.WithAlpha(console.Refusal > 0 || console.won ? 0.35f : 0.12f);
        foreach (var edge in frame.Children)
            edge.Get<Sprite>()!.Colour = colour;
        (verdict.Name, verdict.Colour) = console.won ? ("Check", Theme.Green) : (markLeft > 0 ? "Cross" : "", Theme.Vermilion);
        panel.LocalPosition = new Vector3(MathF.Sin(console.Refusal * 6 * MathF.PI) * 16 * console.Refusal, 0, 0);
    }

    /// <summary>Marks in red where the moving gauge was at a wrong press.</summary>
    private void ShowPressedPlace()
    {
        var thumb = console.gauge1!.Thumb!;
        markLeft = console.won ? 0 : markLeft - Time.RealDelta;
        if (console.Refusal > shownRefusal)
            (pressed.Object.LocalPosition, markLeft) = (thumb.Object.LocalPosition, MarkTime);
        shownRefusal = console.Refusal;
        pressed.Object.SetActive(markLeft > 0);
        if (shownRefusal > 0)
            thumb.Colour = thumb.Colour.WithAlpha(0.3f);
    }

    private static ProgressBar AddGauge(SceneObject panel, string name, float y)
    {
        var gauge = panel.AddProgressBar(name, new Vector2(Width, 10), new Vector2(0, y));
        gauge.Foreground!.Object.SetActive(false);
        gauge.Thumb = gauge.Object.AddSprite("Thumb", "Circle", new Vector2(40, 40), Theme.Cyan);
        return gauge;
    }

    private static SceneObject AddFrame(SceneObject thumb, float width)
    {
        const float Height = 2.9f * Row;
        var frame = thumb.AddSprite("Frame", "Square", new Vector2(width, Height), Theme.Cyan.WithAlpha(0.12f), new Vector2(0, Height / 2 - 0.4f * Row)).Object;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            frame.AddSprite("Edge", "Square", new Vector2(4, Height), Theme.Cyan, new Vector2(side * width / 2, 0));
        return frame;
    }

    private static Button AddButton(SceneObject panel, string name, string icon, Vector2 at)
    {
        var button = panel.AddButton(name, $"/{icon}\\", new Vector2(name == "OK" ? 240 : 110, 110), at);
        button.Object.Caption().FontSize = 56;
        button.Object.Get<KeyNavigation>()!.Enabled = false;
        return button;
    }

    private static Sprite AddSign(SceneObject panel, Vector2 at) => panel.AddSprite("Key", "", new Vector2(64, 64), Colour.White, at);
}

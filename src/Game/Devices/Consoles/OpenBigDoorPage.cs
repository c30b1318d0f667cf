namespace Velorn.Game.Devices;

/// <summary>The great door's console on the screen: two upright gauges, and under each what raises it.</summary>
public sealed class OpenBigDoorPage : Component
{
    private const float Height = 460;

    private Sprite leftKey = null!, rightKey = null!;

    /// <summary>Hidden until the console is activated.</summary>
    public static OpenBigDoorController Build(SceneObject parent, string name = "Great door console")
    {
        var made = ConsolePage.Build<OpenBigDoorController>(parent, name, new Vector2(640, Height + 260), out var panel);
        var (left, right) = (AddGauge(panel, -140), AddGauge(panel, 140));
        made.Object.Add<OpenBigDoorPage>(page =>
        {
            page.leftKey = panel.AddSprite("Left key", "", new Vector2(72, 72), Colour.White, new Vector2(-140, -Height / 2 - 62));
            page.rightKey = panel.AddSprite("Right key", "", new Vector2(108, 72), Colour.White, new Vector2(140, -Height / 2 - 62));
        });
        (made.gauge1, made.gauge2) = (left, right);
        return made;
    }

    /// <summary>A line near its top says from where on it counts.</summary>
    private static Slider AddGauge(SceneObject panel, float x)
    {
        var size = new Vector2(56, Height);
        var track = panel.AddSprite("Gauge", "Track", size, Theme.Line.WithAlpha(0.6f), new Vector2(x, 40));
        var fill = track.Object.AddSprite("Fill", "Track", size, Theme.Cyan);
        track.Object.AddSprite("Goal", "Square", new Vector2(110, 4), Theme.Green, new Vector2(0, Height * (OpenBigDoorController.Full - 0.5f)));
        var thumb = track.Object.AddSprite("Thumb", "Thumb", new Vector2(84, 84), Theme.Cyan);
        return track.Object.Add<Slider>(gauge =>
        {
            (gauge.Size, gauge.Margin, gauge.Direction) = (size, 40, FillDirection.BottomToTop);
            (gauge.Foreground, gauge.Thumb) = (fill, thumb);
        });
    }

    protected override void OnEnable()
    {
        // Fingers need no sign.
        var hasKeys = DeviceInUse.ReplacesTouch;
        var hub = InputActionsSingleton.Instance;
        leftKey.Name = hasKeys ? hub.SpriteOf(hub.playerActions.MoveLeft) : "";
        rightKey.Name = hasKeys ? InputActionsSingleton.GetSpriteNameForHandle("Right Stick") : "";
    }
}

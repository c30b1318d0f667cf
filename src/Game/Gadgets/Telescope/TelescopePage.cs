namespace Velorn.Game.Gadgets;

/// <summary>The eyepiece around what one sees through a telescope, and the key that leads back.</summary>
public sealed class TelescopePage : Component
{
    /// <summary>The round picture, and how far its edge is blurred.</summary>
    private const float Radius = 500, Blurred = 36;

    /// <summary>Wider and higher than any window.</summary>
    private static readonly Vector2 all = new(6000, 4000);

    private static readonly Vector2 corner = new(Radius + 110, 70 - Radius);

    private static readonly Drawing eyepiece = new(0, (painter, look) =>
    {
        const int Rings = 18;
        const float Thick = Blurred / Rings;
        painter.Ring(look.Centre, look.Width / 2, look.Width / 2 - Radius, look.Colour);
        // They lap over each other a little, or pale lines would show between them.
        for (var i = 0; i < Rings; i++)
            painter.Ring(look.Centre, Radius - i * Thick + 0.5f, Thick + 0.5f, look.Colour.WithAlpha(look.Colour.A * MathF.Pow(1 - (i + 0.5f) / Rings, 2)));
    });

    private SceneObject leave = null!;
    private Sprite leaveKey = null!;

    /// <summary>Hidden until somebody looks through it.</summary>
    public static TelescopeController Build(SceneObject parent)
    {
        Drawings.Add("Eyepiece", eyepiece);
        var console = new SceneObject("Eyepiece", parent, active: false);
        console.Add<InterfaceRoot>();
        var view = new SceneObject("Camera", console);
        // Below the HUD, so that subtitles stay readable.
        view.Add<InterfaceCamera>(camera => camera.Order = 25);
        view.AddSprite("Tube", "Eyepiece", all, Colour.Black);
        var button = view.AddButton("Leave", @"/Cross\", new Vector2(96), corner);
        button.Object.Caption().FontSize = 50;
        button.Object.Get<KeyNavigation>()!.Enabled = false;
        var key = view.AddSprite("Leave key", "", new Vector2(72), Colour.White, corner);
        var lid = new SceneObject("Eyelid", view);
        lid.Add<Panel>(panel => panel.Order = 1);
        lid.AddSprite("Dark", "Square", all, Colour.Black);
        console.Add<ClipPlayer>().Add(new AnimationClip(ConsolePage.Motion).Set<Panel>("Camera/Eyelid", nameof(Panel.Alpha), (0, 1), (TelescopeController.Blink, 0)));
        console.Add<TelescopePage>(page => (page.leave, page.leaveKey) = (button.Object, key));
        var made = console.Add<TelescopeController>();
        button.Clicked.Add(made, nameof(TelescopeController.LeavePressed));
        return made;
    }

    protected override void OnEnable()
    {
        // Without a pointer, a button there could not be pressed.
        var hasKeys = DeviceInUse.ReplacesTouch;
        leave.SetActive(!hasKeys);
        leaveKey.Name = hasKeys ? InputActionsSingleton.Instance.SpriteOf(Actions.Cancel) : "";
    }

    private static PlayerActions Actions => InputActionsSingleton.Instance.playerActions;
}

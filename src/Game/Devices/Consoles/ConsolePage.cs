namespace Velorn.Game.Devices;

/// <summary>Shared parts of the consoles' pages: a card over the running game that slides in and out.</summary>
internal static class ConsolePage
{
    public const string Motion = "ShowKeycodeMinigame";

    private const float Seconds = 0.25f, Small = 0.92f;

    /// <summary>Hidden until the console is activated. The card's content is added to <paramref name="panel"/>.</summary>
    public static T Build<T>(SceneObject parent, string name, Vector2 size, out SceneObject panel) where T : PageConsole, new()
    {
        var console = new SceneObject(name, parent, active: false);
        console.Add<InterfaceRoot>();
        var view = new SceneObject("Camera", console);
        view.Add<InterfaceCamera>(camera => camera.Order = 40);
        panel = new SceneObject("Panel", view) { LocalScale = new Vector3(Small) };
        panel.Add<Panel>(all => all.Alpha = 0);
        // Opaque: in sunlight, even a fiftieth of the world behind it shows as a black picture on the card.
        panel.AddCard("Card", size).Colour = Theme.Ink;
        console.Add<ClipPlayer>().Add(new AnimationClip(Motion)
            .Scale("Camera/Panel", (0, new Vector3(Small)), (Seconds, Vector3.One))
            .Set<Panel>("Camera/Panel", nameof(Panel.Alpha), (0, 0), (Seconds, 1)));
        var sound = console.Add<AudioSource>(source => source.Group = SoundGroup.Interface);
        return console.Add<T>(made => made.sourceToPlayOn = sound);
    }
}

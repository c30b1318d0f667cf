namespace Velorn.Templates;

/// <summary>Desks with console pages, and the consoles' sounds.</summary>
public static class Consoles
{
    private static readonly AudioClip key = Sound("Change"), right = Sound("NoticeGood"), wrong = Sound("NoticeBad");

    /// <summary>The timing console. Activates the targets when it is solved.</summary>
    public static ActivateButtonQTController Gauges(SceneObject parent, Vector3 at, float yaw, params SceneObject[] targets)
    {
        var console = GaugePage.Build(parent).Sounding();
        (console.attachedSwitch, console.onWin) = (Switches.Pedestal(parent, at, yaw, console.Object).NeedsNoExactAim().Object, targets);
        return console;
    }

    public static T Sounding<T>(this T console) where T : PageConsole
    {
        (console.keySound, console.winSound, console.wrongSound) = (key, right, wrong);
        return console;
    }

    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/Interface/{name}.ogg");
}

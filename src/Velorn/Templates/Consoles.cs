namespace Velorn.Templates;

/// <summary>Desks that open a console on the screen, and what all consoles sound like.</summary>
public static class Consoles
{
    private static readonly AudioClip key = Sound("Change"), right = Sound("NoticeGood"), wrong = Sound("NoticeBad");

    /// <summary>Its gauges have to be caught at the right moment; then the targets are set going.</summary>
    public static ActivateButtonQTController Gauges(SceneObject parent, Vector3 at, float yaw, params SceneObject[] targets)
    {
        var console = GaugePage.Build(parent).Sounding();
        (console.attachedSwitch, console.onWin) = (Switches.Pedestal(parent, at, yaw, console.Object).IsEasyToMeet().Object, targets);
        return console;
    }

    public static T Sounding<T>(this T console) where T : PageConsole
    {
        (console.keySound, console.winSound, console.wrongSound) = (key, right, wrong);
        return console;
    }

    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/Interface/{name}.ogg");
}

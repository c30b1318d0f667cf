/*
 * Gives a page console its three sounds, from clips that all consoles share, and returns the same
 * console so that the call can be chained.
 */
namespace Velorn.Templates;

/// <summary>What consoles on the screen sound like.</summary>
public static class ConsoleSounds
{
    private static readonly AudioClip key = Sound("Change"), right = Sound("NoticeGood"), wrong = Sound("NoticeBad");

    public static T Sounding<T>(this T console) where T : PageConsole
    {
        (console.keySound, console.winSound, console.wrongSound) = (key, right, wrong);
        return console;
    }

    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/Interface/{name}.ogg");
}

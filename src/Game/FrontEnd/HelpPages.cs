using System.Net;
using System.Text;
using System.Text.RegularExpressions;

namespace Velorn.Game.FrontEnd;

/// <summary>
/// The game's help: a page for each chapter with a section for each puzzle. A section has one hint that is visible,
/// a second one to click, and the solution to click. Their texts have keys such as "Help_box_Title", "_Hint1",
/// "_Hint2", "_Solution". The pages are generated in the player's language each time.
/// </summary>
public static partial class HelpPages
{
    private const string Folder = "Help", Door = "Here.html";

    /// <summary>The sections of each page, in the order of play.</summary>
    internal static readonly Dictionary<string, string[]> All = new()
    {
        ["chapter-1-puzzle-hints"] = ["keypad", "slice", "box", "boxes", "clocks", "dangeroom", "arch", "sweep", "goleft"],
        ["chapter-2-puzzle-hints"] = ["belts", "presses", "carriage", "regulator", "current", "bridge", "draughts", "lamp", "bigroom"],
        ["chapter-3-puzzle-hints"] = ["roofs", "vanes", "sundial", "chimneys", "signals", "lightways", "roadsend", "organ", "dynamos"],
        ["chapter-4-puzzle-hints"] =
            ["train", "fair", "torch", "mirrors1", "mirrors2", "aviary", "planets", "battery", "greatdoor", "soul", "white"],
        ["chapter-5-puzzle-hints"] = ["stage", "choice", "left", "right", "falling", "home"],
        ["velorn-tide-bonus"] = ["wallpapers", "soundtrack", "chairs"],
        ["velornoween-hints"] = ["pumpkins"],
        ["velornxmas-hints"] = ["bells"],
        ["level-editor"] = ["building", "linking", "trying", "giving"],
        ["contact-us"] = ["stuck", "keys", "slow", "saves"],
    };

    private static readonly string style = """
        :root { color-scheme: dark }
        body { margin: 0; background: #0b1a20; color: #d9d2c3; font: 18px/1.6 system-ui, sans-serif }
        main { max-width: 42em; margin: auto; padding: 3em 1.5em 50vh }
        h1 { font-weight: 300; letter-spacing: .06em } h2 { font-size: 1.2em; margin: 0; color: #ffb066 }
        a { color: #6fd3e0 } nav a { margin-right: 1.2em; white-space: nowrap }
        section { margin: 1.4em 0; padding: 1.1em 1.4em; background: #12262d; border-left: 3px solid #2c4a53; border-radius: 4px; scroll-margin-top: 22vh }
        section:target { border-color: #ffb066; background: #183039 }
        :lang(ko) { word-break: keep-all }
        p { margin: .6em 0 } details { margin-top: .5em } summary { cursor: pointer; color: #6fd3e0 }
        """;

    /// <summary>The page and section about where the player is.</summary>
    internal static string Here => Journey.Current is { } journey
        ? journey.Level.HelpAt(journey.Checkpoint, PuzzleHints.Instance?.HelpPage ?? "")
        : HelpPlace.Contact;

    /// <summary>On another site, if one is named. Returns false when no browser can be opened.</summary>
    public static bool OpenHere(World world)
    {
        var page = Here;
        if (page.StartsWith("http", StringComparison.OrdinalIgnoreCase))
            return world.Browser.Open(page);
        return Addresses.Has("Help") ? world.Browser.Open($"{Addresses.Of("Help").TrimEnd('/')}/{page}") : Open(world, page);
    }

    /// <summary>Returns false when no browser can be opened.</summary>
    /// <param name="page">The page's name and section: "chapter-1-puzzle-hints#box".</param>
    public static bool Open(World world, string page)
    {
        var (name, place) = page.Split('#', 2) is [var first, var second] ? (first, second) : (page, "");
        if (!All.TryGetValue(name, out var places))
            (name, places) = ("contact-us", All["contact-us"]);
        if (!places.Contains(place))
            place = "";
        try
        {
            foreach (var each in All.Keys)
                Write(each + ".html", PageOf(each));
            // Some systems drop the part after "#" from file addresses, so a small page redirects to the section.
            var target = name + ".html" + (place == "" ? "" : "#" + place);
            Write(Door, $"""<!DOCTYPE html><meta charset="utf-8"><title>…</title><meta http-equiv="refresh" content="0; url={target}"><a href="{target}">…</a>""");
            return world.Browser.OpenOwnPage(Path.Combine(Folder, Door));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The help pages cannot be written: {error.Message}");
            return false;
        }
    }

    private static void Write(string name, string content) =>
        AtomicFile.Write(Path.Combine(CacheFolder.Path, Folder, name), Encoding.UTF8.GetBytes(content));

    internal static string PageOf(string name)
    {
        var page = new StringBuilder($"""
            <!DOCTYPE html>
            <html lang="{World.Current.Texts.Code}">
            <meta charset="utf-8"><meta name="viewport" content="width=device-width">
            <title>{Words(TitleOf(name))} – {Words(Utils.GetLoc("Game_Title"))}</title>
            <style>{style}</style>
            <main>
            <nav>{string.Concat(All.Keys.Select(each => each == name ? "" : $"<a href=\"{each}.html\">{Words(TitleOf(each))}</a> "))}</nav>
            <h1>{Words(TitleOf(name))}</h1>

            """);
        foreach (var place in All[name])
        {
            page.Append($"<section id=\"{place}\"><h2>{Text(place, "Title")}</h2>\n<p>{Text(place, "Hint1")}</p>\n");
            foreach (var more in (ReadOnlySpan<string>)["Hint2", "Solution"])
            {
                if (World.Current.Texts.Has($"Help_{place}_{more}"))
                    page.Append($"<details><summary>{Words(Utils.GetLoc("Help_" + more))}</summary><p>{Text(place, more)}</p></details>\n");
            }
            page.Append("</section>\n");
        }
        return page.Append("</main></html>\n").ToString();
    }

    /// <summary>Chapters have the same names as in the game.</summary>
    private static string TitleOf(string page) =>
        page.StartsWith("chapter-", StringComparison.Ordinal) ? Utils.GetLoc("Chapter " + page["chapter-".Length]) : Utils.GetLoc("Help_" + page);

    private static string Text(string place, string part) => Words(Utils.GetLoc($"Help_{place}_{part}")).Replace("\n", "<br>\n");

    /// <summary>A browser would break the line before a French question mark, which the game doesn't.</summary>
    private static string Words(string text) => WebUtility.HtmlEncode(UnbreakableBlank.Replace(text, "\u00A0"));

    [GeneratedRegex("(?<=«) | (?=[?!:;»])")]
    private static partial Regex UnbreakableBlank { get; }
}

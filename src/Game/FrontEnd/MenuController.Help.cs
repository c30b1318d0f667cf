/*
 * Picks a help page from the player's level and last checkpoint and opens it in the browser.
 * AppropriateHelp looks the place up in the table, Open turns the result into something that can
 * be opened, and DisplayAppropriateHelp shows a notice if that fails. Rows are tried from the top,
 * so the "" row of a level must exist and stand last: rows after it would never be reached, and
 * without it an unlisted checkpoint would throw.
 */
namespace Velorn.Game.FrontEnd;

/// <summary>Which help page belongs to where the player is.</summary>
public sealed partial class MenuController
{
    /// <summary>
    /// Used when there is no player or the level has no entry in the table.
    /// </summary>
    private const string Contact = "contact-us";

    /// <summary>
    /// For a level, by the last checkpoint ("" is any other one): the page and the place on it, and whether a room may name
    /// another one instead.
    /// </summary>
    private static readonly Dictionary<int, (string Checkpoint, string Page, bool CanDiffer)[]> help = new()
    {
        [1] =
        [
            ("Room3", "chapter-1-puzzle-hints#slice", false), ("Room5", "chapter-1-puzzle-hints#box", false),
            ("Room5_1", "chapter-1-puzzle-hints#boxes", true), ("Room7", "chapter-1-puzzle-hints#dangeroom", false),
            ("Room7_2", "chapter-1-puzzle-hints#dangeroom", false), ("Room8", "chapter-1-puzzle-hints#goleft", false),
            ("", "chapter-1-puzzle-hints", false),
        ],
        [2] =
        [
            ("Room2", "chapter-2-puzzle-hints#bridge", false), ("Room4_2", "chapter-2-puzzle-hints#bigroom", false),
            ("", "chapter-2-puzzle-hints", false),
        ],
        [3] = [("", "chapter-3-puzzle-hints", true)],
        [4] =
        [
            ("Room1", "chapter-4-puzzle-hints#train", false), ("Room3", "chapter-4-puzzle-hints#torch", true),
            ("Room3b_AfterCutTrap", "chapter-4-puzzle-hints#mirrors1", true), ("Room4", "chapter-4-puzzle-hints#soul", true),
            ("Room5", "chapter-4-puzzle-hints#white", false), ("", "chapter-4-puzzle-hints", false),
        ],
        [freedomChapterNumber] =
        [
            ("Room1", "chapter-5-puzzle-hints", true), ("LoopEnding_CorridorStart", "chapter-5-puzzle-hints#right", false),
            ("", "chapter-5-puzzle-hints", false),
        ],
        [treeEndingChapterNumber] = [("", "chapter-5-puzzle-hints#left", false)],
        [bonusChapterNumber] = [("", "velorn-tide-bonus", false)],
        [halloweenLevelID] = [("", "velornoween-hints", false)],
        [xmasLevelID] = [("", "velornxmas-hints", false)],
    };

    /// <summary>Opens the help in the browser, at the puzzle that the player stands before.</summary>
    public void DisplayAppropriateHelp()
    {
        // The content is finished text, not a key, because the address is added on its own line
        // for the player to read.
        if (!Open(AppropriateHelp()))
            Ask(new Question("HelpPage_Title", $"{Utils.GetLoc("HelpPage_NoBrowser")}\n{World.Browser.LastOpened}") { Buttons = [ButtonController.Type.OK] });
    }

    /// <summary>
    /// A full address goes to the browser unchanged. Otherwise the page is a relative name, joined
    /// to the configured help address with exactly one slash whether or not that ends in one, or
    /// handed to HelpPages when none is configured.
    /// </summary>
    private bool Open(string page)
    {
        if (page.StartsWith("http", StringComparison.OrdinalIgnoreCase))
            return World.Browser.Open(page);
        return Addresses.Has("Help") ? World.Browser.Open($"{Addresses.Of("Help").TrimEnd('/')}/{page}") : HelpPages.Open(World, page);
    }

    internal static string AppropriateHelp()
    {
        if (Controls.Instance is not { } player || !help.TryGetValue(player.currentLevel, out var places))
            return Contact;
        var checkpoint = GameProgress.Checkpoint.Value;
        // Checkpoints must match exactly: in level 1 "Room5_1" gives "#boxes", not the "#box" of
        // "Room5", and an unlisted "Room6" falls through to the plain chapter page.
        var (_, page, canDiffer) = places.First(place => place.Checkpoint == checkpoint || place.Checkpoint == "");
        return canDiffer && Controls.HasHelpOverride() ? Controls.GetHelpLinkOverride() : page;
    }
}

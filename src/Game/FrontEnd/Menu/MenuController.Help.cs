namespace Velorn.Game.FrontEnd;

/// <summary>Opening the help page for the current place.</summary>
public sealed partial class MenuController
{
    /// <summary>Opens the help in the browser, at the current puzzle.</summary>
    public void DisplayAppropriateHelp()
    {
        if (!Open(AppropriateHelp()))
            questions.Ask(new Question("HelpPage_Title", $"{Utils.GetLoc("HelpPage_NoBrowser")}\n{World.Browser.LastOpened}") { Buttons = [ButtonController.Type.OK] });
    }

    private bool Open(string page)
    {
        if (page.StartsWith("http", StringComparison.OrdinalIgnoreCase))
            return World.Browser.Open(page);
        return Addresses.Has("Help") ? World.Browser.Open($"{Addresses.Of("Help").TrimEnd('/')}/{page}") : HelpPages.Open(World, page);
    }

    internal static string AppropriateHelp() => Journey.Current is { } journey
        ? journey.Level.HelpAt(journey.Checkpoint, PuzzleHints.Instance?.HelpPage ?? "")
        : HelpPlace.Contact;
}

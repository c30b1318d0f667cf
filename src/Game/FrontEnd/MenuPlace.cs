namespace Velorn.Game.FrontEnd;

/// <summary>Where the menus offer something.</summary>
public enum MenuPlace
{
    /// <summary>Nowhere: whoever wants it opens it by its command.</summary>
    None,

    /// <summary>Other ways to play, behind one button of the main menu. Not while a game is paused.</summary>
    Play,

    /// <summary>What the player has earned, found and made his own, behind one button of the main and the pause menu.</summary>
    Collection,

    /// <summary>Small and in the upper corner: who is playing, and help.</summary>
    Corner,

    /// <summary>Below the rows of a tab of the settings.</summary>
    GameSettings,
    ControlsSettings,
    PictureSettings,
}

/// <summary>A button of the menus. Several in one place stand in the order in which they were added.</summary>
/// <param name="Text">The key of its text. If there is one of that name with "_About", it stands below it where there is room.</param>
/// <param name="IsOffered">Asked each time the place comes up.</param>
public sealed record MenuItem(MenuPlace Place, string Text, ButtonController.Type Command, Func<bool> IsOffered);

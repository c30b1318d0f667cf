/*
 * Builds a wall board from a plate, two rails and a page with two labels. The labels start empty
 * and are handed to the HallOfFameController on the board, which is added last because it needs
 * both.
 */
namespace Velorn.Templates;

/// <summary>Boards with the best times of all players.</summary>
public static class FameBoards
{
    /// <summary>On a wall, looking along its z axis.</summary>
    public static SceneObject Build(SceneObject room, Vector3 at, float yaw)
    {
        // The page is laid out in units of 1/700 m, so it measures 770 by 980 and is scaled down
        // to fit the plate.
        const float Width = 1.1f, Height = 1.4f, Units = 700;
        var board = room.Group("Hall of fame", at, yaw);
        board.Detail("Plate", Shapes.BevelledBox(Width + 0.06f, Height + 0.06f, 0.03f, 0.01f), Palette.Casing, new(0, 0, 0.015f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            board.Detail("Rail", Shapes.BevelledBox(Width + 0.1f, 0.016f, 0.045f, 0.005f), Palette.Brass, new(0, side * (Height / 2 + 0.03f), 0.02f));
        // The plate's front is at 0.03, so the page lies 2 mm before it and does not flicker
        // against it.
        var page = new SceneObject("Page", board) { LocalPosition = new Vector3(0, 0, 0.032f), LocalAngles = new Vector3(0, 180, 0), LocalScale = new Vector3(1 / Units) };
        page.Add<WorldPage>(made => (made.Width, made.Height, made.Background, made.Glow) = (Width * Units, Height * Units, Theme.Ink, 0.5f));
        var title = page.AddLabel("Title", "", new Vector2(Width * Units - 60, 60), new Vector2(0, Height * Units / 2 - 60));
        (title.Font, title.Overflow, title.Colour) = (Theme.DisplayFont, TextOverflow.Shrink, Theme.Amber);
        // Reaches from -460 to 370, which leaves 30 units below it and 30 up to the title's lower
        // edge at 400.
        var players = page.AddLabel("Players", "", new Vector2(Width * Units - 60, Height * Units - 150), new Vector2(0, -45), TextAlignment.Left);
        (players.FontSize, players.Overflow) = (Theme.HeadingSize, TextOverflow.Shrink);
        board.Add<HallOfFameController>(fame => (fame.playersLabel, fame.titleLabel) = (players, title));
        return board;
    }
}

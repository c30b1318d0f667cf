namespace Velorn.Templates;

/// <summary>Monitors with a text on them. Cyan as usual, red for what is off or shut, green for what works.</summary>
public static class Screens
{
    private const float Units = 1000, Frame = 0.05f;

    /// <summary>On a wall, in metres. It looks along its z axis, away from the wall.</summary>
    /// <param name="key">The text's key.</param>
    public static ScreenController Monitor(
        SceneObject parent, Vector3 at, float yaw, string key, float width = 1.1f, float height = 0.55f, Action<ScreenController>? setup = null)
    {
        var place = parent.Group("Screen", at, yaw);
        place.Detail("Case", Shapes.BevelledBox(width + 2 * Frame, height + 2 * Frame, 0.08f, 0.02f), Palette.Casing, new Vector3(0, 0, 0.04f));
        var size = new Vector2(width, height) * Units;
        var page = new SceneObject("Page", place) { LocalPosition = new Vector3(0, 0, 0.086f), LocalAngles = new Vector3(0, 180, 0), LocalScale = new Vector3(1 / Units) };
        page.Add<WorldPage>(made => (made.Width, made.Height, made.Background) = (size.X, size.Y, Theme.Ink));
        var content = new SceneObject("Content", page);
        content.AddSprite("Cyan", "Square", size, Theme.Deep);
        var red = content.AddSprite("Red", "Square", size, new Colour(0.3f, 0.06f, 0.03f)).Object;
        var green = content.AddSprite("Green", "Square", size, new Colour(0.05f, 0.24f, 0.1f)).Object;
        var label = content.AddLabel("Text", "", size * 0.9f);
        label.FontSize = size.Y * 0.3f;
        return place.Add<ScreenController>(screen =>
        {
            (screen.m_content, screen.redColorPlane, screen.greenColorPlane) = (content, red, green);
            screen.m_mainLabelFormatter = label.Object.Add<FormatLabel>(text => text.localizationKey = key);
            setup?.Invoke(screen);
        });
    }
}

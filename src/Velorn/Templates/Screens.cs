namespace Velorn.Templates;

/// <summary>Monitors with a text: cyan by default, red for "off", green for "works".</summary>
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

    /// <summary>A large screen with the number of working generators. Below it, each has a lamp for every hit that it still takes.</summary>
    public static GeneratorStatusScreenController Generators(SceneObject parent, Vector3 at, float yaw, params GeneratorController[] generators)
    {
        const float Width = 3.6f, Height = 1.5f;
        var place = parent.Group("Generator screen", at, yaw);
        place.Detail("Case", Shapes.BevelledBox(Width + 2 * Frame, Height + 2 * Frame, 0.12f, 0.02f), Palette.Casing, new Vector3(0, 0, 0.06f));
        var size = new Vector2(Width, Height) * Units / 2;
        var page = new SceneObject("Page", place) { LocalPosition = new Vector3(0, 0, 0.14f), LocalAngles = new Vector3(0, 180, 0), LocalScale = new Vector3(2 / Units) };
        page.Add<WorldPage>(made => (made.Width, made.Height, made.Background, made.Glow) = (size.X, size.Y, Theme.Ink, 1));
        var title = page.AddLabel("Title", "", new Vector2(size.X * 0.94f, 170), new Vector2(0, 250));
        // To be read from afar, as what it counts is not done by rising.
        (title.FontSize, title.Overflow) = (130, TextOverflow.Shrink);
        title.Object.Add<FormatLabel>(text => text.localizationKey = "GeneratorsRunning");
        var counter = page.AddLabel("Counter", "", new Vector2(size.X, 300), new Vector2(0, 15));
        (counter.Font, counter.FontSize) = (Theme.DisplayFont, 270);
        var screen = place.Add<GeneratorStatusScreenController>(made =>
        {
            (made.titleLabel, made.counterLabel, made.allGenerators) = (title, counter, generators);
            (made.hitLamps, made.outSigns) = AddLamps(page, generators.Length);
        });
        foreach (var generator in generators)
        {
            generator.m_onHit.Add(screen, nameof(GeneratorStatusScreenController.RefreshNow));
            generator.m_onExplode.Add(screen, nameof(GeneratorStatusScreenController.Refresh));
        }
        return screen;
    }

    /// <summary>In the row below the counter.</summary>
    private static (Sprite[][] Lamps, SceneObject[] Signs) AddLamps(SceneObject page, int generators)
    {
        const float Apart = 150, Between = 420, Low = -245;
        var (lamps, signs) = (new Sprite[generators][], new SceneObject[generators]);
        for (var i = 0; i < generators; i++)
        {
            var x = (i - (generators - 1) / 2f) * Between;
            lamps[i] = [.. Enumerable.Range(0, GeneratorController.Hits).Select(hit =>
                page.AddSprite("Hit lamp", "Square", new(130, 80), Theme.Amber, new(x + (hit - (GeneratorController.Hits - 1) / 2f) * Apart, Low)))];
            signs[i] = page.AddSprite("Out", "Check", new(190), Theme.Green, new(x, Low)).Object;
        }
        return (lamps, signs);
    }
}

namespace Velorn.Game.FrontEnd;

/// <summary>The game's name. It is shown first in the boot scene and stays in the same place in the menu.</summary>
public static class GameTitle
{
    /// <summary>The left edge of the front-end's texts and buttons, as a part of the page's width.</summary>
    public const float Left = 0.104f;

    public const float Height = 300;

    /// <summary>Pages are scaled to fit this width into narrow windows.</summary>
    public const float NeededWidth = 860;

    /// <summary>Below the HUD.</summary>
    public const int PageOrder = 20;

    /// <summary>The name looks the same in all languages. Other words find their letters in the fonts of theirs.</summary>
    private static readonly Font lettering = new(Font.DisplayFamily);

    /// <summary>Prepares a page for the front-end: size, scale and order.</summary>
    public static void MakePage(SceneObject page)
    {
        page.Add<InterfaceRoot>(root => root.NeededWidth = NeededWidth);
        var eye = new SceneObject("Camera", page);
        eye.Add<InterfaceCamera>(camera => camera.Order = PageOrder);
    }

    /// <summary>The heading of another page, at the same place.</summary>
    public static void BuildHeading(SceneObject page, string key)
    {
        var heading = page.AddTitle("Heading", "", new Vector2(700, 90), new Vector2(0, 410));
        heading.Object.Add<Anchors>(anchors => anchors.Left = new Anchor(Left));
        heading.Reading(key);
    }

    public static LocalisedLabel Build(SceneObject page)
    {
        var title = new SceneObject("Title", page) { LocalPosition = new Vector3(0, Height, 0) };
        title.Add<Label>(label =>
        {
            (label.Font, label.FontSize, label.Spacing) = (lettering, Theme.TitleSize * 1.75f, 0.32f);
            (label.Height, label.Overflow) = (label.FontSize * 1.4f, TextOverflow.Shrink);
            (label.Alignment, label.Pivot) = (TextAlignment.Left, new Vector2(0, 0.5f));
        });
        title.Add<Anchors>(anchors => (anchors.Left, anchors.Right) = (new Anchor(Left), new Anchor(1, -Theme.Margin)));
        return title.Add<LocalisedLabel>(localised => localised.Key = "Game_Title");
    }
}

namespace Velorn.Game.Hud;

/// <summary>
/// The HUD's anchor points, relative to the edges of the safe area, so that they suit wide and
/// narrow windows. Elements that share a place are never visible at the same time, or stand side by side:
/// <code>
/// TopLeft      objectives     Top     notices, warnings   TopRight     play times, hint and pause button
/// Left         -              Middle  chapter card        Right        tutorial cards
/// BottomLeft   health, fuel   Bottom  subtitles           BottomRight  speed, touch buttons
/// </code>
/// </summary>
public sealed class HudPlaces
{
    internal HudPlaces(SceneObject panel)
    {
        Panel = panel;
        SafeArea = panel.AddWidget<Area>("Safe area", Vector2.One).Object;
        SafeArea.Add<Anchors>(edges =>
        {
            (edges.Left, edges.Right) = (new Anchor(0, Theme.Margin), new Anchor(1, -Theme.Margin));
            (edges.Bottom, edges.Top) = (new Anchor(0, Theme.Margin), new Anchor(1, -Theme.Margin));
        });
        TopLeft = Place(nameof(TopLeft), 0, 1);
        Top = Place(nameof(Top), 0.5f, 1);
        TopRight = Place(nameof(TopRight), 1, 1);
        Middle = Place(nameof(Middle), 0.5f, 0.5f);
        Right = Place(nameof(Right), 1, 0.5f);
        BottomLeft = Place(nameof(BottomLeft), 0, 0);
        Bottom = Place(nameof(Bottom), 0.5f, 0);
        BottomRight = Place(nameof(BottomRight), 1, 0);
    }

    /// <summary>The whole page, for elements that move freely.</summary>
    public SceneObject Panel { get; }

    public SceneObject SafeArea { get; }

    public SceneObject TopLeft { get; }
    public SceneObject Top { get; }
    public SceneObject TopRight { get; }
    public SceneObject Middle { get; }
    public SceneObject Right { get; }
    public SceneObject BottomLeft { get; }
    public SceneObject Bottom { get; }
    public SceneObject BottomRight { get; }

    /// <summary>An anchor point at a part of the safe area's width and height.</summary>
    private SceneObject Place(string name, float x, float y)
    {
        var place = Panel.AddWidget<Area>(name, Vector2.Zero).Object;
        place.Add<Anchors>(anchors => (anchors.Left, anchors.Bottom) = (new Anchor(x, 0, SafeArea), new Anchor(y, 0, SafeArea)));
        return place;
    }
}

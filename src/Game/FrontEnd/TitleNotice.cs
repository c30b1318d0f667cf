namespace Velorn.Game.FrontEnd;

/// <summary>A notice below the game's title in the boot scene, which must be confirmed.</summary>
public sealed class TitleNotice : Component
{
    private static readonly Vector2 size = new(760, 480);

    public Label Text { get; private set; } = null!;

    public Button Confirm { get; private set; } = null!;

    public static TitleNotice Build(SceneObject page, bool isShown)
    {
        var card = page.AddCard("Notice", size, new Vector2(0, -120)).Object;
        card.Add<Anchors>(anchors => anchors.Left = new Anchor(GameTitle.Left));
        var text = card.AddLabel("Text", "", size - new Vector2(80, 220), new Vector2(0, 70), TextAlignment.Left);
        text.Object.Add<LocalisedLabel>();
        // To the right of where the menu's buttons will lie: the mouse rests here, and would be on the one that quits.
        var confirm = card.AddLocalisedButton("OK", new Vector2(210, -150), new Vector2(260, WidgetBuilding.ButtonSize.Y));
        confirm.Get<KeyNavigation>()!.StartsHovered = true;
        card.SetActive(isShown);
        return card.Add<TitleNotice>(made => (made.Text, made.Confirm) = (text, confirm));
    }
}

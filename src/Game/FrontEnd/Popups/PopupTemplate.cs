using ButtonType = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>Builds the pop-up. Its buttons run menu commands.</summary>
public static class PopupTemplate
{
    private const float Width = 1180;
    private const float ContentWidth = Width - 2 * Theme.Margin;

    /// <summary>From left to right: back before forward.</summary>
    private static readonly (ButtonType Type, string Text)[] buttons =
    [
        (ButtonType.CANCEL, "Cancel"), (ButtonType.BACK, "Back"), (ButtonType.NO, "No"),
        (ButtonType.OK, "OK"), (ButtonType.YES, "Yes"),
    ];

    /// <summary>Adds the pop-up to the front-end, above all pages.</summary>
    public static PopupController Build(SceneObject frontEnd)
    {
        var popup = new SceneObject("Popup", frontEnd, active: false);
        popup.Add<Panel>(panel => panel.Order = 100);
        return popup.Add<PopupController>(controller =>
        {
            controller.m_normal = BuildLayer(popup, "Normal");
            controller.m_meta = BuildLayer(popup, "Meta");
        });
    }

    private static PopupLayer BuildLayer(SceneObject popup, string name)
    {
        var layer = new SceneObject(name, popup, active: false);
        layer.Add<Panel>();
        // Blocks clicks on what is below.
        layer.AddSprite("Occluder", "Square", new Vector2(8000, 4000), Theme.Ink.WithAlpha(0.72f)).Object.Add<HitArea>();
        var card = layer.AddCard("Card", new Vector2(Width, 600)).Object;
        card.Get<Sprite>()!.Colour = Theme.Deep;
        var title = card.AddTitle("Title", "", new Vector2(ContentWidth, PopupLayer.TitleHeight));
        (title.Alignment, title.FontSize) = (TextAlignment.Centre, 60);
        var content = card.AddLabel("Content", "", new Vector2(ContentWidth, 300));
        var specific = new SceneObject("Specific elements", card);
        var holder = new SceneObject("Buttons", card);
        return layer.Add<PopupLayer>(made =>
        {
            (made.m_card, made.m_titleLabel, made.m_contentLabel) = (card, title, content);
            (made.m_specificElements, made.m_buttonsHolder) = (specific, holder);
            foreach (var (type, text) in buttons)
            {
                var button = holder.AddLocalisedButton(text).Object;
                made.m_buttons.Add(button.Add<ButtonController>(command => command.m_type = type));
            }
        });
    }
}

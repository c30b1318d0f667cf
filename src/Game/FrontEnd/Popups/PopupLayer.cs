namespace Velorn.Game.FrontEnd;

/// <summary>A card with a title, a text and a row of buttons, on a dark background.</summary>
public sealed class PopupLayer : Component
{
    public const float TitleHeight = 76;
    private const float Edge = Theme.Margin;
    private const float HighestContent = 620;

    public SceneObject m_card = null!;
    public Label m_titleLabel = null!;
    public Label m_contentLabel = null!;

    /// <summary>All buttons, from left to right.</summary>
    public List<ButtonController> m_buttons = [];

    /// <summary>The visible buttons, in the requested order.</summary>
    public List<ButtonController> m_activeButtons = [];

    public SceneObject m_buttonsHolder = null!;

    /// <summary>Custom contents for certain pop-ups, by name.</summary>
    public SceneObject m_specificElements = null!;

    /// <summary>The inputs of the visible custom content, from the top.</summary>
    public IEnumerable<KeyNavigation> Fields =>
        m_specificElements.Children.Where(element => element.Active).SelectMany(element => element.GetAllInChildren<KeyNavigation>(includeInactive: true));

    public void Fill(string titleKey, string contentKey, IEnumerable<ButtonController.Type> buttons, bool alignLeft)
    {
        m_titleLabel.Text = Utils.GetLoc(titleKey);
        m_contentLabel.Text = Utils.GetLoc(contentKey);
        m_contentLabel.Alignment = alignLeft ? TextAlignment.Left : TextAlignment.Centre;
        m_contentLabel.FontSize = Utils.isMobilePlatform ? 50 : Theme.TextSize;
        m_contentLabel.Object.SetActive(true);
        foreach (var element in m_specificElements.Children)
            element.SetActive(false);
        HideButtons();
        foreach (var kind in buttons)
            m_activeButtons.AddRange(m_buttons.Where(button => button.m_type == kind));
        foreach (var button in m_activeButtons)
            button.Object.SetActive(true);
        LayOut();
    }

    /// <summary>Replaces the text by the custom content of that name, if it exists.</summary>
    public void ShowSpecific(string name)
    {
        if (m_specificElements.FindChild(name) is not { } element)
            return;
        element.SetActive(true);
        m_contentLabel.Object.SetActive(false);
        LayOut();
    }

    public void HideButtons()
    {
        foreach (var button in m_buttons)
            button.Object.SetActive(false);
        m_activeButtons = [];
    }

    public ButtonController? Find(params ReadOnlySpan<ButtonController.Type> kinds)
    {
        foreach (var kind in kinds)
        {
            if (m_activeButtons.Find(button => button.m_type == kind) is { } found)
                return found;
        }
        return null;
    }

    public void Show()
    {
        if (!Object.Active)
            m_card.LocalScale = new Vector3(0.94f);
        m_card.TweenScale(Vector3.One, Theme.Fade).Eased(Ease.Out);
        Object.Appear();
        LayOut();
    }

    public void Hide(bool instant)
    {
        if (!instant)
            m_card.TweenScale(new Vector3(0.94f), Theme.Fade);
        Object.Disappear(instant ? 0 : Theme.Fade);
    }

    /// <summary>Fits the card's height to its content.</summary>
    private void LayOut()
    {
        var card = m_card.Get<Sprite>()!;
        m_contentLabel.Height = HighestContent;
        var content = m_specificElements.Children.FirstOrDefault(element => element.Active)?.Get<Widget>()?.Height
            ?? MathF.Min(m_contentLabel.TextSize.Y, HighestContent);
        var buttons = m_activeButtons.Count > 0 ? Theme.RowHeight + Edge * 0.75f : 0;
        card.Height = Edge + TitleHeight + Edge * 0.5f + content + buttons + Edge;

        var top = card.Height / 2 - Edge;
        m_titleLabel.Object.LocalPosition = new Vector3(0, top - TitleHeight / 2, 0);
        top -= TitleHeight + Edge * 0.5f + content / 2;
        m_contentLabel.Height = content;
        m_contentLabel.Object.LocalPosition = m_specificElements.LocalPosition = new Vector3(0, top, 0);

        var shown = m_buttons.FindAll(button => button.Object.Active);
        var step = WidgetBuilding.ButtonSize.X + Theme.Gap * 1.5f;
        m_buttonsHolder.LocalPosition = new Vector3(0, -card.Height / 2 + Edge + Theme.RowHeight / 2, 0);
        foreach (var (i, button) in shown.Index())
            button.Object.LocalPosition = new Vector3((i - (shown.Count - 1) / 2f) * step, 0, 0);
    }
}

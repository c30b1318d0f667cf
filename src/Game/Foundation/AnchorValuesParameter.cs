/*
 * Writes four fixed distances into the anchors of the widget on the same object, either once at
 * start or at each enabling, as m_onStartOnly decides.
 */
namespace Velorn.Game.Foundation;

/// <summary>Replaces a widget's distances from the screen's edges in desktop editions.</summary>
public sealed class AnchorValuesParameter : Component
{
    public int m_pcLeftOverride;
    public int m_pcRightOverride;
    public int m_pcBottomOverride;
    public int m_pcTopOverride;
    public bool m_onStartOnly;

    protected override void OnStart()
    {
        if (m_onStartOnly)
            AdjustNow();
    }

    protected override void OnEnable()
    {
        if (!m_onStartOnly)
            AdjustNow();
    }

    /// <summary>Does nothing in touch editions.</summary>
    public void AdjustNow()
    {
        if (Utils.isMobilePlatform || Get<Anchors>() is not { } anchors)
            return;
        // A zero is written like any other number, so a side left at its default moves to offset
        // 0; only a side without an anchor is skipped.
        Place(anchors.Left, m_pcLeftOverride);
        Place(anchors.Right, m_pcRightOverride);
        Place(anchors.Top, m_pcTopOverride);
        Place(anchors.Bottom, m_pcBottomOverride);
        anchors.Refresh();
    }

    private static void Place(Anchor? anchor, int offset)
    {
        if (anchor != null)
            anchor.Offset = offset;
    }
}

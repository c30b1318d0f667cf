using Velorn.Engine.Animation;

namespace Velorn.Game.FrontEnd;

/// <summary>
/// A page of the front-end. It says itself what it is called, where it is offered and where "back" leads, and needs
/// nothing else but its line in <see cref="FrontEndTemplate"/>. It slides in from the left and leaves that way, in real
/// time. Whoever comes back to it finds the button hovered that led away.
/// </summary>
public abstract class MenuPage : Component
{
    private const float SlideTime = 0.25f;
    private static readonly Vector3 aside = new(-70, 0, 0);

    private SceneObject? leftBy;

    /// <summary>The key of its name, which is its heading and the text of the button that leads to it.</summary>
    public abstract string Title { get; }

    /// <summary>Where the button stands that leads to it.</summary>
    public virtual MenuPlace Place => MenuPlace.None;

    /// <summary>Whether there is such a button at present.</summary>
    public virtual bool IsOffered => true;

    /// <summary>The command that opens it. A page that nobody else opens needs none of its own.</summary>
    public virtual ButtonController.Type Command => ButtonController.Type.NONE;

    /// <summary>The screen that it is. A page that nobody else asks for needs none of its own.</summary>
    public virtual MenuController.UIContext Context => MenuController.UIContext.NONE;

    /// <summary>Where "back" leads: to where its button stands.</summary>
    public virtual MenuController.UIContext Above => FrontEnd.ScreenWith(Place);

    /// <summary>Where keys begin on the page.</summary>
    public SceneObject? DefaultButton => leftBy is { ActiveInHierarchy: true } ? leftBy : FirstButton;

    protected abstract SceneObject? FirstButton { get; }

    protected static MenuController FrontEnd => MenuController.GetInstance()!;

    /// <summary>Puts onto the page what stands there, once. It is not seen yet.</summary>
    public abstract void Build();

    public void Show()
    {
        var isNew = !Object.Active;
        if (isNew)
        {
            // What is anchored finds its place where the page will stand.
            Object.LocalPosition = Vector3.Zero;
            Object.SetActive(true);
        }
        OnShow();
        if (isNew)
            Object.LocalPosition = aside;
        Object.TweenPosition(Vector3.Zero, SlideTime).Eased(Ease.Out).Then(PlaceAnchored);
        Object.Appear(SlideTime);
    }

    /// <param name="by">What led away from here, if it was one of the page's own buttons. The way back is no such thing.</param>
    public void Hide(SceneObject? by)
    {
        var leadsOn = by?.IsWithin(Object) == true && by.Get<ButtonController>() is not { m_type: ButtonController.Type.BACK };
        leftBy = leadsOn ? by : null;
        OnLeave();
        Object.TweenPosition(aside, SlideTime).Eased(Ease.In);
        Object.Disappear(SlideTime);
    }

    /// <summary>Gone at once, without a word.</summary>
    public void HideNow()
    {
        leftBy = null;
        Object.Disappear(0);
    }

    /// <summary>Brings the page up to date before it is seen.</summary>
    protected virtual void OnShow() { }

    protected virtual void OnLeave() { }

    /// <summary>"Back" was asked for. A page that has something open closes that first, and says so.</summary>
    public virtual bool GoBackWithin() => false;

    /// <summary>The tab keys: -1 to the left, 1 to the right.</summary>
    public virtual void SwitchTab(int direction) { }

    /// <summary>The window may have changed while the page was on its way.</summary>
    private void PlaceAnchored()
    {
        foreach (var anchors in Object.GetAllInChildren<Anchors>(includeInactive: true))
            anchors.Refresh();
    }
}

namespace Velorn.Game.FrontEnd;

/// <summary>
/// Base class of the front-end's pages. A page declares its name, its place in the menus and where "back" leads; it only needs
/// one more line, in <see cref="FrontEndTemplate"/>. Pages slide in and out at the left, in real
/// time. After going back, the button that led to the other page is highlighted again.
/// </summary>
public abstract class MenuPage : Component
{
    private const float SlideTime = 0.25f;
    private static readonly Vector3 aside = new(-70, 0, 0);

    private SceneObject? leftBy;

    /// <summary>The text key of its heading and of its button.</summary>
    public abstract string Title { get; }

    /// <summary>The menu that has its button.</summary>
    public virtual MenuPlace Place => MenuPlace.None;

    /// <summary>Whether the button is shown.</summary>
    public virtual bool IsOffered => true;

    /// <summary>The command that opens it. Only needed if other code opens the page.</summary>
    public virtual ButtonController.Type Command => ButtonController.Type.NONE;

    /// <summary>Its context. Only needed if other code asks for it.</summary>
    public virtual MenuController.UIContext Context => MenuController.UIContext.NONE;

    /// <summary>Where "back" leads: by default to the menu with its button.</summary>
    public virtual MenuController.UIContext Above => FrontEnd.items.ScreenWith(Place);

    /// <summary>The button that is highlighted first.</summary>
    public virtual SceneObject? DefaultButton => leftBy is { ActiveInHierarchy: true } ? leftBy : FirstButton;

    /// <summary>The player comes back from a page to which a button of this one led.</summary>
    protected bool IsReturn => leftBy != null;

    protected abstract SceneObject? FirstButton { get; }

    protected static MenuController FrontEnd => MenuController.GetInstance()!;

    /// <summary>Creates the page's content, once, while it is hidden.</summary>
    public abstract void Build();

    public void Show()
    {
        var isNew = !Object.Active;
        if (isNew)
        {
            // Anchors are computed at the page's final position.
            Object.LocalPosition = Vector3.Zero;
            Object.SetActive(true);
            World.Interface.IgnoreHastyClicks();
        }
        OnShow();
        if (isNew)
            Object.LocalPosition = aside;
        Object.TweenPosition(Vector3.Zero, SlideTime).Eased(Ease.Out).Then(PlaceAnchored);
        Object.Appear(SlideTime);
    }

    /// <param name="by">The page's own button that was pressed, if any, but not the back button.</param>
    public void Hide(SceneObject? by)
    {
        var leadsOn = by?.IsWithin(Object) == true && by.Get<ButtonController>() is not { m_type: ButtonController.Type.BACK };
        leftBy = leadsOn ? by : null;
        OnLeave();
        Object.TweenPosition(aside, SlideTime).Eased(Ease.In);
        Object.Disappear(SlideTime);
    }

    /// <summary>Hides it at once, without animation or sound.</summary>
    public void HideNow()
    {
        leftBy = null;
        Object.Disappear(0);
    }

    /// <summary>Updates the page before it is shown.</summary>
    protected virtual void OnShow() { }

    protected virtual void OnLeave() { }

    /// <summary>Called for "back". A page with something open closes that first and returns true.</summary>
    public virtual bool GoBackWithin() => false;

    /// <summary>Called for the key alone, where it means something else than the back button. Then it returns true.</summary>
    public virtual bool LeaveByKey() => false;

    /// <summary>Called for the tab keys: -1 is left, 1 is right.</summary>
    public virtual void SwitchTab(int direction) { }

    /// <summary>The window may have changed while the page was on its way.</summary>
    private void PlaceAnchored()
    {
        foreach (var anchors in Object.GetAllInChildren<Anchors>(includeInactive: true))
            anchors.Refresh();
    }
}

using ButtonType = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>
/// The pop-up: a normal layer for questions and notices, and a second one that can cover it. What the
/// buttons do is decided by the front-end.
/// </summary>
public sealed partial class PopupController : Component
{
    public PopupLayer m_normal = null!;
    public PopupLayer m_meta = null!;

    /// <summary>The normal layer is open.</summary>
    public bool isNormalPopupDisplayed;

    private Routine? m_currentInputRoutine;

    public SceneObject m_specificElements => m_normal.m_specificElements;

    /// <summary>The first input field, where navigation by keys begins.</summary>
    public SceneObject? FirstField => m_normal.Fields.FirstOrDefault()?.Object;

    public void SetPopup(string _titleID, string _contentID, List<ButtonType> _buttons)
    {
        var alignLeft = _titleID.Contains("EA_Popup") || _titleID.Contains("Alpha_Popup") || _titleID.Contains("Demo")
            || _titleID.Contains("Alpha_Chapter2Finished_Popup_Title") || _contentID == "AndroidPermissionsDoNotAskAgain";
        m_normal.Fill(_titleID, _contentID, _buttons, alignLeft);
        m_normal.ShowSpecific(_titleID == "ChapterHints_Title" ? PuzzleHints.Instance?.NextText ?? "" : WithoutTitle(_titleID));
        LinkButtons();
    }

    public void Show()
    {
        isNormalPopupDisplayed = true;
        Object.SetActive(true);
        m_normal.Show();
        World.Interface.IgnoreHastyClicks();
        InputNotAllowed(0.2f);
    }

    public void Hide()
    {
        isNormalPopupDisplayed = false;
        Highlight.Clear();
        Highlight.Deselect();
        m_normal.Hide(instant: false);
        InputNotAllowed(0.1f);
    }

    public SceneObject? GetButton(ButtonType _typeToGet) => m_normal.Find(_typeToGet)?.Object;

    /// <summary>The default button of the normal layer.</summary>
    public SceneObject? GetDefaultPopupButton() =>
        IsShowingNormalPopup() ? m_normal.m_activeButtons.FirstOrDefault()?.Object : null;

    public bool IsShowingNormalPopup() => isNormalPopupDisplayed && m_normal.Object.ActiveInHierarchy;

    /// <summary>Blocks the front-end's input for some real seconds.</summary>
    public void InputNotAllowed(float _duration)
    {
        EndLock();
        if (Object.ActiveInHierarchy)
            m_currentInputRoutine = StartRoutine(LockInput(_duration));
    }

    public void InputAllowed() => MenuGate.Open(ClosedBy.Popup);

    /// <summary>Otherwise the input would stay blocked, as the object's timer stops.</summary>
    protected override void OnDisable() => EndLock();

    private IEnumerator<Wait> LockInput(float duration)
    {
        MenuGate.Close(ClosedBy.Popup);
        yield return Wait.RealSeconds(duration);
        m_currentInputRoutine = null;
        InputAllowed();
    }

    private void EndLock()
    {
        if (m_currentInputRoutine == null)
            return;
        StopRoutine(m_currentInputRoutine);
        m_currentInputRoutine = null;
        InputAllowed();
    }

    /// <summary>Navigation by keys: left and right between the buttons, up to the fields.</summary>
    private void LinkButtons()
    {
        var confirm = m_normal.Find(ButtonType.YES, ButtonType.OK)?.Object;
        var dismiss = m_normal.Find(ButtonType.NO, ButtonType.BACK, ButtonType.CANCEL)?.Object;
        Link(confirm, left: dismiss, right: null);
        Link(dismiss, left: null, right: confirm);
        KeyNavigation[] fields = [.. m_normal.Fields];
        for (var i = 0; i < fields.Length; i++)
        {
            fields[i].Constraint = NavigationConstraint.Explicit;
            (fields[i].Up, fields[i].Down) = (i > 0 ? fields[i - 1].Object : null, i + 1 < fields.Length ? fields[i + 1].Object : confirm ?? dismiss);
        }
    }

    private void Link(SceneObject? button, SceneObject? left, SceneObject? right)
    {
        if (button?.Get<KeyNavigation>() is not { } navigation)
            return;
        (navigation.Constraint, navigation.Left, navigation.Right) = (NavigationConstraint.Explicit, left, right);
        navigation.Up = m_normal.Fields.LastOrDefault()?.Object;
    }

    private static string WithoutTitle(string key) => key.Replace("_Title", "");
}

using ButtonType = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class PopupController
{
    public void SetMetaPopup(string _titleID, string _contentID, List<ButtonType>? _buttons)
    {
        var alignLeft = _titleID.Contains("EA_Popup") || _titleID.Contains("Alpha_Popup")
            || _titleID.Contains("IncorrectUserSignedIn_Xbox");
        m_meta.Fill(_titleID, _contentID, _buttons ?? [], alignLeft);
        m_meta.ShowSpecific(WithoutTitle(_titleID));
    }

    public void ShowMetaPopup()
    {
        Object.SetActive(true);
        m_meta.Show();
    }

    /// <summary>If instant, also hides the normal layer below.</summary>
    public void HideMetaPopup(bool instant)
    {
        m_meta.Hide(instant);
        if (instant)
            Object.SetActive(false);
    }

    public bool IsShowingMetaPopup() => m_meta.Object.ActiveInHierarchy;
    public void DeactivateAllButtons() => m_normal.HideButtons();
    public void DeactivateAllButtons_Meta() => m_meta.HideButtons();
}

namespace Velorn.Game.Foundation;

/// <summary>Holds the on-screen touch buttons.</summary>
public sealed class MobileControlsController : Component
{
    public SceneObject? m_holder;
    public SceneObject[] m_buttons = [];

    public void Show()
    {
        m_holder?.SetActive(true);
        Refresh();
    }

    public void Hide() => m_holder?.SetActive(false);

    /// <summary>Toggles every button, so that each updates its visibility and position.</summary>
    public void Refresh()
    {
        foreach (var button in m_buttons.Where(button => button.Exists()))
        {
            button.SetActive(false);
            button.SetActive(true);
        }
    }
}

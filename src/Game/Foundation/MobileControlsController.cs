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

    /// <summary>Switches every button off and on, so that each asks anew whether and where it shows.</summary>
    public void Refresh()
    {
        foreach (var button in m_buttons.Where(button => button.Exists()))
        {
            button.SetActive(false);
            button.SetActive(true);
        }
    }
}

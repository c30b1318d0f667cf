namespace Velorn.Game.Gadgets;

/// <summary>Only there in ultraviolet light.</summary>
public sealed class AppearWithFlashlight : Component
{
    public EventList m_onReveal = new(), m_onHide = new();

    /// <summary>A thing to touch or to stand on, which asks for the stronger light.</summary>
    public bool isWorldObject;

    /// <summary>What carries it: it stays while the player stands there.</summary>
    public SceneObject? objectHolder;

    /// <summary>It shows.</summary>
    public bool currentState;

    public void OnHitByFlashlight()
    {
        if (currentState || isWorldObject && !Controls.HasUVFlashlight2())
            return;
        currentState = true;
        m_onReveal.Fire();
    }

    public void OnNotHitByFlashlight(bool executeEvents = true)
    {
        if (!currentState)
            return;
        currentState = false;
        if (executeEvents)
            m_onHide.Fire();
    }
}

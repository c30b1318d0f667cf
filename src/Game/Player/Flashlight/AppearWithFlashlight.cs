namespace Velorn.Game.Player;

/// <summary>Only visible in ultraviolet light.</summary>
public sealed class AppearWithFlashlight : Component
{
    public EventList m_onReveal = new(), m_onHide = new();

    /// <summary>Has colliders. Needs the upgraded light.</summary>
    public bool isWorldObject;

    /// <summary>It stays visible while the player stands on this.</summary>
    public SceneObject? objectHolder;

    /// <summary>It is visible.</summary>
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

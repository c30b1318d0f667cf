namespace Velorn.Game.Foundation;

/// <summary>A thing to pick up. Once taken, it stays in the level without its parts, and may appear again.</summary>
public abstract partial class Pickup : Component
{
    public BoxCollider? m_boxCollider;
    public Collider? preciseCollider;
    public ClipPlayer? m_animComp;
    public Light? m_light;
    public LensFlare? m_flare;

    /// <summary>It can be taken.</summary>
    public bool currentState = true;

    /// <summary>Shows or hides its parts. Each kind has its own rule for the light.</summary>
    protected void SetPresent(bool state, bool isLit)
    {
        currentState = state;
        SetEnabled(m_boxCollider, state);
        SetEnabled(preciseCollider, state);
        SetEnabled(m_animComp, state);
        SetEnabled(m_flare, state);
        SetEnabled(m_light, state && isLit);
    }

    protected static void SetEnabled(Component? part, bool state)
    {
        if (part.Exists())
            part.Enabled = state;
    }
}

namespace Velorn.Game.Gadgets;

/// <summary>A bell that is destroyed when it is rung.</summary>
public sealed class Bell : Component
{
    public XmasManager.BellType type;

    /// <summary>The remains, which stay until the bell is restored.</summary>
    public SceneObject? explosion;

    public void OnBellActivated(InterrupteurController? _switch)
    {
        if (_switch != null)
            XmasManager.Instance?.OnBellActivated(_switch, this);
        if (explosion.Exists())
        {
            if (explosion.IsWithin(Object))
                explosion.SetParent(null);
            explosion.Position = Object.Position;
            explosion.SetActive(false);
            explosion.SetActive(true);
        }
        Object.SetActive(false);
    }
}

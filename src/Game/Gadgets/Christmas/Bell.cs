namespace Velorn.Game.Gadgets;

/// <summary>A bell that hangs on its own switch, and bursts as it rings.</summary>
public sealed class Bell : Component
{
    public XmasManager.BellType type;

    /// <summary>Stays where the bell bursts, for when it hangs there again.</summary>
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

namespace Velorn.Game.Foundation;

/// <summary>
/// Services that need no object of their own to be asked, and the scene's component that works off what waits:
/// delayed activations and batches of messages. Every scene has one.
/// </summary>
public sealed partial class Utils : Component
{
    private static Utils? m_instance;

    /// <summary>The one created last.</summary>
    public static Utils? instance
    {
        get
        {
            if (!m_instance.Exists())
                m_instance = World.Current.First<Utils>();
            return m_instance;
        }
    }

    protected override void OnCreate()
    {
        m_instance = this;
        DelayedActivations.Clear();
    }

    protected override void OnFrame()
    {
        DelayedActivations.Advance();
        Shake();
    }

    protected override void OnDisable() => shaken?.Rumble = default;

    /// <summary>The first component of that type in the loaded scenes.</summary>
    public static T? FindObjectIncludingInactive<T>() where T : class => World.Current.First<T>(includeInactive: true);

    public static List<T> FindObjectsIncludingInactive<T>() where T : class => World.Current.All<T>(includeInactive: true);
}

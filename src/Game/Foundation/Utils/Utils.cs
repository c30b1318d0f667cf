namespace Velorn.Game.Foundation;

/// <summary>
/// Shared helpers, most of them static. The component, one in each scene, runs the delayed activations,
/// message batches and vibration.
/// </summary>
public sealed partial class Utils : Component
{
    private static Utils? m_instance;

    /// <summary>The instance created last.</summary>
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

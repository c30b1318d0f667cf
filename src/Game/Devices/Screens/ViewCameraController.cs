namespace Velorn.Game.Devices;

/// <summary>A security camera. It renders single pictures at intervals, while its screen is visible.</summary>
public sealed class ViewCameraController : Component
{
    /// <summary>Real seconds between two pictures.</summary>
    public float m_feedRefreshInterval = 1.5f;

    /// <summary>The screen.</summary>
    public MeshRenderer? m_associatedScreen;

    private Camera? m_camera;

    protected override void OnEnable()
    {
        m_camera = Get<Camera>();
        ForceRefreshNow();
    }

    protected override void OnDisable() => StopRoutine(nameof(FeedRefreshRoutine));

    /// <summary>Renders a picture now.</summary>
    public void ForceRefreshNow()
    {
        if (!m_camera.Exists() || !m_associatedScreen.Exists())
            return;
        StopRoutine(nameof(FeedRefreshRoutine));
        Object.SetActive(true);
        if (Object.ActiveInHierarchy)
            StartRoutine(FeedRefreshRoutine());
    }

    private IEnumerator<Wait> FeedRefreshRoutine()
    {
        while (Enabled && m_camera.Exists() && m_associatedScreen.Exists())
        {
            m_camera.Enabled = m_associatedScreen.IsVisible;
            yield return Wait.NextFrame;
            m_camera.Enabled = false;
            yield return Wait.RealSeconds(m_feedRefreshInterval);
        }
    }
}

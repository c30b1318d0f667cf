namespace Velorn.Game.Narrative;

/// <summary>A security camera: sends a single picture now and then, and only while its screen is in view.</summary>
public sealed class ViewCameraController : Component
{
    /// <summary>Real seconds between two pictures.</summary>
    public float m_feedRefreshInterval = 1.5f;

    /// <summary>Shows the pictures.</summary>
    public MeshRenderer? m_associatedScreen;

    private Camera? m_camera;

    protected override void OnEnable()
    {
        m_camera = Get<Camera>();
        ForceRefreshNow();
    }

    protected override void OnDisable() => StopRoutine(nameof(FeedRefreshRoutine));

    /// <summary>A fresh picture at once.</summary>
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

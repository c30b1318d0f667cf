namespace Velorn.Game.Devices;

/// <summary>An electrified floor. Its first child holds the effects, which are hidden while the game is paused.</summary>
public sealed class ElectrifiedGroundController : Component
{
    private bool m_paused;

    /// <summary>The kill zone, active while the floor is electrified.</summary>
    public SceneObject? associatedKillzone;
    public bool m_isOn;

    protected override void OnEnable() => SetState(true);

    protected override void OnDisable() => SetState(false);

    protected override void OnFrame()
    {
        var isPaused = Time.Scale == 0;
        if (isPaused == m_paused || Object.Children.Count == 0)
            return;
        m_paused = isPaused;
        Object.Children[0].SetActive(!isPaused);
    }

    public void Activate() => Object.SetActive(!Object.ActiveInHierarchy);

    public bool GetState() => Object.ActiveInHierarchy;

    private void SetState(bool isOn)
    {
        m_isOn = isOn;
        if (associatedKillzone.Exists())
            associatedKillzone.SetActive(isOn);
    }
}

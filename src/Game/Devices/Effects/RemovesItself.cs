namespace Velorn.Game.Devices;

/// <summary>For objects that something else enables later.</summary>
public sealed class DeactivateOnAwake : Component
{
    /// <summary>Removes this component as well.</summary>
    public bool destroyAfterDisable;

    protected override void OnCreate()
    {
        Object.SetActive(false);
        Enabled = false;
        if (destroyAfterDisable)
            Destroy();
    }
}

/// <summary>Deactivates its object once it has started, so that the object's other components are ready.</summary>
public sealed class DeactivateOnStart : Component
{
    /// <summary>Stays, except on the weakest devices.</summary>
    public bool leaveForPc;

    /// <summary>Seconds.</summary>
    public float delay;

    protected override void OnStart()
    {
        if (delay > 0)
            CallLater(nameof(DeactivateNow), delay);
        else
            DeactivateNow();
    }

    public void DeactivateNow()
    {
        if (!leaveForPc || Utils.isMobilePlatform && OptionsController.m_lightingLevel == 0)
            Object.SetActive(false);
        Enabled = false;
    }
}

public sealed class DestroyOnStart : Component
{
    protected override void OnStart() => Object.Destroy();
}

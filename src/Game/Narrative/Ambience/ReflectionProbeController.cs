namespace Velorn.Game.Narrative;

/// <summary>Enables a reflection probe depending on the picture settings.</summary>
public sealed class ReflectionProbeController : Component
{
    public enum Importance { MANDATORY, OPTIONAL }

    public Importance importance = Importance.OPTIONAL;
    public ReflectionProbe? m_probe;

    /// <summary>Only enabled while the player is inside its volume.</summary>
    public bool useTrigger;
    public bool playerInside;

    /// <summary>The lamp whose light it shows is off.</summary>
    public bool disabledByParentLight;

    protected override void OnEnable() => Apply();

    protected override void OnTriggerEnter(Collider other) => Notice(other, true);

    protected override void OnTriggerExit(Collider other) => Notice(other, false);

    /// <summary>Called when the settings have changed.</summary>
    public void UpdateQualityState(int newReflectionProbeLevel) => Apply();

    public bool IsAuthorized() => GameSettings.Reflections.Value > (int)importance && !disabledByParentLight;

    /// <summary>Called when a lamp that it depends on went on or off.</summary>
    public void FollowLight(bool isOn)
    {
        disabledByParentLight = !isOn;
        Apply();
    }

    private void Notice(Collider other, bool isInside)
    {
        if (!useTrigger || other.Object.Tag != "Player")
            return;
        playerInside = isInside;
        Apply();
    }

    private void Apply()
    {
        m_probe ??= Get<ReflectionProbe>();
        if (m_probe.Exists())
            m_probe.Enabled = IsAuthorized() && (!useTrigger || playerInside);
    }
}

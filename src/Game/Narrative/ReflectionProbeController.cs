namespace Velorn.Game.Narrative;

/// <summary>Switches a reflection probe by its importance and the settings.</summary>
public sealed class ReflectionProbeController : Component
{
    public void UpdateQualityState(int level) { }
}

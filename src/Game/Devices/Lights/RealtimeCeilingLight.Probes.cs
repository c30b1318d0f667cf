namespace Velorn.Game.Devices;

/// <summary>Reflections that show the lamp's light, and go out with it.</summary>
public sealed partial class RealtimeCeilingLight
{
    public ReflectionProbe[] attachedReflectionProbes = [];

    /// <summary>Without the light they are only weaker.</summary>
    public bool keepProbeEnabled;
    public float offProbeIntensity = 0.5f;

    /// <summary>With the light, they are at least as strong.</summary>
    public float onProbeIntensity = 1;

    private void LeadProbes(bool isLit)
    {
        foreach (var probe in attachedReflectionProbes)
        {
            if (!probe.Exists())
                continue;
            if (isLit)
                probe.Intensity = MathF.Max(probe.Intensity, onProbeIntensity);
            else if (keepProbeEnabled)
                probe.Intensity = offProbeIntensity;
            var isOn = isLit || keepProbeEnabled;
            if (probe.Get<ReflectionProbeController>() is { } settings)
                settings.FollowLight(isOn);
            else
                probe.Enabled = isOn;
        }
    }

    private void RefreshProbes()
    {
        foreach (var probe in attachedReflectionProbes)
        {
            if (probe.Exists())
                probe.Refresh();
        }
    }
}

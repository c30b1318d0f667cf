/*
 * Shortens the flame and its damage zone by scaling the defaults that SetUp recorded, so repeated
 * calls do not add up. Flame length and zone size are set independently.
 */
namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class FlameTrapController
{
    private bool m_reduced;
    public bool reducableAtRuntime;
    public Vector3 reducedColliderSizeMultipliers = Vector3.One;
    public float reducedFlameLengthMultiplier = 0.5f;
    public void SetReducedFlameLength() => SetFlameLength(reducedFlameLengthMultiplier);
    public void SetNormalFlameLength() => SetFlameLength(1);
    public void SetReducedDOTSize() => SetZoneLength(true);
    public void SetNormalDOTSize() => SetZoneLength(false);
    public bool IsReduced() => reducableAtRuntime && m_reduced;

    private void SetFlameLength(float share)
    {
        if (particles != null)
            particles.Lifetime = defaultFlameLength * share;
    }

    private void SetZoneLength(bool isReduced)
    {
        // With useDOTScaling, GrowZone rewrites the zone's length as the fire burns, so a length
        // set here would not last. m_reduced then stays unchanged.
        if (dot == null || useDOTScaling)
            return;
        m_reduced = isReduced;
        // Only Z changes. A default length of 4 with a multiplier of 0.5 gives 2; going back to
        // normal gives 4 again.
        dot.Object.LocalScale = dot.Object.LocalScale with { Z = defaultDOTSize.Z * (isReduced ? reducedColliderSizeMultipliers.Z : 1) };
    }

    public bool IsOn() => m_isOn;
    public bool HasOnMaterials() => m_isOn;
    public bool IsTempOn() => m_tempOn;
}

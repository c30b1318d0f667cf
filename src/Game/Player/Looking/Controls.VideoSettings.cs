/*
 * Brings the saved field of view and reflection level to the camera, the probes and one shared
 * material.
 */
namespace Velorn.Game.Player;

/// <summary>Applies the saved picture settings to the player's camera and the level.</summary>
public sealed partial class Controls
{
    public Material? propsReflective;
    internal float defaultFarClipValue = 40;

    public void UpdateVideoSettingsFromSave()
    {
        UpdateFOV(GameSettings.FieldOfView.Value);
        // Without a saved choice, probes and material stay as they are.
        if (GameSettings.Reflections.IsSet)
            UpdateReflectionsProbesMode(GameSettings.Reflections.Value);
    }

    public void UpdateReflectionsProbesMode(int newLevel)
    {
        // Inactive probes are included, so one switched on later already has the level.
        foreach (var probe in World.All<ReflectionProbeController>(includeInactive: true))
            probe.UpdateQualityState(newLevel);
        if (propsReflective != null)
            propsReflective.Smoothness = newLevel > 0 ? 0.87f : 0;
    }
}

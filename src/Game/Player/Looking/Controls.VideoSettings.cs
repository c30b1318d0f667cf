namespace Velorn.Game.Player;

/// <summary>Applies the saved picture settings to the player's camera and the level.</summary>
public sealed partial class Controls
{
    public static bool particlesEnabled
    {
        get => OptionsController.showsParticles;
        set => OptionsController.showsParticles = value;
    }

    public Material? propsReflective;
    public Material? m_laserMaterial;
    internal float defaultFarClipValue = 40;

    public void UpdateVideoSettingsFromSave()
    {
        UpdateFOV(GameSettings.FieldOfView.Value);
        if (!Utils.isMobilePlatform)
            particlesEnabled = GameSettings.Particles.Value;
        if (GameSettings.Reflections.IsSet)
            UpdateReflectionsProbesMode(GameSettings.Reflections.Value);
    }

    public void UpdateReflectionsProbesMode(int newLevel)
    {
        foreach (var probe in World.All<ReflectionProbeController>(includeInactive: true))
            probe.UpdateQualityState(newLevel);
        if (propsReflective != null)
            propsReflective.Smoothness = newLevel > 0 ? 0.87f : 0;
    }

    public void UpdateParticlesState(bool newState)
    {
        if (Utils.isMobilePlatform)
            return;
        particlesEnabled = newState;
        UpdateAllParticleObjects();
    }

    public void UpdateAllParticleObjects()
    {
        foreach (var laser in World.All<Laser_H_Controller>(includeInactive: true))
            laser.UpdateParticlesAllowed(particlesEnabled);
        if (Utils.isMobilePlatform)
            return;
        foreach (var vent in World.All<VentWithSmokeController>(includeInactive: true))
            vent.UpdateParticlesAllowed(particlesEnabled);
    }

    public static void SetLensFlareState(bool newFlareState) => World.Current.Stage.Quality.HasFlares = newFlareState;

    public void SetFarClipPlane(float newValue)
    {
        envCamera.FarPlane = newValue;
        GameSettings.FarthestSight.Value = newValue;
    }

    public void ResetFarClipPlaneToDefault() => SetFarClipPlane(defaultFarClipValue);

    /// <summary>Animates the light of the lasers.</summary>
    public void UpdateLaserMaterialOffset()
    {
        if (m_laserMaterial == null)
            return;
        var unrest = 1 + 0.2f * Random.Shared.NextSingle();
        var along = m_laserMaterial.TextureOffset.X - 6 * Time.Delta;
        m_laserMaterial.TextureOffset = new Vector2(along <= 3 ? along + 3 : along, (1 - unrest) * 0.5f);
        m_laserMaterial.TextureScale = new Vector2(5, unrest);
    }
}

/*
 * Keeps the picture state that belongs to the player. The particle switch and the current colour
 * grading are static, so they outlast a player object, while the materials, the far clip distance
 * and the laser values belong to one player and start afresh with the next.
 */
namespace Velorn.Game.Player;

/// <summary>The saved picture settings, applied to the player's camera and the level.</summary>
public sealed partial class Controls
{
    public enum ColorGradingType { DEFAULT, RESPAWNING, FLASHLIGHT, CUTSCENE, HYPER_SPEED, LOW_HEALTH, DEAD, RELOCATING }

    public static bool particlesEnabled = true;
    /// <summary>
    /// Starts as DEFAULT only because that is the first name in the enum, with the value 0. Putting
    /// another name before it would change the initial grading.
    /// </summary>
    public static ColorGradingType currentColorGrading;

    public Material? propsReflective;
    public Material? m_laserMaterial;
    internal float defaultFarClipValue = 40;
    /// <summary>
    /// False until set, as m_laserMaterial may be null.
    /// </summary>
    internal bool hasLaserMat;
    internal Vector2 currentLaserMatOffset;
    internal Vector2 currentLaserMatSize;

    public void UpdateVideoSettingsFromSave() { }

    public void UpdateReflectionsProbesMode(int newLevel) { }

    public void UpdateParticlesState(bool newState) { }

    public void UpdateAllParticleObjects() { }

    public void DisableFlaresIfNecessary() { }

    public static void SetLensFlareState(bool newFlareState) { }

    public void SetFarClipPlane(float newValue) { }

    public void ResetFarClipPlaneToDefault() { }

    public void UpdateLaserMaterialOffset() { }

    public static void UpdateAntialiasing(int mode) { }

    public static void UpdateMotionBlur(bool state) { }

    public static void UpdateAmbiantOcclusion(bool state) { }

    public void UpdateReflectionMode(int mode) { }

    public void UpdateBloom(bool state) { }

    public static void UpdateTonemappingMode(int mode) { }

    public static void UpdateGammeOnly() { }

    public void SetWaterReflections(bool state) { }

    public void SetLaserSSRStates(bool state) { }

    public void SetColorGrading(ColorGradingType type) { }

    public void ReturnToDefaultColorGrading() { }
}

/*
 * Turns the laser's state into what is seen, heard and touched. The cycle and the beam's contacts
 * call ShowLook, ShowLine and the impact methods separately, since a beam that hits nothing is
 * hidden while its cycle stays on. DrawBeam places the line and the impact from the beam's last
 * computed ends. The kill zone follows the phase, but only as far as killZoneAllowed lets it.
 */
namespace Velorn.Game.Devices;

/// <summary>Its sounds, lights and colliders.</summary>
public sealed partial class Laser_H_Controller
{
    private SceneObject? killZone;
    /// <summary>
    /// The look last announced through the events; it starts as off, so a first ShowLook(false)
    /// fires nothing.
    /// </summary>
    private bool isLookOn;

    public SceneObject? m_onMesh;
    public SceneObject? m_offMesh;
    public Light? m_light;
    public LensFlare? m_flare;

    /// <summary>Light the surroundings even if the laser never moves or switches off.</summary>
    public bool forceDynLighting;

    public AudioSource? loopAudioSource;
    public AudioClip? laserSound;
    public AudioSource? onOffAudioSource;
    public AudioClip? m_laserOn;
    public AudioClip? m_laserOff;

    /// <summary>The glow at the impact.</summary>
    public SceneObject? m_currentLaserImpact;
    public LaserPoint? m_currentLaserImpactScript;
    public bool hasParticles = true;

    public bool killZoneAllowed = true;

    /// <summary>Block the player's way while the laser is on, and while it is off.</summary>
    public Collider? collisionOn;
    public Collider? collisionOff;
    public bool hasPlayerCollisions;
    public bool hasPlayerCollisionsWhenOff = true;
    public bool speedrunCollisionsWhenOn = true;
    public bool speedrunCollisionsWhenOff = true;

    public EventList onTurnOn = new();
    public EventList onTurnOff = new();

    /// <summary>Sunlight, gathered by a lens. So is whatever is called a "GodRay".</summary>
    public bool isGodray;

    private bool IsLightShaft => isGodray || Object.Name.Contains("GodRay");

    /// <summary>
    /// Level 1 is enough on mobile platforms, while others need at least 2.
    /// </summary>
    private bool LightsSurroundings => (movingLaser || !constant || forceDynLighting)
        && OptionsController.m_lightingLevel > (Utils.isMobilePlatform ? 0 : 1);

    private void ShowLook(bool isOn)
    {
        if (!IsLightShaft)
        {
            m_onMesh?.SetActive(isOn);
            m_offMesh?.SetActive(!isOn);
        }
        if (m_light != null)
            m_light.Enabled = isOn && LightsSurroundings;
        if (m_flare != null)
            m_flare.Enabled = isOn;
        // Only the events depend on a change; the meshes and lights above are set at each call.
        // Hiding a beam that hits nothing also passes here, so it fires onTurnOff although the
        // cycle is still on.
        if (isLookOn == isOn)
            return;
        isLookOn = isOn;
        (isOn ? onTurnOn : onTurnOff).Fire();
    }

    private void ShowLine(bool isShown)
    {
        if (line == null)
            return;
        line.Enabled = isShown;
        // Collapses the line to a point, so that it doesn't flash at its former place before
        // DrawBeam sets the real ends.
        if (isShown)
            line.SetPoints(Object.Position, Object.Position);
    }

    private void DrawBeam()
    {
        line?.SetPoint(0, beamStart);
        line?.SetPoint(1, beamEnd);
        // Without a normal, as when nothing lies behind the player, there is no direction to look
        // along.
        if (m_currentLaserImpact is { Active: true } impact)
            impact.SetPose(beamEnd, endNormal == default ? Quaternion.Identity : Angles.Look(endNormal));
    }

    private void ShowImpact()
    {
        if (isMine || !m_currentLaserImpact.Exists() || m_currentLaserImpactScript is not { } impact)
            return;
        m_currentLaserImpact.SetActive(true);
        impact.ShowFlare(true);
        // Mutes the impact's audio source, even where ShowSparks enables it next.
        impact.SetupSound(false);
        impact.ShowSparks(hasParticles && OptionsController.showsParticles);
    }

    private void HideImpact()
    {
        if (m_currentLaserImpact.Exists())
            m_currentLaserImpact.SetActive(false);
    }

    private void PlayOnSound()
    {
        // The switch-on sound depends on the hum having just started: if it already plays, or has
        // no clip, neither is heard.
        if (PlayHum())
            onOffAudioSource?.PlayOnce(m_laserOn);
    }

    private bool PlayHum()
    {
        if (loopAudioSource == null || laserSound == null || loopAudioSource.IsPlaying)
            return false;
        loopAudioSource.Play(laserSound);
        return true;
    }

    private void PlayOffSound()
    {
        loopAudioSource?.Stop();
        onOffAudioSource?.PlayOnce(m_laserOff);
    }

    /// <summary>
    /// Prefers the child found by name, then the last box collider of that name, inactive ones
    /// included. A found zone is kept; a failed search is repeated at the next call.
    /// </summary>
    private void FindKillZone() => killZone ??= Object.FindChild(KillZones.Name)
        ?? Object.GetAllInChildren<BoxCollider>(includeInactive: true).LastOrDefault(zone => zone.Object.Name == KillZones.Name)?.Object;

    private void SetKillZone(bool isThere)
    {
        if (killZone.Exists())
            killZone.SetActive(isThere && killZoneAllowed);
    }

    /// <summary>Makes it harmless to walk through, although it still shines.</summary>
    public void UnauthorizeKillzone()
    {
        killZoneAllowed = false;
        SetKillZone(false);
    }

    /// <summary>Deadly again from the next time it comes on.</summary>
    public void AuthorizeOnlyKillzone() => killZoneAllowed = true;

    /// <summary>Deadly again at once, if it shines now.</summary>
    public void AuthorizeAndEnableKillzone()
    {
        // Must come first, because SetKillZone reads it. In the off phase the zone stays away
        // until TempOn.
        killZoneAllowed = true;
        SetKillZone(IsShining);
    }

    /// <summary>
    /// Speedrun mode swaps both settings for its own pair. The laser's current phase plays no part
    /// in the choice.
    /// </summary>
    private void SetPlayerBlockers()
    {
        var isSpeedRun = OptionsController.speedRunMode;
        if (collisionOff != null)
            collisionOff.Enabled = isSpeedRun ? speedrunCollisionsWhenOff : hasPlayerCollisionsWhenOff;
        if (collisionOn != null)
            collisionOn.Enabled = isSpeedRun ? speedrunCollisionsWhenOn : hasPlayerCollisions;
    }
}

namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class Laser_H_Controller
{
    public void UpdateParticlesAllowed(bool newAllowedState)
    {
        if (!hasParticles || m_currentLaserImpactScript is not { } impact)
            return;
        if (newAllowedState && activated && !tempOff)
        {
            impact.ShowSparks(true);
            impact.ResumeEmitting();
        }
        else
        {
            impact.StopEmitting();
            impact.ShowSparks(false);
        }
    }

    /// <summary>That node's index.</summary>
    public int currentWaypointIndex => currentWaypoint.Exists() ? currentWaypoint.SiblingIndex : 0;
}

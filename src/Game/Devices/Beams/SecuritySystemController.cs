/*
 * Turns reports about single cameras, or about all at once, into event lists; those that name a
 * camera share one check before firing.
 */
namespace Velorn.Game.Devices;

/// <summary>Forwards the events of a level's security cameras.</summary>
public sealed class SecuritySystemController : Component
{
    public List<LaserCameraController> m_cameras = [];

    public EventList onAnyCamDetected = new();
    public EventList onAllCamsCleared = new();
    public EventList onAnyCamCleared = new();
    public EventList onAnyCamDestroyed = new();

    public void OnCameraSpottedPlayer(LaserCameraController? _spottedCam) => Tell(_spottedCam, onAnyCamDetected);

    public void OnCameraCleared(LaserCameraController? _clearedCam) => Tell(_clearedCam, onAnyCamCleared);

    public void OnCameraDestroyedByPlayer(LaserCameraController? _destroyedCam) => Tell(_destroyedCam, onAnyCamDestroyed);

    /// <summary>
    /// The caller decides when all are clear: nothing is counted or checked here.
    /// </summary>
    public void OnAllCamerasNowCleared() => onAllCamsCleared.Fire();

    private static void Tell(LaserCameraController? from, EventList to)
    {
        // Listeners aren't told which camera it was, as Fire gets no argument.
        if (from.Exists())
            to.Fire();
    }
}

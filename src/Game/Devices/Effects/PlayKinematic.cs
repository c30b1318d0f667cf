/*
 * Starts the KineScript found on another object, after a delay that is used up by the first
 * activation. Without that object or script, activation does nothing.
 */
namespace Velorn.Game.Devices;

/// <summary>Plays a cinematic when activated.</summary>
public sealed class PlayKinematic : Device
{
    /// <summary>Seconds before the first time.</summary>
    public float delay;

    /// <summary>The cinematic's object.</summary>
    public SceneObject? kineToPlay;

    public override void Activate()
    {
        if (delay > 0)
        {
            CallLater(nameof(Activate), delay);
            // Must be zero before the scheduled call arrives, or that call would schedule itself
            // again instead of playing. Another activation during the wait plays at once.
            delay = 0;
        }
        else if (kineToPlay.Exists())
        {
            kineToPlay.Get<KineScript>()?.Play();
        }
    }

    public override void DriveBySwitch(InterrupteurController by, bool on) => Show(Object, on);

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        Object.SetActive(true);
        Activate();
        AnimateByRecord(isDelayed);
        return false;
    }
}

namespace Velorn.Game.Devices;

/// <summary>
/// Something that a cinematic can set going at a moment of its own, and that tells the cinematic when it has acted.
/// </summary>
public abstract class KineEventTarget : Device
{
    /// <summary>The cinematic to tell, or none.</summary>
    public KineScript? currentKine;
    public float kineActivationTime;
    public int kineEventIndex;

    public void SetupKineEvent(KineScript newKine, float time, int index)
    {
        currentKine = newKine;
        kineActivationTime = time;
        kineEventIndex = index;
    }

    public void ResetKineEvent() => currentKine = null;

    protected void ReportToKine()
    {
        if (currentKine.Exists())
            currentKine.ObjectHasBeenActivated(Object, kineEventIndex, kineActivationTime);
    }
}

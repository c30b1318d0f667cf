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

    /// <summary>Some things take no part in cinematics, though they could.</summary>
    public virtual bool ActsInKine => true;

    /// <summary>The cinematic that armed it wants it to act after so many seconds.</summary>
    public virtual void ActForKine(float time) => CallLater(nameof(Activate), time);

    public virtual void CancelForKine() => CancelCalls(nameof(Activate));

    protected void ReportToKine()
    {
        if (currentKine.Exists())
            currentKine.ObjectHasBeenActivated(Object, kineEventIndex, kineActivationTime);
    }
}

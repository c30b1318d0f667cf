/*
 * Driven by record, it wakes its object, passing the delay flag on, then calls Activate and
 * returns false.
 */
namespace Velorn.Game.Narrative;

/// <summary>Starts a dialog, once.</summary>
public sealed class DialogController : Device
{
    public override void Activate() { }

    public void CancelRequestedDialogs() { }

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        WakeByRecord(Object, isDelayed);
        Activate();
        return false;
    }
}

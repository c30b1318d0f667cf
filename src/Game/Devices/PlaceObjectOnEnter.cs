/*
 * Shows or hides its own object as a switch says, or wakes it for a trigger record; Activate is
 * empty, so the waking is the whole effect there.
 */
namespace Velorn.Game.Devices;

/// <summary>Puts an object in its place when triggered.</summary>
public sealed class PlaceObjectOnEnter : Device
{
    public override void Activate() { }

    public override void DriveBySwitch(InterrupteurController by, bool on) => Show(Object, on);

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        WakeByRecord(Object, isDelayed);
        Activate();
        return false;
    }
}

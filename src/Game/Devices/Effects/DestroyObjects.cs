/*
 * Destroys the listed objects on Activate, then calls ReportToKine; the list is not emptied, so
 * entries already gone are skipped.
 */
namespace Velorn.Game.Devices;

/// <summary>Destroys objects when activated.</summary>
public sealed class DestroyObjects : KineEventTarget
{
    public List<SceneObject> objects = [];

    public override void DriveBySwitch(InterrupteurController by, bool on) => Show(Object, on);

    public override void Activate()
    {
        foreach (var one in objects)
        {
            if (one.Exists())
                one.Destroy();
        }
        ReportToKine();
    }
}

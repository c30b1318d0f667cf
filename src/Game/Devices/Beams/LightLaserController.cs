namespace Velorn.Game.Devices;

/// <summary>Sends out a light beam for mirrors and receivers.</summary>
public sealed class LightLaserController : KineEventTarget
{
    public bool activated;

    public override void Activate()
    {
        activated = !activated;
        ReportToKine();
    }

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        Object.SetActive(true);
        return base.DriveByRecord(volume, isDelayed);
    }
}

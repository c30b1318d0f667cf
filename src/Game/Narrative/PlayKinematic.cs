namespace Velorn.Game.Narrative;

/// <summary>Plays a cinematic when activated.</summary>
public sealed class PlayKinematic : Device
{
    public override void Activate() { }

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        WakeByRecord(Object, isDelayed);
        Object.SetActive(true);
        Activate();
        return false;
    }
}

namespace Velorn.Game.Devices;

/// <summary>Puts an object back in its place when the player enters, until its plate was pressed.</summary>
public sealed class PlaceObjectOnEnter : Device
{
    public SceneObject? m_object;
    public SceneObject? m_targetPosition;
    public BlocSwitchScript? m_switch;

    public override void Activate()
    {
        if (m_targetPosition.Exists() && m_switch is not { m_hasBeenActivated: true }
            && m_object?.Get<BlocScript>() is { activated: false } placed && placed.Exists())
            placed.TeleportToPosition(m_targetPosition.Position);
    }

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        WakeByRecord(Object, isDelayed);
        Activate();
        return false;
    }
}

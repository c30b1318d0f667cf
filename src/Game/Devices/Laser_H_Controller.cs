/*
 * Flips a beam flag when activated and reports that to the cinematic, if there is one. A switch
 * acts on the beam's present state, not on its own position; a trigger record enables the object
 * before it activates it.
 */
namespace Velorn.Game.Devices;

/// <summary>A laser beam that hurts.</summary>
public sealed class Laser_H_Controller : KineEventTarget, IRemembersStart
{
    public bool activated;
    public bool constant;
    public bool movingLaser;

    public bool ParticlesAllowed { get; private set; } = true;

    public void SwitchOn() => activated = true;

    public void SwitchOff() => activated = false;

    public override void Activate()
    {
        if (activated)
            SwitchOff();
        else
            SwitchOn();
        ReportToKine();
    }

    public override void DriveBySwitch(InterrupteurController by, bool on)
    {
        if (activated)
            Deactivate();
        else
            Activate();
    }

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        Object.SetActive(true);
        Activate();
        // Evaluated after the toggle, with && before ||: a beam that has just gone off gives true,
        // while one that has just come on gives true only if it is constant and not moving.
        return !movingLaser && constant || !activated;
    }

    public void FirstInitAfterLevelLoad() { }

    public void UpdateParticlesAllowed(bool allowed) => ParticlesAllowed = allowed;
}

/*
 * Keeps one flag, which a volume sets on entry and clears on leaving and Activate flips and
 * reports; a switch goes through Show and leaves the flag alone.
 */
namespace Velorn.Game.Gadgets;

/// <summary>A trap that breathes fire.</summary>
public sealed class FlameTrapController : KineEventTarget
{
    public bool activated;

    public void TurnOn() => activated = true;

    public void TurnOff() => activated = false;

    public override void Activate()
    {
        activated = !activated;
        ReportToKine();
    }

    public override void DriveBySwitch(InterrupteurController by, bool on) => Show(Object, on);

    public override void OnVolumeEntered() => TurnOn();

    public override void OnVolumeLeft() => TurnOff();
}

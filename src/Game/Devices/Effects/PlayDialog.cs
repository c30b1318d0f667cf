/*
 * Hands its lines to the in-game UI, at once or after a delay that applies only to the first
 * activation. A record wakes the object before activating it.
 */
namespace Velorn.Game.Devices;

/// <summary>Plays dialog lines when activated.</summary>
public sealed class PlayDialog : Device
{
    public string[] dialogToActivate = [];
    public bool canBeRepeated;

    /// <summary>Seconds before the first time.</summary>
    public float delay;

    public override void Activate()
    {
        if (dialogToActivate.Length == 0)
            return;
        if (delay > 0)
        {
            CallLater(nameof(Activate), delay);
            // Cleared so that the scheduled call gets past this check. With delay 3, the first
            // call only schedules; the one 3 seconds later finds 0 and plays.
            delay = 0;
            return;
        }
        InGameUIManager.Instance.PlayDialog(dialogToActivate, canRepeat: canBeRepeated);
    }

    public override void DriveBySwitch(InterrupteurController by, bool on) => Show(Object, on);

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        Object.SetActive(true);
        Activate();
        AnimateByRecord(isDelayed);
        return true;
    }
}

namespace Velorn.Game.Narrative;

/// <summary>Lines that are said when the player comes to a place, or when a switch or a cinematic asks for them.</summary>
public sealed class DialogController : Device
{
    public string[] dialogToActivate = [];

    /// <summary>Seconds before the lines are said.</summary>
    public float delay;

    public bool canBeRepeated;

    /// <summary>Cuts off whoever speaks.</summary>
    public bool interrupt;

    /// <summary>The volume that the player sets it off with: its own collider unless another is named.</summary>
    public Collider? triggerCollider;

    /// <summary>Speaks in its place when the game is played a second time.</summary>
    public DialogController? secondRunOverride;

    /// <summary>Also heard by those who are in a hurry.</summary>
    public bool speedRunMode = true;

    /// <summary>Whoever dies and comes by again does not hear it again.</summary>
    public bool oncePerVisit;

    private static readonly HashSet<string> saidInThisVisit = [];

    internal static void ForgetWhatWasSaid() => saidInThisVisit.Clear();

    public override void Activate()
    {
        if (!speedRunMode && OptionsController.speedRunMode)
            return;
        if (secondRunOverride.Exists() && Controls.Instance?.IsPlayingNewGamePlus() == true)
        {
            secondRunOverride.Activate();
            return;
        }
        if (dialogToActivate.Length == 0 || oncePerVisit && !saidInThisVisit.Add(dialogToActivate[0]))
            return;
        InGameUIManager.Instance.PlayDialog(dialogToActivate, delay, canBeRepeated, interrupt, false, false, null);
        SwitchOffVolume();
    }

    public void ActiveOnlyIfGOEnabled()
    {
        if (Object.ActiveInHierarchy)
            Activate();
    }

    public void CancelRequestedDialogs()
    {
        if (dialogToActivate.Length > 0)
            InGameUIManager.Instance.CancelPlayRequestForDialogs(dialogToActivate);
        SwitchOffVolume();
    }

    public override bool DriveByRecord(SceneObject? volume, bool isDelayed)
    {
        WakeByRecord(Object, isDelayed);
        Activate();
        return false;
    }

    private void SwitchOffVolume()
    {
        triggerCollider ??= Get<Collider>();
        if (triggerCollider.Exists())
            triggerCollider.Enabled = false;
    }
}

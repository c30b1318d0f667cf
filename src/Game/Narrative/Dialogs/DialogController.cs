namespace Velorn.Game.Narrative;

/// <summary>Dialog lines that are played when the player enters a volume, or when a switch or cinematic triggers them.</summary>
public sealed class DialogController : Device
{
    public string[] dialogToActivate = [];

    /// <summary>Seconds before the lines are played.</summary>
    public float delay;

    public bool canBeRepeated;

    /// <summary>Interrupts other dialogs.</summary>
    public bool interrupt;

    /// <summary>The trigger volume. By default its own collider.</summary>
    public Collider? triggerCollider;

    /// <summary>Replaces this dialog for players who have finished the game.</summary>
    public DialogController? secondRunOverride;

    /// <summary>Also played in speed-run mode.</summary>
    public bool speedRunMode = true;

    /// <summary>Not played again after a death.</summary>
    public bool oncePerVisit;

    public override void Activate()
    {
        if (!speedRunMode && OptionsController.speedRunMode)
            return;
        if (secondRunOverride.Exists() && GameProgress.IsNewGamePlus.Value)
        {
            secondRunOverride.Activate();
            return;
        }
        string[] lines = oncePerVisit ? [.. dialogToActivate.Where(Profile.Current.Visit.Get<Said>().Lines.Add)] : dialogToActivate;
        if (lines.Length == 0)
            return;
        InGameUIManager.Instance.PlayDialog(lines, delay, canRepeat: canBeRepeated, interrupt: interrupt);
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

    /// <summary>What these lines speak of is done: they are cut off now, and not said later in this visit.</summary>
    public static void Silence(params string[] lines)
    {
        Profile.Current.Visit.Get<Said>().Lines.UnionWith(lines);
        InGameUIManager.Instance.CancelPlayRequestForDialogs(lines);
    }

    private void SwitchOffVolume()
    {
        triggerCollider ??= Get<Collider>();
        if (triggerCollider.Exists())
            triggerCollider.Enabled = false;
    }

    /// <summary>What was said in this visit, or needs not be said any more.</summary>
    private sealed class Said
    {
        public HashSet<string> Lines { get; } = [];
    }
}

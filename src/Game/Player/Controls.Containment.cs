namespace Velorn.Game.Player;

/// <summary>The countdown that brings back a player who left the allowed area.</summary>
public sealed partial class Controls
{
    public static int containmentActivationCount;

    internal float containmentDialogMinDelay = 10;
    internal float lastContainmentDialogTimeStamp;
    internal ContainmentBox? m_currentContainmentBox;
    internal ContainmentBox? insideContainmentBoxScript;
    internal Routine? m_containmentRoutine;

    public void StartContainment(ContainmentBox box) { }

    public void StopContainment(ContainmentBox box) { }

    public void InterruptContainmentProcess(ContainmentBox? box) { }

    public void InterruptContainmentProcess() { }

    public void OnContainmentDisabled(ContainmentBox box) { }

    public bool HasContainmentInProgress() => false;
}

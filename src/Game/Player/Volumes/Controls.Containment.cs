namespace Velorn.Game.Player;

/// <summary>The countdown that brings back a player who left the allowed area.</summary>
public sealed partial class Controls
{
    /// <summary>Warnings spoken during the run of the program: the first eight come in order.</summary>
    public static int containmentActivationCount;

    internal const float containmentDialogMinDelay = 10;
    internal float lastContainmentDialogTimeStamp;
    internal ContainmentBox? m_currentContainmentBox;
    internal Routine? m_containmentRoutine;

    /// <summary>The player has left an allowed area. Where another one begins nothing happens.</summary>
    public void StartContainment(ContainmentBox box)
    {
        if (World.All<ContainmentBox>().Any(other => other != box && other.considerPlayer && other.Holds(Object.Position)))
            return;
        m_currentContainmentBox = box;
        m_containmentRoutine = StartRoutine(ContainementSystemRoutine(box));
    }

    /// <summary>He is in an allowed area, no matter which one he had left.</summary>
    public void StopContainment(ContainmentBox box) => InterruptContainmentProcess();

    public void InterruptContainmentProcess(ContainmentBox? box)
    {
        if (m_currentContainmentBox != null && box == m_currentContainmentBox)
            InterruptContainmentProcess();
    }

    public void InterruptContainmentProcess()
    {
        if (m_containmentRoutine == null)
            return;
        StopRoutine(m_containmentRoutine);
        Hud.ContainmentCancelled();
        EndContainment();
    }

    public void OnContainmentDisabled(ContainmentBox box) => InterruptContainmentProcess(box);

    public bool HasContainmentInProgress() => m_containmentRoutine != null && m_currentContainmentBox.Exists();

    private void EndContainment()
    {
        Hud.HideContainmentWarning();
        m_containmentRoutine = null;
        m_currentContainmentBox = null;
    }

    private IEnumerator<Wait> ContainementSystemRoutine(ContainmentBox box)
    {
        Hud.ShowContainmentWarning(box);
        var remaining = box.delay;
        var isFirstUpdate = true;
        var hasSpoken = false;
        while (remaining > 0)
        {
            if (!pause && !inKinematic && !inMiniGame && alive)
            {
                remaining -= Time.RealDelta;
                Hud.UpdateContainmentTime((int)MathF.Ceiling(remaining), isFirstUpdate);
                isFirstUpdate = false;
                if (!hasSpoken && (remaining <= box.delay - 1 || box.delay <= 1 && remaining <= 0.25f))
                {
                    hasSpoken = true;
                    SpeakContainmentWarning();
                }
            }
            yield return Wait.NextFrame;
        }
        yield return Wait.NextFrame;
        if (!m_godMode)
            BringBack(box);
        EndContainment();
    }

    private void SpeakContainmentWarning()
    {
        if (Time.Now - lastContainmentDialogTimeStamp <= containmentDialogMinDelay)
            return;
        lastContainmentDialogTimeStamp = Time.Now;
        containmentActivationCount++;
        var line = containmentActivationCount <= 8 ? containmentActivationCount : Random.Shared.Next(3, 9);
        string[] parts = line == 2 ? ["1", "2", "3"] : ["1", "2"];
        PlayDialog([.. parts.Select(part => $"Common_{line}_Containment{part}")], 0, true, false);
    }

    private void BringBack(ContainmentBox box)
    {
        if (box.killPlayer)
        {
            KillCharacter();
            return;
        }
        if (!box.m_resetTransform.Exists())
            return;
        Object.Position = box.m_resetTransform.Position;
        if (m_isUsingJetPack)
        {
            StopJetPack();
            m_isInJetpackSequence = false;
            m_timeInAir = 0;
        }
        box.onTeleport.Fire();
    }
}

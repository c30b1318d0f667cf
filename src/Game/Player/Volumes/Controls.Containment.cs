namespace Velorn.Game.Player;

/// <summary>Leaving and entering allowed areas; <see cref="Containment"/> counts.</summary>
public sealed partial class Controls
{
    private readonly Containment containment;

    public void StartContainment(ContainmentBox box) => containment.Start(box);

    /// <summary>He is in an allowed area, no matter which one he had left.</summary>
    public void StopContainment(ContainmentBox box) => containment.Stop();

    public void InterruptContainmentProcess(ContainmentBox box) => containment.Stop(box);

    public void InterruptContainmentProcess() => containment.Stop();

    public void OnContainmentDisabled(ContainmentBox box) => containment.Stop(box);

    public bool HasContainmentInProgress() => containment.IsRunning;

    /// <summary>He stands somewhere else all at once.</summary>
    internal void StopFlying()
    {
        if (!m_isUsingJetPack)
            return;
        StopJetPack();
        m_isInJetpackSequence = false;
        m_timeInAir = 0;
    }
}

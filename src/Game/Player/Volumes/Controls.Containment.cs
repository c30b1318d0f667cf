namespace Velorn.Game.Player;

/// <summary>Leaving and entering allowed areas; see <see cref="Containment"/>.</summary>
public sealed partial class Controls
{
    public void StartContainment(ContainmentBox box) => containment.Start(box);

    /// <summary>He is in an allowed area again, whichever it is.</summary>
    public void StopContainment(ContainmentBox box) => containment.Stop();

    public void InterruptContainmentProcess() => containment.Stop();

    public void OnContainmentDisabled(ContainmentBox box) => containment.Stop(box);

    /// <summary>The player was moved somewhere else.</summary>
    internal void StopFlying()
    {
        if (!jetpack.IsThrusting)
            return;
        jetpack.End();
        landing.CountAnew();
    }
}

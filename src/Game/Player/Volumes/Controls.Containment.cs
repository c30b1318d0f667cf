namespace Velorn.Game.Player;

/// <summary>Leaving and entering allowed areas; see <see cref="Containment"/>.</summary>
public sealed partial class Controls
{
    /// <summary>He is in an allowed area again, whichever it is.</summary>
    public void StopContainment(ContainmentBox box) => containment.Stop();

    /// <summary>The player was moved somewhere else.</summary>
    internal void StopFlying()
    {
        if (!jetpack.IsThrusting)
            return;
        jetpack.End();
        landing.CountAnew();
    }
}

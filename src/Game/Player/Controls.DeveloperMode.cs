/*
 * Passes debug requests on to developerMode; checkpoint jumps hand it a function that turns the
 * current index and the count into the target index.
 */
namespace Velorn.Game.Player;

/// <summary>Access to the <see cref="DeveloperMode"/> for other classes.</summary>
public sealed partial class Controls
{
    public static bool m_godMode => DeveloperMode.IsGhost;

    public void DisableAllDebugFeatures()
    {
        if (developerMode.IsOn)
            developerMode.Toggle();
    }

    /// <summary>
    /// Wraps round at the end: of 5 checkpoints, index 4 leads to 0.
    /// </summary>
    public void DebugLoadNextCheckpoint() => developerMode.JumpToCheckpoint((current, count) => (current + 1) % count);

    public void DebugLoadPreviousCheckpoint() => developerMode.JumpToCheckpoint((current, _) => Math.Max(0, current - 1));
}

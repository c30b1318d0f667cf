namespace Velorn.Game.Player;

/// <summary>Access to the <see cref="DeveloperMode"/> for other classes.</summary>
public sealed partial class Controls
{
    public bool debug => developerMode.IsOn;

    public static bool m_godMode => DeveloperMode.IsGhost;

    public void ToggleDevMode() => developerMode.Toggle();

    public void DisableAllDebugFeatures()
    {
        if (debug)
            developerMode.Toggle();
    }

    public void ForceGodMode(bool _newState) => developerMode.BecomeGhost(_newState);

    public void DebugLoadNextCheckpoint() => developerMode.JumpToCheckpoint((current, count) => (current + 1) % count);

    public void DebugLoadPreviousCheckpoint() => developerMode.JumpToCheckpoint((current, _) => Math.Max(0, current - 1));
}

/*
 * Keeps the flags for the soul-effects state, with iterator routines that end on their first step
 * without yielding a wait.
 */
namespace Velorn.Game.Player;

/// <summary>The changed state after the crash: slow, unable to jump, seeing snow.</summary>
public sealed partial class Controls
{
    public bool soulEffectsActive;
    public SceneObject? wakeUpAfterCrashAnim;
    internal bool soulEffectsInActivation;

    internal IEnumerator<Wait> SoulEffectsStartAnimation()
    {
        yield break;
    }

    internal IEnumerator<Wait> SetSoulEffectsInstant()
    {
        yield break;
    }

    internal void TurnOffSoulEffectsInstant() { }

    public void RemoveSoulEffectsGradually() { }

    internal IEnumerator<Wait> RemoveSoulEffectsRoutine()
    {
        yield break;
    }

    /// <summary>
    /// Reads only soulEffectsActive, so soulEffectsInActivation alone does not make this true.
    /// </summary>
    public bool HasSoulEffects() => soulEffectsActive;
}

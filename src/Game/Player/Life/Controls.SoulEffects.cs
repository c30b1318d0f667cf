namespace Velorn.Game.Player;

/// <summary>Starts and ends the changed state of chapter 5; see <see cref="SoulEffects"/>.</summary>
public sealed partial class Controls
{
    /// <summary>The cinematic of waking up in that state.</summary>
    public SceneObject? wakeUpAfterCrashAnim;

    internal IEnumerator<Wait> SoulEffectsStartAnimation() => soulEffects.Begin();

    /// <summary>For a scene's event: ends the state.</summary>
    public void RemoveSoulEffectsGradually() => StartRoutine(soulEffects.End());
}

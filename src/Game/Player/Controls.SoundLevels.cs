/*
 * Keeps the music and effects levels to return to, and gives other code the calls to lower,
 * restore or silence them. The two setters only store a remembered level and leave the sound that
 * is playing alone. Silencing the effects writes straight to the shared World.Sound.Levels table.
 */
namespace Velorn.Game.Player;

/// <summary>Lowering music and sound effects for a while, and bringing them back. Levels are in decibels.</summary>
public sealed partial class Controls
{
    public AudioClip? m_levelNormalMusicClip;
    public AudioClip? m_levelDynamicClip;

    /// <summary>The levels that a lowered music and lowered effects return to.</summary>
    public float m_previousMusicVolume = 1;
    /// <summary>
    /// Starts at 0, which in decibels is unchanged gain and not silence.
    /// </summary>
    public float m_previousSFXVolume;
    public Routine? m_currentReduceMusicRoutine;
    public Routine? m_currentReduceSFXRoutine;

    internal bool allowSFXToRestore;
    internal bool isFirstQuickLoadAfterLevelLoad = true;

    public void ReduceMusicVolume(float newVolume, float duration, float transitionMultiplier) { }

    public void RestoreMusicVolume(float _transitionSpeedMultiplier) { }

    /// <summary>
    /// Passes a multiplier of 1, which leaves a speed it scales unchanged.
    /// </summary>
    public void RestoreMusicVolume() => RestoreMusicVolume(1);

    public float GetDefaultMusicVolume() => 0;

    public float GetDefaultSFXVolume() => 0;

    public void SetMusicVolumeToNothingInstantly() { }

    public void SetPreviousMusicVolume(float _newPreviousVolume) => m_previousMusicVolume = _newPreviousVolume;

    public void SetPreviousSFXVolume(float _newPreviousVolume) => m_previousSFXVolume = _newPreviousVolume;

    public void ReduceSFXVolume(float newVolume, float duration) { }

    public void RestoreSFXVolume() { }

    public void AllowSFXToRestore() { }

    internal void ResetSFXBackToDesiredVolume() { }

    public void CheckToRestoreSFX() { }

    /// <summary>
    /// Writes the Silence level, since 0 decibels would be audible. m_previousSFXVolume is left as
    /// it was, so the remembered level is not lost.
    /// </summary>
    public void TurnSFXDownToZero() => World.Sound.Levels[SoundLevels.Effects] = SoundLevels.Silence;
}

namespace Velorn.Game.Player;

/// <summary>
/// Lowering music and sound effects for a while, and bringing them back. Levels are in decibels. The music fades
/// in real time, so that it does in a pause too; the effects jump. One lowering of the music is honoured at a time.
/// </summary>
public sealed partial class Controls
{
    /// <summary>Decibels a real second.</summary>
    private const float FadeSpeed = 15;

    public AudioClip? m_levelNormalMusicClip;
    public AudioClip? m_levelDynamicClip;

    /// <summary>The levels that a lowered music and lowered effects return to.</summary>
    public float m_previousMusicVolume;
    public float m_previousSFXVolume;

    public Routine? m_currentReduceMusicRoutine;
    public Routine? m_currentReduceSFXRoutine;

    /// <summary>The level has settled, so its sounds may be heard.</summary>
    internal bool allowSFXToRestore;
    internal bool isFirstQuickLoadAfterLevelLoad = true;

    private Routine? restoreMusicRoutine;

    private static float DialogSFXVolume => MenuController.GetAttenuationFromSlider(0.3f);

    private static bool IsDialogSpoken => Hud.dialogController is { IsPlaying: true };

    private static bool IsDialogUnderWay => IsDialogSpoken || Hud.dialogsQueue.Count > 0;

    private float MusicVolume
    {
        get => World.Sound.Levels[SoundLevels.Music];
        set => World.Sound.Levels[SoundLevels.Music] = value;
    }

    private float SFXVolume
    {
        set => World.Sound.Levels[SoundLevels.Effects] = value;
    }

    public void ReduceMusicVolume(float newVolume, float duration, float transitionMultiplier)
    {
        if (m_currentReduceMusicRoutine != null || !Object.ActiveInHierarchy)
            return;
        m_previousMusicVolume = GetDefaultMusicVolume();
        m_currentReduceMusicRoutine = StartRoutine(ReduceMusic(newVolume, duration, FadeSpeed * transitionMultiplier));
    }

    private IEnumerator<Wait> ReduceMusic(float newVolume, float duration, float speed)
    {
        StopRoutine(restoreMusicRoutine);
        if (newVolume < m_previousMusicVolume)
        {
            while (MusicVolume > newVolume)
            {
                MusicVolume = MathF.Max(newVolume, MusicVolume - speed * Time.RealDelta);
                yield return Wait.NextFrame;
            }
            MusicVolume = newVolume;
        }
        if (duration == 0)
            yield break;
        yield return Wait.Seconds(duration);
        RestoreMusicVolume();
    }

    public void RestoreMusicVolume(float _transitionSpeedMultiplier)
    {
        if (!Object.ActiveInHierarchy)
        {
            MusicVolume = m_previousMusicVolume;
            return;
        }
        StopRoutine(m_currentReduceMusicRoutine);
        m_currentReduceMusicRoutine = null;
        StopRoutine(restoreMusicRoutine);
        restoreMusicRoutine = StartRoutine(RestoreMusic(FadeSpeed * _transitionSpeedMultiplier));
    }

    public void RestoreMusicVolume() => RestoreMusicVolume(1);

    private IEnumerator<Wait> RestoreMusic(float speed)
    {
        while (MusicVolume < m_previousMusicVolume)
        {
            MusicVolume = MathF.Min(m_previousMusicVolume, MusicVolume + speed * Time.RealDelta);
            yield return Wait.NextFrame;
        }
        MusicVolume = m_previousMusicVolume;
    }

    public float GetDefaultMusicVolume() => MenuController.SavedLevel(SoundLevels.Music);

    public float GetDefaultSFXVolume() => MenuController.SavedLevel(SoundLevels.Effects);

    public void SetMusicVolumeToNothingInstantly()
    {
        m_previousMusicVolume = GetDefaultMusicVolume();
        MusicVolume = SoundLevels.Silence;
    }

    public void SetPreviousMusicVolume(float _newPreviousVolume) => m_previousMusicVolume = _newPreviousVolume;

    public void SetPreviousSFXVolume(float _newPreviousVolume) => m_previousSFXVolume = _newPreviousVolume;

    public void ReduceSFXVolume(float newVolume, float duration)
    {
        StopRoutine(m_currentReduceSFXRoutine);
        m_previousSFXVolume = GetDefaultSFXVolume();
        m_currentReduceSFXRoutine = StartRoutine(ReduceSFX(newVolume, duration));
    }

    private IEnumerator<Wait> ReduceSFX(float newVolume, float duration)
    {
        if (!allowSFXToRestore)
            newVolume = SoundLevels.Silence;
        if (newVolume < m_previousSFXVolume)
            SFXVolume = newVolume;
        yield return Wait.Seconds(duration);
        if (allowSFXToRestore && duration != 0)
            RestoreSFXVolume();
    }

    public void RestoreSFXVolume()
    {
        StopRoutine(m_currentReduceSFXRoutine);
        m_currentReduceSFXRoutine = null;
        SFXVolume = m_previousSFXVolume;
    }

    public void AllowSFXToRestore()
    {
        allowSFXToRestore = true;
        RestoreSFXUnderDialog();
    }

    private void RestoreSFXUnderDialog()
    {
        if (!IsDialogUnderWay)
            ResetSFXBackToDesiredVolume();
        else if (DialogSFXVolume < GetDefaultSFXVolume())
            SFXVolume = DialogSFXVolume;
    }

    internal void ResetSFXBackToDesiredVolume() => SFXVolume = m_previousSFXVolume;

    public void CheckToRestoreSFX()
    {
        if (!isFirstQuickLoadAfterLevelLoad)
        {
            CancelCalls(nameof(AllowSFXToRestore));
            AllowSFXToRestore();
        }
        isFirstQuickLoadAfterLevelLoad = false;
    }

    public void TurnSFXDownToZero() => SFXVolume = SoundLevels.Silence;

    private void RestoreSoundAfterPause()
    {
        if (dialogOnPause)
        {
            Hud.RestoreInGameDialogsList();
            Hud.PauseDialog(false);
            dialogOnPause = false;
            Log.Info("Reduce SFX routine because of dialog resume");
            SFXVolume = DialogSFXVolume;
            return;
        }
        if (allowSFXToRestore)
        {
            RestoreSFXUnderDialog();
        }
        else
        {
            m_previousSFXVolume = GetDefaultSFXVolume();
            TurnSFXDownToZero();
        }
        if (!InGameUIManager.m_reduceVolumeDuringDialogs || OptionsController.currentDialogVolumeSliderVal <= 0.02f)
        {
            m_previousMusicVolume =
                MenuController.GetAttenuationFromSlider(OptionsController.currentMusicVolumeSliderVal);
            RestoreMusicVolume();
        }
        else if (IsDialogUnderWay)
        {
            Log.Info("Dialogue was playing, not restoring to full music volume");
        }
        else
        {
            RestoreMusicVolume();
        }
    }
}

namespace Velorn.Game.Gadgets;

/// <summary>The player faints in several blinks, and wakes up in chapter 1.</summary>
public sealed class FinalKineController : Component
{
    /// <summary>Fade direction, fade speed, and the time until the next one.</summary>
    private static readonly (bool IsDark, float Fade, float Wait)[] blinks =
    [
        (true, 0.1f, 0.1f), (false, 0.1f, 1.2f), (true, 0.2f, 0.4f), (false, 0.2f, 1), (true, 0.1f, 0.6f),
        (false, 1, 2), (true, 0.1f, 0.3f), (false, 1, 1),
    ];

    /// <summary>The seconds of the last fade, and of the darkness after it.</summary>
    private const float LastFade = 5, LastDark = 5.5f;

    /// <summary>The seconds until he wakes, for whoever skips it.</summary>
    private const float Skipped = 1;

    public SceneObject? finalPandorasBox;

    private Routine? fainting;
    private bool isSkipped;

    /// <summary>Called by the clip.</summary>
    public void StartFaintEffects()
    {
        if (!isSkipped)
            fainting = StartRoutine(FaintEffectsRoutine());
    }

    /// <summary>Sent by the cinematic when it is skipped.</summary>
    public void OnKineCancelled()
    {
        isSkipped = true;
        StopRoutine(fainting);
        ScreenFade.Begin(Skipped / 2);
        Loudness.Instance?.LowerMusic(SoundLevels.FromSlider(0), 5, 1);
        CallLater(nameof(Wake), Skipped);
    }

    public void Wake() => LevelEnd.Instance?.FinishLoop();

    /// <summary>Called by the clip.</summary>
    public void SavePandoraPosition()
    {
        if (finalPandorasBox.Exists())
            GameProgress.LastBox.Value = finalPandorasBox.LocalPosition;
    }

    private IEnumerator<Wait> FaintEffectsRoutine()
    {
        Get<AudioSource>()?.Play();
        foreach (var (isDark, fade, wait) in blinks)
        {
            if (isDark)
                ScreenFade.Begin(fade);
            else
                ScreenFade.End(fade);
            yield return Wait.Seconds(wait);
        }
        ScreenFade.Begin(LastFade);
        yield return Wait.Seconds(LastFade);
        // The darkness is long: a faint light shows that the game still runs.
        ScreenFade.Breathe();
        yield return Wait.Seconds(LastDark);
        Loudness.Instance?.LowerMusic(SoundLevels.FromSlider(0), 5, 1);
        yield return Wait.Seconds(1);
        Wake();
    }
}

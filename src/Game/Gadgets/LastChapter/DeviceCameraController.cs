namespace Velorn.Game.Gadgets;

/// <summary>The film after the last ending, followed by the main menu. It never uses a camera of the player's device.</summary>
public sealed class DeviceCameraController : Component
{
    private const float FadeTime = 2, SkipTime = 0.5f;

    /// <summary>The film's end, which is slower.</summary>
    private const float LastFadeTime = 5;

    /// <summary>Seconds in the menu before it tells what was achieved.</summary>
    private const float BeforeNotices = 8;

    /// <summary>Longer than the rest of the game's ending.</summary>
    private const float SilenceTime = 100;

    /// <summary>How much louder its music is than that of the game, which has more to tell by other sounds.</summary>
    private const float MusicRise = 4;

    /// <summary>Seconds of black silence before the last words, and before the menu.</summary>
    private const float LastSilence = 1.5f;

    private const float LastWordsStay = 4;

    private static readonly string[] notInTheFilm =
    [
        "LevelDesign", "TreeScene", "Buttons", "StaticPlants", "Notebook", "ColorPacks", "WaterNew", "CameraAnimations", "Recording15",
    ];

    /// <summary>The film's camera.</summary>
    public Camera envCam = null!;

    /// <summary>Its default clip is the film.</summary>
    public ClipPlayer film = null!;

    private Routine? showing;
    private bool isSkipped;

    internal void Begin() => showing = StartRoutine(isSkipped ? Leave() : TreeEndingRoutine());

    /// <summary>Ends the film, or lets it not begin.</summary>
    internal void Skip()
    {
        if (isSkipped)
            return;
        isSkipped = true;
        if (showing == null)
            return;
        StopRoutine(showing);
        Begin();
    }

    private IEnumerator<Wait> Leave()
    {
        ScreenFade.Begin(SkipTime);
        yield return Wait.Seconds(SkipTime);
        ReturnToMenu();
    }

    private IEnumerator<Wait> TreeEndingRoutine()
    {
        if (Controls.Instance is { } player)
            TakeOutOfTheWorld(player);
        ScreenFade.Begin(FadeTime);
        yield return Wait.Seconds(FadeTime);

        DestroyStuff();
        DisplayVideo();
        ScreenFade.End(FadeTime);
        yield return Wait.Seconds(film.Default!.Length - LastFadeTime);
        ScreenFade.Begin(LastFadeTime);
        yield return Wait.Seconds(LastFadeTime + LastSilence);
        Controls.Hud.ShowLastWords();
        yield return Wait.Seconds(LastWordsStay);
        Controls.Hud.HideIntroText();
        yield return Wait.Seconds(LastSilence);
        ReturnToMenu();
    }

    private void ReturnToMenu()
    {
        Controls.Hud.achievementCard.Hold(BeforeNotices);
        StoryEnd.ReturnToMenu(World);
    }

    /// <summary>Stops the player from falling, and silences the level: the film has its own sounds.</summary>
    private static void TakeOutOfTheWorld(Controls player)
    {
        player.gravity.Multiplier = 0;
        player.character.Enabled = false;
        player.loudness.LowerEffects(SoundLevels.FromSlider(0), SilenceTime);
        var music = MusicManager.Instance;
        music.FadeAudioSources(0, music.m_levelMusicSource, null, null, FadeTime, false);
    }

    private void DisplayVideo()
    {
        Log.Info("DisplayVideo");
        if (Loudness.Instance is { } loudness && Loudness.SavedMusic > SoundLevels.Silence)
        {
            loudness.FullMusic = Loudness.SavedMusic + MusicRise;
            loudness.RestoreMusic(1);
        }
        film.Object.SetActive(true);
        envCam.Object.SetActive(true);
        envCam.Enabled = true;
        film.Play();
    }

    /// <summary>Renames what is about to be destroyed: the menu may use the same names.</summary>
    private void DestroyStuff()
    {
        foreach (var thing in World.SceneRoots.Where(one => notInTheFilm.Contains(one.Name)))
            thing.Destroy();
    }
}

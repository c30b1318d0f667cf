namespace Velorn.Game.Narrative;

/// <summary>
/// The last minute: a film that looks out of the story. Then one is back in the menu. No camera of the player's own device
/// is ever opened for it.
/// </summary>
public sealed class DeviceCameraController : Component
{
    private const float FadeTime = 2;

    /// <summary>Longer than anything still to come.</summary>
    private const float SilenceTime = 100;

    /// <summary>Black and quiet, so that it feels like the end.</summary>
    private const float LastSilence = 3;

    private static readonly string[] notInTheFilm =
    [
        "LevelDesign", "TreeScene", "Buttons", "StaticPlants", "Notebook", "ColorPacks", "WaterNew", "CameraAnimations", "Recording15",
    ];

    /// <summary>Sees the film.</summary>
    public Camera envCam = null!;

    /// <summary>Its default clip is the film.</summary>
    public ClipPlayer film = null!;

    internal IEnumerator<Wait> TreeEndingRoutine()
    {
        if (Controls.Instance is { } player)
            TakeOutOfTheWorld(player);
        Controls.StartWidgetFadeOut(FadeTime, false);
        yield return Wait.Seconds(FadeTime);

        DestroyStuff();
        DisplayVideo();
        Controls.RemoveWidgetFadeOut(FadeTime);
        yield return Wait.Seconds(film.Default!.Length - FadeTime);
        Controls.StartWidgetFadeOut(FadeTime, false);
        yield return Wait.Seconds(FadeTime + LastSilence);
        if (Controls.Instance is { } last)
            last.FinishedGameLoadMenu();
        else
            World.Scenes.Load(GameScene.Menu);
    }

    /// <summary>The ground goes, and he must not fall with it. The film has sounds of its own.</summary>
    private static void TakeOutOfTheWorld(Controls player)
    {
        player.m_gravityMultiplier = 0;
        player.character.Enabled = false;
        var silence = SoundLevels.FromSlider(0);
        player.ReduceMusicVolume(silence, SilenceTime, 1);
        player.ReduceSFXVolume(silence, SilenceTime);
    }

    private void DisplayVideo()
    {
        Log.Info("DisplayVideo");
        film.Object.SetActive(true);
        envCam.Object.SetActive(true);
        envCam.Enabled = true;
        film.Play();
    }

    /// <summary>What stays for the menu may bear the same names.</summary>
    private void DestroyStuff()
    {
        foreach (var thing in World.SceneRoots.Where(one => notInTheFilm.Contains(one.Name)))
            thing.Destroy();
    }
}

namespace Velorn.Scenes.TreeEnding;

/// <summary>
/// On the stones: they sing their tune to players who have just come up, and again to those who do not know what to do. Not
/// while somebody plays.
/// </summary>
internal sealed class Invitation : Component
{
    /// <summary>How near the player must be, and the seconds without a touch before each song.</summary>
    private const float Near = 8, First = 0.8f, Again = 15;

    public SequenceSwitchController song = null!;
    public AudioSource voice = null!;

    private float untilSong = First;

    /// <summary>Called when a stone is touched. Only that one is to be heard and seen then.</summary>
    public void Listen(SceneObject touched)
    {
        untilSong = Again;
        if (touched == song.Object || Get<ClipPlayer>() is not { } shows || !shows.IsPlayingClip(Tune.Hum))
            return;
        voice.Stop();
        shows.Stop();
        foreach (var stone in Object.Children)
        {
            if (stone != touched)
                stone.FindChild("Glow")?.SetActive(false);
        }
    }

    protected override void OnFrame()
    {
        if (song.IsCompleted || Controls.Instance is not { } player || Vector3.Distance(player.Object.Position, song.Object.Position) > Near)
            return;
        untilSong -= Time.Delta;
        if (untilSong > 0)
            return;
        untilSong = Again;
        voice.Play();
        Get<ClipPlayer>()?.Play(Tune.Hum);
    }
}

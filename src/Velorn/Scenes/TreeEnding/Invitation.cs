namespace Velorn.Scenes.TreeEnding;

/// <summary>
/// On the stones: they sing their tune to players who have come up and see them all, and again to those who do not know what
/// to do. Not while somebody plays.
/// </summary>
internal sealed class Invitation : Component
{
    /// <summary>How near to the middle stone the player must be.</summary>
    public const float Near = 4.5f;

    /// <summary>The seconds without a touch before each song.</summary>
    private const float First = 0.8f, Again = 15;

    /// <summary>Where a stone must be in view, from its foot.</summary>
    private static readonly Vector3 face = new(0, 1.25f, 0);

    public SequenceSwitchController song = null!;
    public AudioSource voice = null!;

    private float untilSong = First;
    private bool isTold;

    /// <summary>Called when a stone is touched. Only that one is to be heard and seen then.</summary>
    public void Listen(SceneObject touched)
    {
        untilSong = Again;
        TellTask();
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
        // After a while also to somebody who never sees them together.
        if (untilSong > 0 || untilSong > -Again && !SeesAll(player.view.Camera))
            return;
        untilSong = Again;
        TellTask();
        voice.Play();
        Get<ClipPlayer>()?.Play(Tune.Hum);
    }

    /// <summary>He has found what stands here.</summary>
    private void TellTask()
    {
        if (!isTold)
            InGameUIManager.Instance.MarkPlaceTask(isDone: true);
        isTold = true;
    }

    private bool SeesAll(Camera camera)
    {
        var up = MathF.Tan(camera.FieldOfView / 2 * Angles.ToRadians);
        foreach (var lamp in song.m_LEDIndicators)
        {
            var seen = camera.Object.ToLocal(lamp.Parent!.ToWorld(face));
            if (seen.Z <= 0 || MathF.Abs(seen.X) > seen.Z * up * camera.Aspect || MathF.Abs(seen.Y) > seen.Z * up)
                return false;
        }
        return true;
    }
}

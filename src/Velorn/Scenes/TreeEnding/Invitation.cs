namespace Velorn.Scenes.TreeEnding;

/// <summary>
/// On the stones: they sing their tune to players who have come up and see them all, to those who ask the middle one for it, and again
/// to those who do not know what to do. Not while somebody plays.
/// </summary>
internal sealed class Invitation : Component
{
    /// <summary>How near to the middle stone the player must be.</summary>
    public const float Near = 4.5f;

    /// <summary>The seconds without a touch before each song.</summary>
    private const float First = 0.8f, Again = 15;

    /// <summary>Whoever asks for the song may look elsewhere: it waits until he has seen its first stone for a moment, but not for long.</summary>
    private const float Moment = 0.3f, Asked = 4;

    /// <summary>Where a stone must be in view, from its foot.</summary>
    private static readonly Vector3 face = new(0, 1.25f, 0);

    public SequenceSwitchController song = null!;

    private float untilSong = First;

    /// <summary>After so many more seconds they sing also to somebody who does not see them together.</summary>
    private float patience = Again;
    private float seenFor;
    private bool isTold;

    private bool IsAsked => patience < Again;

    /// <summary>Called when a stone is touched. Only that one is to be heard and seen then.</summary>
    public void Listen(SceneObject touched)
    {
        var (isAsking, wasAsked) = (touched == song.Object, IsAsked);
        (untilSong, patience) = isAsking ? (0, Asked) : (Again, Again);
        TellTask();
        if (isAsking)
            touched.FindChild("Glow")?.SetActive(true);
        if (Get<ClipPlayer>() is not { } shows || !wasAsked && !shows.IsPlayingClip(Tune.Hum))
            return;
        shows.Stop();
        foreach (var stone in Object.Children)
        {
            stone.FindChild(Tune.Song)?.SetActive(false);
            if (stone != touched)
                stone.FindChild("Glow")?.SetActive(false);
        }
    }

    protected override void OnFrame()
    {
        if (song.IsCompleted || Controls.Instance is not { } player || !IsAsked && Vector3.Distance(player.Object.Position, song.Object.Position) > Near)
            return;
        untilSong -= Time.Delta;
        seenFor = Sees(player.view.Camera, IsAsked ? 1 : song.m_LEDIndicators.Length) ? seenFor + Time.Delta : 0;
        if (untilSong > 0 || untilSong > -patience && seenFor < Moment)
            return;
        (untilSong, patience) = (Again, Again);
        TellTask();
        Get<ClipPlayer>()?.Play(Tune.Hum);
    }

    /// <summary>He has found what stands here.</summary>
    private void TellTask()
    {
        if (!isTold)
            PlaceTask.Instance.Mark(isDone: true);
        isTold = true;
    }

    /// <param name="count">So many stones, in the order of the tune.</param>
    private bool Sees(Camera camera, int count)
    {
        var up = MathF.Tan(camera.FieldOfView / 2 * Angles.ToRadians);
        foreach (var lamp in song.m_LEDIndicators.Take(count))
        {
            var seen = camera.Object.ToLocal(lamp.Parent!.ToWorld(face));
            if (seen.Z <= 0 || MathF.Abs(seen.X) > seen.Z * up * camera.Aspect || MathF.Abs(seen.Y) > seen.Z * up)
                return false;
        }
        return true;
    }
}

namespace Velorn.Game.Devices;

/// <summary>
/// The motor of something that carries people, on its own object, which is active while it moves. It gets higher with the speed,
/// works harder on the way up, and steps back on a long ride: whoever stands on it knows by then that it moves.
/// </summary>
public sealed class RideSound : Component
{
    /// <summary>Metres a second at which it sounds as recorded.</summary>
    private const float UsualSpeed = 2.5f;

    private const float LowestPitch = 0.82f, HighestPitch = 1.12f, Climbing = 0.03f;

    /// <summary>How fast the pitch follows, in parts of its height a second.</summary>
    private const float Inertia = 0.22f;

    /// <summary>Seconds at full volume, those until it has stepped back, and what remains then.</summary>
    private const float Present = 3, Leaving = 7, Rest = 0.36f;

    public AudioSource sound = null!;

    private float volume;
    private float since;
    private Vector3 last;

    protected override void OnCreate() => volume = sound.Volume;

    protected override void OnEnable()
    {
        (since, last, sound.Pitch, sound.Volume) = (0, Object.Position, LowestPitch, volume);
        // No two rides begin alike.
        sound.PlaybackTime = Random.Shared.NextSingle() * (sound.Clip?.Length ?? 0);
    }

    protected override void OnFrame()
    {
        if (Time.Delta <= 0)
            return;
        since += Time.Delta;
        var velocity = (Object.Position - last) / Time.Delta;
        last = Object.Position;
        var wanted = LowestPitch + (1 - LowestPitch) * velocity.Length() / UsualSpeed + Climbing * Math.Clamp(velocity.Y, -1, 1);
        sound.Pitch = Smoothing.MoveTowards(sound.Pitch, Math.Clamp(wanted, LowestPitch, HighestPitch), Inertia * Time.Delta);
        sound.Volume = volume * float.Lerp(1, Rest, Smoothing.SmoothStep(Present, Present + Leaving, since));
    }
}

namespace Velorn.Game.Devices;

/// <summary>A mirror for beams of light. It turns by 90 degrees, and back the next time.</summary>
public sealed class LightMirrorController : Device
{
    private const float Seconds = 1;

    /// <summary>The angle it turns to. Needed when it is used again while turning.</summary>
    private float? goal;

    public bool turnedOnce;
    public AudioSource? m_audioSource;
    public AudioClip[] rotateSounds = [];

    public override void Activate()
    {
        goal = (goal ?? Object.LocalAngles.Y) + (turnedOnce ? -90 : 90);
        turnedOnce = !turnedOnce;
        Object.TweenRotation(Angles.FromEuler(0, goal.Value, 0), Seconds).Eased(Ease.InOut).InGameTime();
        m_audioSource?.Play(GetRandomRotateSound());
    }

    public AudioClip? GetRandomRotateSound() => rotateSounds.Length == 0 ? null : Random.Shared.GetItems(rotateSounds, 1)[0];
}

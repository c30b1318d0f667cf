namespace Velorn.Game.Devices;

/// <summary>A mirror for beams of light. It turns by 90 degrees, and back the next time.</summary>
public sealed class LightMirrorController : Device
{
    private const float Seconds = 1;

    /// <summary>The angle it turns to. Needed when it is used again while turning.</summary>
    private float? goal;

    /// <summary>Degrees about the vertical axis: those that it turns to, or else those that it has.</summary>
    public float Heading => goal ?? Object.LocalAngles.Y;

    public bool turnedOnce;
    public AudioSource? m_audioSource;
    public AudioClip[] rotateSounds = [];

    public override void Activate()
    {
        goal = Heading + (turnedOnce ? -90 : 90);
        turnedOnce = !turnedOnce;
        Object.TweenRotation(Angles.FromEuler(0, goal.Value, 0), Seconds).Eased(Ease.InOut).InGameTime();
        m_audioSource?.Play(GetRandomRotateSound());
    }

    /// <summary>
    /// Where the light meets the glass, which stands in the middle of the mirror's box, across its thinnest side. Light that comes from
    /// the side or misses the glass is not reflected.
    /// </summary>
    internal bool Meets(Vector3 from, Vector3 way, out Vector3 point, out Vector3 normal)
    {
        const float Grazing = 0.02f;
        var half = (Get<BoxCollider>()?.Size ?? Vector3.One) * Object.WorldScale / 2;
        normal = half.X < half.Z ? Object.Right : Object.Forward;
        var slope = Vector3.Dot(way, normal);
        point = from;
        if (MathF.Abs(slope) < Grazing)
            return false;
        point += way * (Vector3.Dot(Object.Position - from, normal) / slope);
        var off = Vector3.Transform(point - Object.Position, Quaternion.Conjugate(Object.Rotation));
        return MathF.Abs(off.Y) <= half.Y && MathF.Abs(half.X < half.Z ? off.Z : off.X) <= MathF.Max(half.X, half.Z);
    }

    public AudioClip? GetRandomRotateSound() => rotateSounds.Length == 0 ? null : Random.Shared.GetItems(rotateSounds, 1)[0];
}

namespace Velorn.Game.Narrative;

/// <summary>
/// A volume of water: it splashes where something falls in, and with every step through it. What is thrown up falls ahead of the
/// player, where he sees it without looking at his feet, and leaves rings there.
/// </summary>
public sealed class Splashes : Component
{
    private const int FallingIn = 70, Wading = 26;

    /// <summary>Rings after a fall into it, and the seconds between them.</summary>
    private const int Rings = 3;
    private const float NextRing = 0.28f;

    private const float Before = 0.7f;

    /// <summary>How fast the drops fly, in metres a second: those of a step must be faster than he is, or he would never see them.</summary>
    private static readonly Vector2 upwards = new(1.4f, 4.4f), ahead = new(4.5f, 8);

    /// <summary>Metres between two splashes while walking.</summary>
    private const float Stride = 0.9f;

    /// <summary>How far ahead the drops of a step come down, how far aside at most, and after how many seconds.</summary>
    private const float Nearest = 3.6f, Furthest = 6.4f, Aside = 1.6f, Flight = 0.15f;

    public ParticleSystem drops = null!;
    public AudioSource source = null!;
    public AudioClip[] sounds = [];

    private Vector3 lastStep;

    protected override void OnTriggerEnter(Collider other)
    {
        if (!IsPlayer(other) && other.Body is null or { IsKinematic: true })
            return;
        lastStep = other.Object.Position;
        Splash(other, FallingIn, Vector3.UnitY, upwards);
        for (var i = 0; i < Rings; i++)
            AddRing(other.Object.Position, i * NextRing);
        source.Play(Controls.PickRandom(sounds));
    }

    protected override void OnTriggerStay(Collider other)
    {
        // Whoever sinks straight down takes no step.
        var way = (other.Object.Position - lastStep) with { Y = 0 };
        if (!IsPlayer(other) || way.LengthSquared() < Stride * Stride)
            return;
        lastStep = other.Object.Position;
        way = Vector3.Normalize(way);
        Splash(other, Wading, way + new Vector3(0, 0.62f, 0), ahead);
        AddRing(lastStep, 0);
        var aside = new Vector3(way.Z, 0, -way.X) * Aside * (2 * Random.Shared.NextSingle() - 1);
        AddRing(lastStep + way * float.Lerp(Nearest, Furthest, Random.Shared.NextSingle()) + aside, Flight);
    }

    private static bool IsPlayer(Collider visitor) => visitor.Object.Tag == "Player";

    private void AddRing(Vector3 place, float delay) => World.Stage.Ripples.Add(place with { Y = drops.Object.Position.Y }, Time.Now + delay);

    /// <summary>At the water's surface; for the player, slightly in front of his feet.</summary>
    private void Splash(Collider visitor, int number, Vector3 way, Vector2 speed)
    {
        var place = visitor.Object.Position + (IsPlayer(visitor) ? visitor.Object.Forward * Before : Vector3.Zero);
        drops.Object.Position = source.Object.Position = place with { Y = drops.Object.Position.Y };
        (drops.Object.Rotation, drops.Speed) = (Angles.Look(way), speed);
        drops.Emit(number);
    }
}

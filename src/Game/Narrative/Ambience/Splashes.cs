namespace Velorn.Game.Narrative;

/// <summary>A volume of water: it splashes where something falls in, and with every step through it.</summary>
public sealed class Splashes : Component
{
    private const int FallingIn = 60, Wading = 16;

    private const float Before = 0.9f;

    /// <summary>Metres between two splashes while walking.</summary>
    private const float Stride = 0.75f;

    public ParticleSystem drops = null!;
    public AudioSource source = null!;
    public AudioClip[] sounds = [];

    private Vector3 lastStep;

    protected override void OnTriggerEnter(Collider other)
    {
        if (!IsPlayer(other) && other.Body is null or { IsKinematic: true })
            return;
        lastStep = other.Object.Position;
        Splash(other, FallingIn);
        source.Play(Controls.PickRandom(sounds));
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (!IsPlayer(other) || Vector3.DistanceSquared(lastStep, other.Object.Position) < Stride * Stride)
            return;
        lastStep = other.Object.Position;
        Splash(other, Wading);
    }

    private static bool IsPlayer(Collider visitor) => visitor.Object.Tag == "Player";

    /// <summary>At the water's surface; for the player, slightly in front of his feet, where he sees it.</summary>
    private void Splash(Collider visitor, int number)
    {
        var place = visitor.Object.Position + (IsPlayer(visitor) ? visitor.Object.Forward * Before : Vector3.Zero);
        drops.Object.Position = source.Object.Position = place with { Y = drops.Object.Position.Y };
        drops.Emit(number);
    }
}

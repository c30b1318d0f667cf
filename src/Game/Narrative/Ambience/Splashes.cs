namespace Velorn.Game.Narrative;

/// <summary>The volume of some water: drops fly where somebody or something falls in, and at every step through it.</summary>
public sealed class Splashes : Component
{
    private const int FallingIn = 34, Wading = 7;

    /// <summary>Metres between two steps.</summary>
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
        Splash(lastStep, FallingIn);
        source.Play(Controls.PickRandom(sounds));
    }

    protected override void OnTriggerStay(Collider other)
    {
        if (!IsPlayer(other) || Vector3.DistanceSquared(lastStep, other.Object.Position) < Stride * Stride)
            return;
        lastStep = other.Object.Position;
        Splash(lastStep, Wading);
    }

    private static bool IsPlayer(Collider visitor) => visitor.Object.Tag == "Player";

    /// <summary>At the surface, which is where these objects lie.</summary>
    private void Splash(Vector3 place, int number)
    {
        drops.Object.Position = source.Object.Position = place with { Y = drops.Object.Position.Y };
        drops.Emit(number);
    }
}

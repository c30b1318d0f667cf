namespace Velorn.Game.Gadgets;

/// <summary>Throws its child objects outwards and lets them disappear after a while.</summary>
public sealed class Blast : Component
{
    /// <summary>Speed limits in metres a second.</summary>
    public float fastest = 9, slowest = 3;

    /// <summary>Seconds until they disappear.</summary>
    public float piecesLast = 4.4f;

    private RigidBody[] pieces = [];

    protected override void OnEnable()
    {
        pieces = [.. Object.GetAllInChildren<RigidBody>()];
        foreach (var piece in pieces)
        {
            var way = piece.Object.Position - Object.Position + new Vector3(Any(), 1 + Any(), Any()) * 0.5f;
            piece.Velocity = Vector3.Normalize(way) * float.Lerp(slowest, fastest, Random.Shared.NextSingle());
            piece.AngularVelocity = new Vector3(Any(), Any(), Any()) * 12;
        }
        CallLater(nameof(Vanish), piecesLast);
    }

    public void Vanish()
    {
        foreach (var piece in pieces)
            Rubble.Vanish(piece.Object, piece, static () => { });
    }

    private static float Any() => Random.Shared.NextSingle() * 2 - 1;
}

namespace Velorn.Game.Player;

/// <summary>
/// How fast a hand moves, measured over a sixtieth of a second at least: in a shorter frame, a pixel by which it trembles would
/// look like a quick movement.
/// </summary>
internal struct HandSpeed
{
    public const float Sixtieth = 1f / 60;

    private Vector2 way;
    private float time;

    /// <summary>What it covers in a second.</summary>
    public float Now { get; private set; }

    public void Add(Vector2 motion, float seconds)
    {
        way += motion;
        time += seconds;
        // Frames are never equally long.
        if (time < 0.97f * Sixtieth)
            return;
        Now = way.Length() / time;
        (way, time) = (Vector2.Zero, 0);
    }
}

namespace Velorn.Game.Gadgets;

/// <summary>A hand of the clock in the garden. It ticks beside whoever it is about to reach, faster the nearer it comes.</summary>
public sealed class ClockHand : Component
{
    /// <summary>Seconds before it reaches him.</summary>
    private const float Notice = 3;

    private const float SlowTick = 0.55f, FastTick = 0.11f;

    /// <summary>Degrees a second, about its middle.</summary>
    public float speed = 12;
    public AudioSource? voice;
    public AudioClip? tick;

    private float untilTick;

    protected override void OnFrame()
    {
        untilTick -= Time.Delta;
        if (untilTick > 0 || voice == null || Controls.Instance is not { } player || !player.health.IsAlive)
            return;
        var hand = Object.Forward;
        var way = player.Object.Position - Object.Position;
        var ahead = (MathF.Atan2(way.X, way.Z) - MathF.Atan2(hand.X, hand.Z)) * Angles.ToDegrees;
        var seconds = (ahead % 360 + 360) % 360 / speed;
        if (seconds > Notice)
            return;
        untilTick = float.Lerp(FastTick, SlowTick, seconds / Notice);
        // It is heard from where it comes.
        voice.Object.Position = Object.Position + hand * new Vector2(way.X, way.Z).Length();
        voice.Pitch = float.Lerp(1.5f, 1, seconds / Notice);
        voice.PlayOnce(tick);
    }
}

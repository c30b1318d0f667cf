namespace Velorn.Game.Gadgets;

/// <summary>
/// A hidden pumpkin is found by whoever looks at it from near by, not by whoever brushes past. It answers at once: it lights up
/// and laughs, and what it brings is told.
/// </summary>
public sealed class FaceInTheDark : Component
{
    private const float Near = 3.2f, Moment = 0.3f, Bright = 8;

    /// <summary>The cosine of how exactly he must look at it.</summary>
    private const float Aim = 0.96f;

    public Light? candle;
    public AudioSource? voice;

    private float seconds;

    protected override void OnFrame()
    {
        seconds = IsLookedAt() ? seconds + Time.Delta : 0;
        if (seconds < Moment)
            return;
        candle?.Intensity *= Bright;
        voice?.Play();
        // It stays where it is, for its finder is still looking at it.
        Finds.TakePumpkin();
        Enabled = false;
    }

    private bool IsLookedAt()
    {
        if (Controls.Instance is not { } player || !player.health.Lives)
            return false;
        var eye = player.view.Camera.Object;
        var way = Object.Position - eye.Position;
        var distance = way.Length();
        return distance < Near && Vector3.Dot(way / distance, eye.Forward) > Aim
            && !World.Physics.LineCast(eye.Position, Object.Position, GameLayers.Ground, hitTriggers: false);
    }
}

namespace Velorn.Game.Gadgets;

/// <summary>
/// A hidden pumpkin is found by whoever looks into its face from near by, not by whoever brushes past. It lights up, and what it
/// brings is told on the ride that follows, when there is nothing else to be read.
/// </summary>
public sealed class FaceInTheDark : Component
{
    private const float Near = 3.2f, Moment = 0.3f, Bright = 5;

    /// <summary>Cosines: how exactly he must look at it, and how far it may look past him.</summary>
    private const float Aim = 0.96f, Turned = 0.2f;

    public MovingPlatformController ride = null!;
    public Light? candle;

    private float seconds;
    private bool isSeen;

    protected override void OnFrame()
    {
        if (!isSeen)
        {
            seconds = IsLookedInto() ? seconds + Time.Delta : 0;
            isSeen = seconds >= Moment;
            if (isSeen && candle != null)
                candle.Intensity *= Bright;
        }
        else if (ride.activated)
        {
            // It stays where it is, for the rider may still be looking at it.
            Finds.TakePumpkin();
            Enabled = false;
        }
    }

    private bool IsLookedInto()
    {
        if (Controls.Instance is not { } player || !player.health.Lives)
            return false;
        var eye = player.view.Camera.Object;
        var way = Object.Position - eye.Position;
        var distance = way.Length();
        way /= distance;
        return distance < Near && Vector3.Dot(way, eye.Forward) > Aim && Vector3.Dot(way, Object.Forward) < -Turned
            && !World.Physics.LineCast(eye.Position, Object.Position, GameLayers.Ground, hitTriggers: false);
    }
}

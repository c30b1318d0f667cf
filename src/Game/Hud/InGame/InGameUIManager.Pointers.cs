namespace Velorn.Game.Hud;

/// <summary>Arrows around the crosshair that point to what is outside the view: up is ahead, down is behind.</summary>
public sealed partial class InGameUIManager
{
    private const float PointerRing = 300;

    /// <summary>Half the angle that the player sees, in degrees.</summary>
    private const float SeenHalf = 48;

    public SceneObject pointersDisplay = null!;
    public Sprite[] pointers = [];

    /// <param name="Place">In the world.</param>
    /// <param name="Size">1 is the usual one.</param>
    public readonly record struct Pointer(Vector3 Place, Colour Colour, float Size);

    private long pointedIn = -1;

    /// <summary>Call it in each frame: the arrows go with whoever pointed. Places in view get no arrow.</summary>
    public void PointTo(params ReadOnlySpan<Pointer> places)
    {
        pointedIn = Time.Frame;
        var used = 0;
        if (!Session.IsLeaving && Controls.Instance is { control.IsInCinematic: false } player && player.health.IsAlive)
        {
            foreach (var (place, colour, size) in places)
            {
                var way = player.Object.DirectionToLocal(place - player.Object.Position);
                var bearing = MathF.Atan2(way.X, way.Z);
                if (MathF.Abs(bearing) * Angles.ToDegrees < SeenHalf || used == pointers.Length)
                    continue;
                var arrow = pointers[used++];
                var (sin, cos) = MathF.SinCos(bearing);
                (arrow.Colour, arrow.Object.LocalScale) = (colour, new Vector3(size));
                (arrow.Object.LocalPosition, arrow.Object.LocalAngles) = (new Vector3(sin, cos, 0) * PointerRing, new Vector3(0, 0, -bearing * Angles.ToDegrees));
                arrow.Object.SetActive(true);
            }
        }
        pointersDisplay.SetActive(used > 0);
        foreach (var arrow in pointers.AsSpan(used))
            arrow.Object.SetActive(false);
    }

    /// <summary>Nobody has pointed to anything in this frame.</summary>
    private void RemoveOldPointers()
    {
        if (pointersDisplay.Active && pointedIn != Time.Frame)
            pointersDisplay.SetActive(false);
    }
}

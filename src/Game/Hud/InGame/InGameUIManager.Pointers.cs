namespace Velorn.Game.Hud;

/// <summary>Arrows around the crosshair that point to what is outside the view: up is ahead, down is behind.</summary>
public sealed partial class InGameUIManager
{
    private const float PointerRing = 300;

    /// <summary>The taser's small screen hides the ring between these angles from straight up, in degrees. There, arrows stand further in.</summary>
    private const float ScreenFrom = 104, ScreenTo = 145, BesideScreen = 180;

    /// <summary>Half the angle that the player sees, in degrees.</summary>
    private const float SeenHalf = 48;

    public SceneObject pointersDisplay = null!;
    public PointerMark[] pointers = [];

    /// <param name="Place">In the world.</param>
    /// <param name="Size">1 is the usual one.</param>
    /// <param name="IsHidden">Something stands before it: it has an arrow even when it is ahead.</param>
    /// <param name="Outward">How much further out than others it stands, so that it covers none that points the same way.</param>
    /// <param name="Sign">The drawing that says what is there.</param>
    public readonly record struct Pointer(Vector3 Place, Colour Colour, float Size, bool IsHidden = false, float Outward = 0, string Sign = "");

    private readonly List<Pointer> pointedTo = [];
    private long pointedIn = -1;

    /// <summary>Call it in each frame: the arrows go with whoever pointed. Places in view get no arrow.</summary>
    public void PointTo(params ReadOnlySpan<Pointer> places)
    {
        pointedIn = Time.Frame;
        pointedTo.Clear();
        pointedTo.AddRange(places);
    }

    /// <summary>After the player has turned, or they would point to where it was before. Without a call in this frame they are gone.</summary>
    private void PlacePointers()
    {
        if (pointedIn != Time.Frame)
            pointedTo.Clear();
        var used = 0;
        if (!Session.IsLeaving && Controls.Instance is { control.IsInCinematic: false } player && player.health.IsAlive)
        {
            foreach (var pointer in pointedTo)
            {
                var way = player.Object.DirectionToLocal(pointer.Place - player.Object.Position);
                var bearing = MathF.Atan2(way.X, way.Z);
                if (!pointer.IsHidden && MathF.Abs(bearing) * Angles.ToDegrees < SeenHalf || used == pointers.Length)
                    continue;
                var isAtScreen = GunController.Instance is { showScreen: true } && bearing * Angles.ToDegrees is > ScreenFrom and < ScreenTo;
                pointers[used++].Show(pointer, bearing, isAtScreen ? BesideScreen - pointer.Outward : PointerRing + pointer.Outward);
            }
        }
        pointersDisplay.SetActive(used > 0);
        foreach (var arrow in pointers.AsSpan(used))
            arrow.Object.SetActive(false);
    }
}

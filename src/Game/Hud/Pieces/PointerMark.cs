namespace Velorn.Game.Hud;

/// <summary>
/// A disc that points to something outside the view: by an arrow on it, or, where a sign says what is there, by one at its edge.
/// </summary>
public sealed class PointerMark : Component
{
    public Sprite disc = null!;
    public Sprite sign = null!;
    public Sprite arrowOnDisc = null!;
    public Sprite arrowAtEdge = null!;

    /// <param name="bearing">To the right of straight ahead.</param>
    /// <param name="away">From the crosshair.</param>
    public void Show(InGameUIManager.Pointer pointer, float bearing, float away)
    {
        var (sin, cos) = MathF.SinCos(bearing);
        (Object.LocalPosition, Object.LocalAngles) = (new Vector3(sin, cos, 0) * away, new Vector3(0, 0, -bearing * Angles.ToDegrees));
        Object.LocalScale = new Vector3(pointer.Size);
        disc.Colour = arrowAtEdge.Colour = pointer.Colour;
        sign.Name = pointer.Sign;
        // Upright wherever the disc is.
        sign.Object.LocalAngles = -Object.LocalAngles;
        arrowOnDisc.Object.SetActive(pointer.Sign == "");
        arrowAtEdge.Object.SetActive(pointer.Sign != "");
        Object.SetActive(true);
    }
}

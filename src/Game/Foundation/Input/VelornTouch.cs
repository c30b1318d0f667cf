namespace Velorn.Game.Foundation;

/// <summary>Draws a mark above each finger on the touch screen.</summary>
public sealed class VelornTouch : Component
{
    private const float Size = 40;
    private const float Height = 120;

    public Texture? toDraw;

    [NotCopied] public Touch[] touches = [];

    protected override void OnFrame() => touches = [.. World.Input.Touches];

    protected override void OnDraw(ImmediateDrawing drawing)
    {
        if (toDraw == null)
            return;
        foreach (var touch in touches)
        {
            // Touches have their origin at the bottom, drawings at the top.
            var top = drawing.Height - (touch.Position.Y + Height);
            drawing.Texture(new Rect(touch.Position.X - Size / 2, top, Size, Size), toDraw);
        }
    }
}

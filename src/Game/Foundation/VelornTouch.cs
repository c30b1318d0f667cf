namespace Velorn.Game.Foundation;

/// <summary>Shows where the fingers are: a mark above each one.</summary>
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
            // Fingers count from the bottom of the screen, drawings from its top.
            var top = drawing.Height - (touch.Position.Y + Height);
            drawing.Texture(new Rect(touch.Position.X - Size / 2, top, Size, Size), toDraw);
        }
    }
}

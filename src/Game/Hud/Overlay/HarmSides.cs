namespace Velorn.Game.Hud;

/// <summary>The side of the screen behind which something has just hurt the player. Both sides glow for what is behind him.</summary>
internal sealed class HarmSides
{
    private const float FadeSpeed = 0.9f;

    /// <summary>Left, right, top, bottom.</summary>
    private static readonly Texture[] pictures =
    [
        OverlayPictures.OneSide(Theme.Vermilion, -Vector2.UnitX), OverlayPictures.OneSide(Theme.Vermilion, Vector2.UnitX),
        OverlayPictures.OneSide(Theme.Vermilion, -Vector2.UnitY), OverlayPictures.OneSide(Theme.Vermilion, Vector2.UnitY),
    ];

    private readonly float[] shares = new float[pictures.Length];
    private Vector3 place;
    private float alpha;

    /// <summary>How much of the harm comes from the left, right, top and bottom.</summary>
    public IReadOnlyList<float> Shares => shares;

    /// <summary>How strongly any side glows now, 0 to 1.</summary>
    public float Strength => Math.Clamp(alpha, 0, 1) * shares.Max();

    public void Show(Vector3 from) => (place, alpha) = (from, 1);

    public void Step(float seconds)
    {
        if (alpha <= 0)
            return;
        alpha -= FadeSpeed * seconds;
        // The view of somebody who has died falls over: there it stays as it was.
        if (Controls.Instance is { health.Lives: true } player)
            Look(player.view.Head);
    }

    public void Look(SceneObject eye)
    {
        var way = place - eye.Position;
        if (way.Length() < 0.05f)
            return;
        way = Vector3.Normalize(way);
        var behind = MathF.Max(0, -Vector3.Dot(way, eye.Forward));
        var (right, up) = (Vector3.Dot(way, eye.Right), Vector3.Dot(way, eye.Up));
        (shares[0], shares[1], shares[2], shares[3]) = (MathF.Max(behind, -right), MathF.Max(behind, right), MathF.Max(0, up), MathF.Max(0, -up));
    }

    public void Draw(ImmediateDrawing draw)
    {
        if (alpha <= 0)
            return;
        for (var i = 0; i < pictures.Length; i++)
        {
            draw.Tint = Colour.White.WithAlpha(MathF.Min(1, alpha) * shares[i]);
            draw.Texture(new Rect(0, 0, draw.Width, draw.Height), pictures[i]);
        }
        draw.Tint = Colour.White;
    }
}

namespace Velorn.Game.Hud;

/// <summary>Text on a soft dark background that fits its size.</summary>
public sealed class SoftText : Component
{
    /// <summary>How much wider the background is than the text, and how soft its edge.</summary>
    private const float Margin = 40;
    internal const float Softness = 32;

    /// <summary>The width of its soft edge. It lies within the sprite: what is drawn beyond would stay on the screen.</summary>
    internal const float Edge = Softness * 1.5f;

    public Label label = null!;

    /// <summary>The dark background.</summary>
    public Sprite ground = null!;

    public string Text
    {
        get => label.Text;
        set
        {
            label.Text = value;
            FitGround();
        }
    }

    public float FontSize
    {
        set
        {
            label.FontSize = value;
            FitGround();
        }
    }

    /// <summary>In a white place: dark letters, and a pale background for where something dark lies in the white.</summary>
    public bool IsOnWhite
    {
        get => IsPale(ground);
        set => WriteOn(label, ground, value);
    }

    /// <summary>The sign of an open task. Amber can hardly be seen on white.</summary>
    internal static Colour OpenSign(bool isWhite) => isWhite ? Theme.Ink : Theme.Amber;

    internal static void WriteOn(Label words, Sprite ground, bool isWhite)
    {
        (words.Colour, words.Shadow) = isWhite ? (Theme.Ink, 0) : (Theme.Bone, HudTemplate.Haze);
        ground.Colour = (isWhite ? Colour.White : Theme.Ink).WithAlpha(ground.Colour.A);
    }

    internal static bool IsPale(Sprite ground) => ground.Colour.R > 0.5f;

    /// <summary>The size of a background for a text of that size.</summary>
    internal static Vector2 GroundFor(Vector2 text) => text + new Vector2(Margin + 2 * Edge, 2 * Edge);

    private void FitGround()
    {
        ground.Size = GroundFor(label.TextSize);
        var aside = ((int)label.Alignment - 1) * (label.Width - label.TextSize.X) / 2;
        ground.Object.LocalPosition = label.Object.LocalPosition + new Vector3(aside, 0, 0);
    }
}

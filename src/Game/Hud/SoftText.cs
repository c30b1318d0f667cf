namespace Velorn.Game.Hud;

/// <summary>Text at the lower edge on a soft dark background that fits its size.</summary>
public sealed class SoftText : Component
{
    /// <summary>How much larger the background is than the text.</summary>
    internal const float Margin = 40;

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

    private void FitGround() => ground.Size = label.TextSize + new Vector2(2 * Margin, Margin);
}

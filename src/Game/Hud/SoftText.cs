namespace Velorn.Game.Hud;

/// <summary>Words at the lower edge of the picture, on a soft dark ground that is as large as they are.</summary>
public sealed class SoftText : Component
{
    /// <summary>How far the ground reaches out around the words.</summary>
    internal const float Margin = 40;

    public Label label = null!;

    /// <summary>Holds off whatever is bright behind the words.</summary>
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

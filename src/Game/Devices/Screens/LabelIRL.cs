/*
 * Remembers a colour choice and paints the label with the matching one of three adjustable
 * colours; the setters without a parameter all go through SetColor.
 */
namespace Velorn.Game.Devices;

/// <summary>A text in the world, in one of the screens' colours.</summary>
public sealed class LabelIRL : Component
{
    public Label? label;
    public ScreenController.ColorType currentColor = ScreenController.ColorType.RED;
    public Colour greenColor = Theme.Green;
    public Colour redColor = Theme.Vermilion;
    public Colour cyanColor = Theme.Cyan;

    public void SetColor(ScreenController.ColorType _newColor)
    {
        currentColor = _newColor;
        // The choice is stored above even if there is no label. Whatever is neither RED nor GREEN
        // gets the cyan colour.
        if (label.Exists())
            label.Colour = _newColor switch
            {
                ScreenController.ColorType.RED => redColor,
                ScreenController.ColorType.GREEN => greenColor,
                _ => cyanColor,
            };
    }

    public void SetCyanColor() => SetColor(ScreenController.ColorType.CYAN);

    public void SetRedColor() => SetColor(ScreenController.ColorType.RED);

    public void SetGreenColor() => SetColor(ScreenController.ColorType.GREEN);
}

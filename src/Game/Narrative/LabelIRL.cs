namespace Velorn.Game.Narrative;

/// <summary>Text that stands in the world, in one of a screen's colours.</summary>
public sealed class LabelIRL : Component
{
    public ScreenController.ColorType currentColor = ScreenController.ColorType.RED;
}

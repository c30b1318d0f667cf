namespace Velorn.Game.Gadgets;

/// <summary>Stops the slider with a touch anywhere on the page.</summary>
public sealed class TouchSurface : Component
{
    public RestartGeneratorController stage = null!;

    public void OnPress(bool isPressed)
    {
        if (isPressed)
            stage.SliderPressed();
    }
}

namespace Velorn.Game.Gadgets;

/// <summary>Lets a finger or the mouse stop a slider wherever it is put down: what counts is the moment.</summary>
public sealed class TouchSurface : Component
{
    public RestartGeneratorController stage = null!;

    public void OnPress(bool isPressed)
    {
        if (isPressed)
            stage.SliderPressed();
    }
}

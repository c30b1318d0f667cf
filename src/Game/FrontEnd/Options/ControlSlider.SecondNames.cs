namespace Velorn.Game.FrontEnd;

/// <summary>No page has it yet: on a slider, which then takes the keys as soon as it appears.</summary>
public sealed class ControlSlider : Component
{
    public bool startsSelected;

    protected override void OnEnable()
    {
        if (startsSelected && DeviceInUse.IsKeyboardOrController)
            MenuController.SelectObject(Object);
    }
}

namespace Velorn.Game.FrontEnd;

/// <summary>On a slider that stands over the game: as long as it is there, arrow keys and gamepad move it and nothing else.</summary>
public sealed class ControlSlider : Component
{
    /// <summary>From the moment it appears, also in a pause.</summary>
    public bool startsSelected;

    protected override void OnEnable()
    {
        if (startsSelected && DeviceInUse.IsKeyboardOrController)
            Highlight.Select(Object);
    }

    protected override void OnFrame()
    {
        if (DeviceInUse.IsKeyboardOrController && PlayerControl.Instance is { IsPaused: false } && World.Interface.Selected != Object)
            Highlight.Select(Object);
    }
}

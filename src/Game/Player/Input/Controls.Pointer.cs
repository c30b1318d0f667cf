namespace Velorn.Game.Player;

/// <summary>The mouse pointer is captured while the player has control, and free otherwise.</summary>
public sealed partial class Controls
{
    private bool IsSteering => !control.IsPaused && !control.IsInMiniGame
        && FrontEnd is not { HasNoOpenPage: false };

    // A pause disables this component, which frees the pointer as well.
    protected override void OnDisable() => World.Input.CapturesPointer = false;

    private void CapturePointer() => World.Input.CapturesPointer = IsSteering;
}

namespace Velorn.Game.Player;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class CameraBumps
{
    public float GetMyTime() => myTime;
    public float GetCameraLerpTotalDuration() => cameraLerpTime;
}

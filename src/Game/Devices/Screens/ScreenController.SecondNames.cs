namespace Velorn.Game.Devices;

/// <summary>Second names, and what no level asks for yet: nothing in the program calls them.</summary>
public sealed partial class ScreenController
{
    /// <summary>Shows a camera's picture while the camera is online.</summary>
    public SceneObject? camRenderMesh;

    public void SetInvertedLabel() => PlayShowAnimation();
    public void SetNormalLabel() => PlayShowAnimation();
    public void NowInLockdown() => PlayShowAnimation();
    public void OutOfLockdown() => PlayShowAnimation();
    public void ToggleRedOrGreenBG() => SetColour(currentColor == ColorType.RED ? ColorType.GREEN : ColorType.RED);

    public void OnCameraOffline(bool destroyed)
    {
        SetRedBG();
        camRenderMesh?.SetActive(false);
    }

    public void OnCameraOnline()
    {
        SetCyanBG();
        camRenderMesh?.SetActive(true);
    }
}

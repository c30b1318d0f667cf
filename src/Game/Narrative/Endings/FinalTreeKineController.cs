namespace Velorn.Game.Narrative;

/// <summary>On the last cinematic: hands over to the film that ends the game.</summary>
public sealed class FinalTreeKineController : Component
{
    /// <summary>On an object that is off until then.</summary>
    public DeviceCameraController deviceCamController = null!;

    /// <summary>Called by the clip.</summary>
    public void SlowFadeOut()
    {
        EndGame();
        deviceCamController.Object.SetActive(true);
        if (Controls.Instance?.gameCamera.Get<AudioListener>() is { } ears)
            ears.Enabled = false;
        deviceCamController.StartRoutine(deviceCamController.TreeEndingRoutine());
    }

    public void EndGame() => Controls.Instance?.FinishedGameTreeEnding();
}

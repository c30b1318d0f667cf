namespace Velorn.Game.Gadgets;

/// <summary>On the last cinematic of the tree ending: starts the final film.</summary>
public sealed class FinalTreeKineController : Component
{
    /// <summary>Its object is inactive until then.</summary>
    public DeviceCameraController deviceCamController = null!;

    /// <summary>Called by the clip.</summary>
    public void SlowFadeOut()
    {
        EndGame();
        deviceCamController.Object.SetActive(true);
        if (PlayerView.Instance?.Head.Get<AudioListener>() is { } ears)
            ears.Enabled = false;
        deviceCamController.Begin();
        if (Get<KineScript>() is { skippable: true } && Cinematics.Instance is { } cinematics)
            cinematics.SkipFilm = deviceCamController.Skip;
    }

    /// <summary>Sent by the cinematic when it is skipped: with it goes the film.</summary>
    public void OnKineCancelled() => deviceCamController.Skip();

    public void EndGame() => LevelEnd.Instance?.FinishTree();
}

namespace Velorn.Game.Player;

/// <summary>Access to <see cref="PlayerHealth"/>.</summary>
public sealed partial class Controls
{
    public void OnHasNormalHealth(bool _hideHealthBar)
    {
        health.ShowBar(!_hideHealthBar);
        StopLoop(health.Heartbeat);
        CancelCalls(nameof(OnHasNormalHealth));
        health.KeepBar();
    }

    public void OnHasNormalHealth() => OnHasNormalHealth(true);

    /// <param name="from">Where the harm came from, as far as it has a place.</param>
    internal void Flash(string image, Vector3? from = null)
    {
        guiController?.SetHurtImage(image);
        guiController?.ShowHurtImage();
        if (from is { } place)
            guiController?.HarmSides.Show(place);
    }

    public AudioClip? GetRandomHurtSound() => PickRandom(clips.Hurt);

    public AudioClip? GetRandomLaserDmgAdditionalSound() => PickRandom(clips.Burn);
}

namespace Velorn.Game.Narrative;

/// <summary>The fall out of the vent: the player loses the taser and wakes up in the changed state.</summary>
public sealed class FallFromVentKineController : Component
{
    /// <summary>The vent while falling, and afterwards.</summary>
    public ClipPlayer? fallingVentAnim;
    public SceneObject? staticVent;

    /// <summary>Deactivated when he wakes up.</summary>
    public SceneObject[] deactivate = [];

    /// <summary>Called by the cinematic's clip, as <see cref="FadeOut"/>.</summary>
    public void PlayFallingVentAnim()
    {
        fallingVentAnim?.Play();
        Get<AudioSource>()?.Play();
        PlayTimes.Current.Stop();
    }

    public void FadeOut()
    {
        GUIController.Instance?.StartScreenFadeOut(50);
        SetSoulEffects();
    }

    public void SetSoulEffects()
    {
        if (Controls.Instance is not { } player)
            return;
        player.soulEffects.AddOverlay();
        player.gunController?.Lose();
        fallingVentAnim?.Object.Destroy();
        staticVent?.SetActive(true);
        player.StartRoutine(nameof(Controls.SoulEffectsStartAnimation));
        foreach (var gone in deactivate)
            gone.SetActive(false);
    }
}

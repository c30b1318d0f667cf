namespace Velorn.Game.Narrative;

/// <summary>The fall out of the vent. The taser stays behind, and whoever wakes below is changed.</summary>
public sealed class FallFromVentKineController : Component
{
    /// <summary>The vent as it breaks off, and as it lies there afterwards.</summary>
    public ClipPlayer? fallingVentAnim;
    public SceneObject? staticVent;

    /// <summary>What is gone when he wakes.</summary>
    public SceneObject[] deactivate = [];

    /// <summary>Called by the cinematic's clip, as <see cref="FadeOut"/>.</summary>
    public void PlayFallingVentAnim()
    {
        fallingVentAnim?.Play();
        CallLater(nameof(FallDialogs), 1);
        Get<AudioSource>()?.Play();
        Controls.Instance?.StopCountingSeconds();
    }

    public void FallDialogs() => Controls.Instance?.PlayDialog(["PlatformCrash1", "PlatformCrash2"], 0, true, true);

    public void FadeOut()
    {
        GUIController.Instance?.StartScreenFadeOut(50);
        SetSoulEffects();
    }

    public void SetSoulEffects()
    {
        if (Controls.Instance is not { } player)
            return;
        player.AddSoulOverlay();
        player.LooseTazer();
        fallingVentAnim?.Object.Destroy();
        staticVent?.SetActive(true);
        player.StartRoutine(nameof(Controls.SoulEffectsStartAnimation));
        foreach (var gone in deactivate)
            gone.SetActive(false);
    }
}

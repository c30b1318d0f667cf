namespace Velorn.Game.Hud;

/// <summary>
/// The interface over the game: one object for the whole run, made on first use. Each of its elements has a
/// file of its own.
/// </summary>
public sealed partial class InGameUIManager : Component
{
    private static InGameUIManager? instance;

    /// <summary>The scene is ready for play; queued dialogs wait for it.</summary>
    public static bool sceneIsLoaded;

    public static bool m_reduceVolumeDuringDialogs;

    /// <summary>Shown while developer mode is on.</summary>
    public SceneObject[] debugElements = [];

    public static InGameUIManager Instance =>
        KeptObject.FindOrCreate(ref instance, HudTemplate.Path, hud => hud.Init());

    public bool IntroTextDisplayed { get; private set; }

    protected override void OnFrame()
    {
        StepObjectiveMarkers();
        StepFade();
        StepDialogs();
    }

    protected override void OnLateFrame() => PlaceInteractionSign();

    /// <summary>Back to the first, hidden state of everything.</summary>
    public void Init()
    {
        HideAllTutorials();
        HideAllNotifications();
        RemoveSavingGameIcon();
        HideIntroText();
        HideRespawnHint();
        ShowMobileControls(false);
        HideContainmentWarning();
        healthBarDisplayed = false;
        ResetDialogs(forgetsPlayed: false);
        ResetObjectives();
    }

    public void PrepareForNextLevel() => PrepareForQuickLoad(true);

    /// <summary>Before a level is loaded anew or left: nothing of it may show or sound on.</summary>
    public void PrepareForQuickLoad(bool fromAsyncLoading)
    {
        if (Controls.Instance is { m_currentReduceMusicRoutine: not null } quiet)
            quiet.RestoreMusicVolume(100);
        if (Controls.Instance is { m_currentReduceSFXRoutine: not null } silent)
        {
            silent.AllowSFXToRestore();
            silent.RestoreSFXVolume();
        }
        CancelAllCalls();
        HideAllNotifications();
        HideAllTutorials();
        ResetObjectives();
        CancelShowStats();
        HideContainmentWarning();
        HideIntroText();
        HideRespawnHint();
        ShowHealthBar(false, true);
        ShowFuelBar(false, 0, 0);
        HideTaserClips();
        HideInteractionSign(false, true, false);
        HideTimers();
        HideHoverGauge(true);
        ShowSpeed(false);
        ResetDialogs(forgetsPlayed: true);
    }

    public void DeleteSoulEffectsObject() => Object.FindChild("Camera/Panel/SoulEffects")?.DestroyNow();

    public void UpdateSafeAreaElements() { }

    public void UpdateLBDisplayFromMenu() { }

    public void ShowIntroText()
    {
        HideAllNotifications();
        HideAllTutorials();
        ForceHideObjective(true);
        ShowHealthBar(false, true);
        IntroTextDisplayed = true;
    }

    public void HideIntroText() => IntroTextDisplayed = false;

    public void HideWinEvent() { }
}

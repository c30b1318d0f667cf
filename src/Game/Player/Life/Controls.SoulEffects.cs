namespace Velorn.Game.Player;

/// <summary>The changed state after the crash: slow, unable to jump, seeing snow.</summary>
public sealed partial class Controls
{
    private const string OverlayName = "SoulEffects";
    private const float SoulFOV = 90;

    public bool soulEffectsActive;
    public SceneObject? wakeUpAfterCrashAnim;

    /// <summary>The story's way into the state runs; the level's camera stays off until its end.</summary>
    internal bool soulEffectsInActivation;

    private static SceneObject? SoulEffectsOverlay => HudPanel?.FindChild(OverlayName);

    private static SceneObject? Snow => SoulEffectsOverlay?.FindChild("SnowHolder");

    private static SceneObject? Darkness => SoulEffectsOverlay?.FindChild("Black");

    /// <summary>The player wakes up after his fall: darkness, flickering snow, his own voice, then the room.</summary>
    internal IEnumerator<Wait> SoulEffectsStartAnimation()
    {
        soulEffectsInActivation = true;
        StopCountingSeconds();
        Snow?.SetActive(false);
        Darkness?.SetActive(false);
        WeakenBody();
        Hold();
        yield return Wait.Seconds(1);

        Hold();
        Darkness?.SetActive(true);
        // From here on it keeps the screen black.
        guiController?.CancelAllFades();
        envCamera.Enabled = false;
        yield return Wait.Seconds(2);

        Hold();
        foreach (var (shown, seconds) in new[]
        {
            (true, 0.05f), (false, 1.1f), (true, 0.1f), (false, 0.5f), (true, 0.1f), (false, 1f),
            (true, 0.1f), (false, 0.05f), (true, 0.08f), (false, 0.1f), (true, 1f),
        })
        {
            Snow?.SetActive(shown);
            yield return Wait.Seconds(seconds);
        }
        AfterCrashDialogs();
        yield return Wait.Seconds(3);

        wakeUpAfterCrashAnim?.Get<KineScript>()?.PlayWithoutTP();
        Hold();
        Darkness?.TweenAlpha(0, 3);
        Snow?.TweenAlpha(0, 2);
        yield return Wait.Seconds(3);

        TurnOffSnow();
        TweenFOV(SoulFOV, 1);
        yield return Wait.Seconds(8);

        envCamera.Enabled = true;
        yield return Wait.Seconds(1);

        soulEffectsInActivation = false;
        soulEffectsActive = true;
        m_defaultFOV = SoulFOV;
        Hud.ShowHintButtonIfAny();
        GiveControl(HeldBy.Waking);
        if (OptionsController.speedRunMode)
            Hud.ShowSpeed(true);
        ResumeCountingSeconds();
    }

    /// <summary>The state as the save has it, at the start of a level.</summary>
    internal IEnumerator<Wait> SetSoulEffectsInstant()
    {
        if (soulEffectsActive || MenuController.isInLevelEditor || IsLeveEditor())
            yield break;
        LooseTazer();
        yield return Wait.Seconds(0.2f);
        AddSoulOverlay();
        HideTouchHelp();
        WeakenBody();
        TweenFOV(SoulFOV, 1);
        soulEffectsActive = true;
        m_defaultFOV = SoulFOV;
        CallLater(nameof(TurnOffSoulEffectsInstant), 0.2f);
    }

    /// <summary>What lies over his eyes as long as he is changed.</summary>
    internal void AddSoulOverlay()
    {
        if (SoulEffectsOverlay.Exists() || HudPanel is not { } panel)
            return;
        var overlay = World.Templates.Create("Templates/GUI/SoulEffects", panel);
        overlay.Name = OverlayName;
        overlay.SetActive(true);
    }

    internal void TurnOffSoulEffectsInstant()
    {
        soulEffectsInActivation = false;
        TurnOffSnow();
    }

    private static void TurnOffSnow()
    {
        Snow?.SetActive(false);
        Darkness?.SetActive(false);
    }

    /// <summary>For a scene's event: the player is himself again.</summary>
    public void RemoveSoulEffectsGradually() => StartRoutine(RemoveSoulEffectsRoutine());

    internal IEnumerator<Wait> RemoveSoulEffectsRoutine()
    {
        soulEffectsInActivation = soulEffectsActive = false;
        GameProgress.HasSoulEffects.Value = false;
        SoulEffectsOverlay?.TweenAlpha(0, 2);
        TweenFOV(GameSettings.FieldOfView.Value, 2);
        yield return Wait.Seconds(2);

        SoulEffectsOverlay?.Destroy();
        isWeakened = false;
        SetNormalSpeed();
        canJump = true;
        jumpSpeed = defaultJumpSpeed;
        m_defaultFOV = 70;
        gameCamera.Get<CameraBumps>()?.RemoveSoulEffects();
        ReturnTouchHelp();
    }

    /// <summary>In the last chapter the state ends behind the first room.</summary>
    public bool HasSoulEffects()
    {
        if (soulEffectsActive && Journey.Level.Start.HasFlag(Loadout.SoulEffects) && HasLeftFirstRoom)
        {
            TurnOffSoulEffectsInstant();
            soulEffectsActive = false;
            gameCamera.Get<CameraBumps>()?.RemoveSoulEffects();
        }
        return soulEffectsActive;
    }

    private void WeakenBody()
    {
        isWeakened = true;
        SetNormalSpeed();
        jumpSpeed = 0;
        canJump = false;
        gameCamera.Get<CameraBumps>()?.SetSoulEffects();
    }

    /// <summary>Keeps the player's hands off while the story tells how he wakes.</summary>
    internal void Hold()
    {
        HideTouchHelp();
        pauseButtonAllowed = false;
        ShowPauseButton(false);
        TakeControl(HeldBy.Waking);
        Hud.ShowSpeed(false);
    }

    private static void ReturnTouchHelp()
    {
        Hud.ShowMobileControls(true);
        AllowJumpHelp();
    }

    private static void HideTouchHelp()
    {
        Hud.jumpHelpAuthorized = false;
        Hud.ShowJumpHelp(false, false);
        Hud.ShowMobileControls(false);
    }

    private void TweenFOV(float to, float duration)
    {
        envCamera.Object.TweenFieldOfView(to, duration);
        gameCamera.TweenFieldOfView(to, duration);
    }
}

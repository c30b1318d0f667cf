namespace Velorn.Game.Player;

/// <summary>The changed state after the crash: slow, unable to jump, seeing snow.</summary>
internal sealed class SoulEffects(Controls player)
{
    private const string OverlayName = "SoulEffects";
    private const float View = 90;

    /// <summary>Dark and flickering by turns, each for so many seconds.</summary>
    private static readonly (bool Snows, float Seconds)[] flicker =
    [
        (true, 0.05f), (false, 1.1f), (true, 0.1f), (false, 0.5f), (true, 0.1f), (false, 1f),
        (true, 0.1f), (false, 0.05f), (true, 0.08f), (false, 0.1f), (true, 1f),
    ];

    public bool IsActive { get; set; }

    /// <summary>The story's way into the state runs; the level's camera stays off until its end.</summary>
    public bool IsBeginning { get; private set; }

    public bool HasOverlay => Overlay.Exists();

    private static InGameUIManager Hud => Controls.Hud;

    private static SceneObject? Overlay => Controls.HudPanel?.FindChild(OverlayName);

    private static SceneObject? Snow => Overlay?.FindChild("SnowHolder");

    private static SceneObject? Darkness => Overlay?.FindChild("Black");

    /// <summary>The player wakes up after his fall: darkness, flickering snow, his own voice, then the room.</summary>
    public IEnumerator<Wait> Begin()
    {
        IsBeginning = true;
        PlayTimes.Stop();
        TurnOffSnow();
        Weaken();
        Hold();
        yield return Wait.Seconds(1);

        Hold();
        Darkness?.SetActive(true);
        // From here on it keeps the screen black.
        player.guiController?.CancelAllFades();
        player.envCamera.Enabled = false;
        yield return Wait.Seconds(2);

        Hold();
        foreach (var (snows, seconds) in flicker)
        {
            Snow?.SetActive(snows);
            yield return Wait.Seconds(seconds);
        }
        player.AfterCrashDialogs();
        yield return Wait.Seconds(3);

        player.wakeUpAfterCrashAnim?.Get<KineScript>()?.PlayWithoutTP();
        Hold();
        Darkness?.TweenAlpha(0, 3);
        Snow?.TweenAlpha(0, 2);
        yield return Wait.Seconds(3);

        TurnOffSnow();
        WidenView(View, 1);
        yield return Wait.Seconds(8);

        player.envCamera.Enabled = true;
        yield return Wait.Seconds(1);

        (IsBeginning, IsActive) = (false, true);
        player.m_defaultFOV = View;
        Hud.ShowHintButtonIfAny();
        player.GiveControl(HeldBy.Waking);
        if (OptionsController.speedRunMode)
            Hud.ShowSpeed(true);
        PlayTimes.Resume();
    }

    /// <summary>The state as the save has it, at the start of a level.</summary>
    public IEnumerator<Wait> Restore()
    {
        if (IsActive || MenuController.isInLevelEditor || player.IsLeveEditor())
            yield break;
        player.LooseTazer();
        yield return Wait.Seconds(0.2f);
        AddOverlay();
        HideTouchHelp();
        Weaken();
        WidenView(View, 1);
        IsActive = true;
        player.m_defaultFOV = View;
        yield return Wait.Seconds(0.2f);
        Settle();
    }

    /// <summary>What lies over his eyes as long as he is changed.</summary>
    public void AddOverlay()
    {
        if (HasOverlay || Controls.HudPanel is not { } panel)
            return;
        var overlay = player.World.Templates.Create("Templates/GUI/SoulEffects", panel);
        overlay.Name = OverlayName;
        overlay.SetActive(true);
    }

    /// <summary>The player is himself again.</summary>
    public IEnumerator<Wait> End()
    {
        IsBeginning = IsActive = false;
        GameProgress.HasSoulEffects.Value = false;
        Overlay?.TweenAlpha(0, 2);
        WidenView(GameSettings.FieldOfView.Value, 2);
        yield return Wait.Seconds(2);

        Overlay?.Destroy();
        player.SetWeakened(false);
        player.m_defaultFOV = 70;
        player.gameCamera.Get<CameraBumps>()?.RemoveSoulEffects();
        ReturnTouchHelp();
    }

    /// <summary>The snow has passed, and he goes on as he is.</summary>
    public void Settle()
    {
        IsBeginning = false;
        TurnOffSnow();
    }

    public void EndAtOnce()
    {
        Settle();
        IsActive = false;
        player.gameCamera.Get<CameraBumps>()?.RemoveSoulEffects();
    }

    /// <summary>Keeps the player's hands off while the story tells how he wakes.</summary>
    public void Hold()
    {
        HideTouchHelp();
        player.pauseButtonAllowed = false;
        player.ShowPauseButton(false);
        player.TakeControl(HeldBy.Waking);
        Hud.ShowSpeed(false);
    }

    public static void ReturnTouchHelp()
    {
        Hud.ShowMobileControls(true);
        Controls.AllowJumpHelp();
    }

    private static void HideTouchHelp()
    {
        Hud.jumpHelpAuthorized = false;
        Hud.ShowJumpHelp(false, false);
        Hud.ShowMobileControls(false);
    }

    private static void TurnOffSnow()
    {
        Snow?.SetActive(false);
        Darkness?.SetActive(false);
    }

    private void Weaken()
    {
        player.SetWeakened(true);
        player.gameCamera.Get<CameraBumps>()?.SetSoulEffects();
    }

    private void WidenView(float to, float seconds)
    {
        player.envCamera.Object.TweenFieldOfView(to, seconds);
        player.gameCamera.TweenFieldOfView(to, seconds);
    }
}

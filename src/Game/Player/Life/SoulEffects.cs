namespace Velorn.Game.Player;

/// <summary>
/// The changed state after the crash: the player walks slowly, can't jump, and sees noise like on an old screen.
/// </summary>
internal sealed class SoulEffects(Controls player)
{
    private const string OverlayName = "SoulEffects";
    private const float View = 90;

    /// <summary>Noise on or off, and for how many seconds.</summary>
    private static readonly (bool Snows, float Seconds)[] flicker =
    [
        (true, 0.05f), (false, 1.1f), (true, 0.1f), (false, 0.5f), (true, 0.1f), (false, 1f),
        (true, 0.1f), (false, 0.05f), (true, 0.08f), (false, 0.1f), (true, 1f),
    ];

    /// <summary>He need not lie in the dark any longer.</summary>
    private bool isAwake;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static SoulEffects? Instance => Controls.Instance?.soulEffects;

    public bool IsActive { get; set; }

    /// <summary>The introduction of the state runs; the level's camera is off until a moment before it ends.</summary>
    public bool IsBeginning { get; private set; }

    public bool HasOverlay => Overlay.Exists();

    private static InGameUIManager Hud => Controls.Hud;

    private static SceneObject? Overlay => ScreenFade.HudPanel?.FindChild(OverlayName);

    private static SceneObject? Snow => Overlay?.FindChild("SnowHolder");

    private static SceneObject? Darkness => Overlay?.FindChild("Black");

    /// <summary>Ends the darkness in which he would lie for a while.</summary>
    public void WakeNow() => isAwake = true;

    /// <summary>The player wakes up after his fall: darkness, flickering noise, his voice, then the room.</summary>
    public IEnumerator<Wait> Begin()
    {
        (IsBeginning, isAwake) = (true, false);
        PlayTimes.Current.Stop();
        TurnOffSnow();
        Weaken();
        Hold();
        yield return InDark(1);

        Hold();
        Darkness?.SetActive(true);
        // The overlay keeps the screen black from now on.
        player.guiController?.CancelAllFades();
        player.view.Camera.Enabled = false;
        yield return InDark(2);

        Hold();
        foreach (var (snows, seconds) in flicker)
        {
            Snow?.SetActive(snows);
            yield return InDark(seconds);
        }
        Hud.PlayDialog(["WakeFromBlack1", "WakeFromBlack2", "WakeFromBlack3", "WakeFromBlack4"], canRepeat: true);
        yield return InDark(3);

        player.wakeUpAfterCrashAnim?.Get<KineScript>()?.PlayWithoutTP();
        Hold();
        Darkness?.TweenAlpha(0, 3);
        Snow?.TweenAlpha(0, 2);
        yield return Wait.Seconds(3);

        TurnOffSnow();
        WidenView(View, 1);
        yield return Wait.Seconds(8);

        player.view.Camera.Enabled = true;
        yield return Wait.Seconds(1);

        (IsBeginning, IsActive) = (false, true);
        player.view.FieldOfView = View;
        Hud.ShowHintButtonIfAny();
        player.control.Give(HeldBy.Waking);
        if (OptionsController.speedRunMode)
            Hud.ShowSpeed(true);
        PlayTimes.Current.Resume();
    }

    private Wait InDark(float seconds)
    {
        var end = player.World.Time.Now + seconds;
        return Wait.Until(() => isAwake || player.World.Time.Now >= end);
    }

    /// <summary>Restores the state from the save when a level starts.</summary>
    public IEnumerator<Wait> Restore()
    {
        if (IsActive || Session.IsInEditor || player.IsLeveEditor())
            yield break;
        // At once: he may stand in his checkpoint, which saves what he has.
        IsActive = true;
        player.gunController?.Lose();
        Weaken();
        yield return Wait.Seconds(0.2f);
        AddOverlay();
        HideTouchHelp();
        WidenView(View, 1);
        player.view.FieldOfView = View;
        yield return Wait.Seconds(0.2f);
        Settle();
    }

    /// <summary>Adds the noise over the picture.</summary>
    public void AddOverlay()
    {
        if (HasOverlay || ScreenFade.HudPanel is not { } panel)
            return;
        var overlay = player.World.Templates.Create("Templates/GUI/SoulEffects", panel);
        overlay.Name = OverlayName;
        // Only the picture turns pale, not the bands of a cinematic.
        overlay.SiblingIndex = 0;
        overlay.SetActive(true);
    }

    public static void SetVisible(bool state) => Overlay?.Get<Panel>()?.Enabled = state;

    public static void RemoveOverlay() => Overlay?.DestroyNow();

    /// <summary>Ends the state with a fade.</summary>
    public IEnumerator<Wait> End()
    {
        IsBeginning = IsActive = false;
        GameProgress.HasSoulEffects.Value = false;
        Overlay?.TweenAlpha(0, 2);
        WidenView(GameSettings.FieldOfView.Value, 2);
        yield return Wait.Seconds(2);

        Overlay?.Destroy();
        player.walk.SetWeakened(false);
        player.view.FieldOfView = GameSettings.FieldOfView.Value;
        player.view.Head.Get<CameraBumps>()?.RemoveSoulEffects();
        ReturnTouchHelp();
    }

    /// <summary>Ends the noise; the rest of the state stays.</summary>
    public void Settle()
    {
        IsBeginning = false;
        TurnOffSnow();
    }

    public void EndAtOnce()
    {
        Settle();
        IsActive = false;
        player.view.Head.Get<CameraBumps>()?.RemoveSoulEffects();
    }

    /// <summary>Takes control from the player during the introduction.</summary>
    public void Hold()
    {
        HideTouchHelp();
        player.buttons.AllowPause(false);
        player.control.Take(HeldBy.Waking);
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
        Hud.ShowTouchControls(false);
    }

    private static void TurnOffSnow()
    {
        Snow?.SetActive(false);
        Darkness?.SetActive(false);
    }

    private void Weaken()
    {
        player.walk.SetWeakened(true);
        player.view.Head.Get<CameraBumps>()?.SetSoulEffects();
    }

    private void WidenView(float to, float seconds)
    {
        player.view.Camera.Object.TweenFieldOfView(to, seconds);
        player.view.Head.TweenFieldOfView(to, seconds);
    }

    /// <summary>Whether he is still in that state: in the last chapter it ends after the first room.</summary>
    public bool GoOn()
    {
        if (IsActive && player.Journey.Level.Start.HasFlag(Loadout.SoulEffects) && player.HasLeftFirstRoom)
            EndAtOnce();
        return IsActive;
    }
}

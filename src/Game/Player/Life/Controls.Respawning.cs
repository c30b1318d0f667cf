namespace Velorn.Game.Player;

/// <summary>Coming back at a checkpoint: the picture comes back and the player with it, and someone speaks.</summary>
public sealed partial class Controls
{
    private const string RespawnClip = "RespawnIntro";

    /// <summary>Seconds of the routine that run before the camera clip is waited for.</summary>
    private const float RespawnLead = 2.2f;

    /// <summary>Which set of the level's respawn dialogs comes next. The last one repeats.</summary>
    public static int currentRespawnDialogNumber = 1;

    /// <summary>A chapter is left or begun anew: what was carried over from death to death ends.</summary>
    internal static void ForgetVisit()
    {
        currentRespawnDialogNumber = 1;
        DialogController.ForgetWhatWasSaid();
    }

    public bool CanPlayRespawnAnimation() =>
        !m_crouched && RespawnGroundStickFound && !playerHasBloc && !SkipsLessons;

    internal IEnumerator<Wait> RespawnRoutine()
    {
        var plays = CanPlayRespawnAnimation();
        // The first step runs at once; later ones find the next start's answer.
        var hasDied = comesFromDeath;
        string[] dialogs = [];
        if (plays)
        {
            pauseButtonAllowed = false;
            ShowPauseButton(false);
            TakeControl(HeldBy.Respawn);
            Hud.ShowMobileControls(false);
            Hud.ShowJumpHelp(false, false);
            dialogs = TakeRespawnDialogs();
            PlayCameraClip(RespawnClip);
            StopCountingSeconds();
        }
        StartRoutine(HandOverWithPicture());
        yield return Wait.Seconds(0.2f);
        if (hasDied)
        {
            Hud.ShowIterationCount();
            Hud.ShowCycleCount();
        }
        yield return Wait.Seconds(0.5f);
        if (dialogs.Length > 0 && alive)
            PlayDialog(dialogs, 0, true, true);
        yield return Wait.Seconds(1.5f);
        if (alive)
        {
            DisplayHealthBar(true);
            ResetHealthbarTimer();
        }
        if (plays)
            yield return Wait.Seconds((gameCamera.Get<ClipPlayer>()?[RespawnClip]?.Length ?? 0) - RespawnLead);
        Hud.HideIterationCount();
        Hud.HideCycleCount();
        if (gameCamera.Get<ClipPlayer>() is { } clips)
            clips.Culling = ClipCulling.WhileVisible;
    }

    /// <summary>Whoever sees where he is wants to go on: what is said and shown meanwhile does not hold him.</summary>
    private IEnumerator<Wait> HandOverWithPicture()
    {
        // Whoever leaves the window meanwhile finds the pause menu, before a picture without its black.
        yield return Wait.Until(() => !pause && !IsPictureHidden);
        HandOverAfterRespawn();
        yield return Wait.Seconds(0.1f);
        Hud.ShowMobileControls(true);
        Hud.ShowJumpHelp(true, false);
        if (Journey.Level.Start.HasFlag(Loadout.SoulEffects) && HasLeftFirstRoom)
            AllowJumpHelp();
    }

    private void HandOverAfterRespawn()
    {
        QuickloadFinished = PlayerAtFinalSavedPos = true;
        SetPause(false);
        GiveControl(HeldBy.Respawn);
        m_initializing = false;
        AllowAndShowPauseButton();
        Hud.ShowHintButtonIfAny();
        ResumeCountingSeconds();
        Hud.RestoreJumpHelpFromSave();
    }

    private string[] TakeRespawnDialogs()
    {
        if (!comesFromDeath)
            return [];
        if (!DialogHolder.HasDialog(PartName(1)))
            currentRespawnDialogNumber--;
        var parts = new List<string>();
        while (DialogHolder.HasDialog(PartName(parts.Count + 1)))
            parts.Add(PartName(parts.Count + 1));
        currentRespawnDialogNumber++;
        return [.. parts];

        string PartName(int part) => $"RespawnDialog_Level{currentLevel}_{currentRespawnDialogNumber}_Part{part}";
    }
}

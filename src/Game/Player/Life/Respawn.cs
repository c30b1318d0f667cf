namespace Velorn.Game.Player;

/// <summary>Coming back at a checkpoint: the picture comes back and the player with it, and someone speaks.</summary>
internal sealed class Respawn(Controls player)
{
    private const string Clip = "RespawnIntro";

    /// <summary>Seconds of the routine that run before the camera clip is waited for.</summary>
    private const float Lead = 2.2f;

    /// <summary>Which set of the level's dialogs comes next. The last one repeats.</summary>
    private static int nextDialogs = 1;

    /// <summary>The player is about to come back from a death, and not because he wanted to or goes on with a saved game.</summary>
    public static bool ComesFromDeath { get; private set; }

    /// <summary>He has died in this level, and came back when it was loaded anew.</summary>
    public bool HasWoken { get; private set; }

    /// <summary>The input that does not wait for the reload is accepted.</summary>
    public bool IsOffered { get; set; }

    public bool IsAskedFor { get; private set; }

    private static InGameUIManager Hud => Controls.Hud;

    private bool CanPlayClip =>
        !player.IsCrouched() && Controls.RespawnGroundStickFound && !player.playerHasBloc && !Controls.SkipsLessons;

    /// <summary>A chapter is left or begun anew: what was carried over from death to death ends.</summary>
    public static void ForgetVisit()
    {
        nextDialogs = 1;
        DialogController.ForgetWhatWasSaid();
    }

    /// <summary>The level is about to be loaded again.</summary>
    public void Prepare() => ComesFromDeath = !player.alive;

    /// <summary>The player stands in the level that was loaded.</summary>
    public void Arrive() => (HasWoken, ComesFromDeath, IsAskedFor) = (ComesFromDeath, false, false);

    /// <summary>Does not wait for the reload that follows a death anyway.</summary>
    public void Ask()
    {
        if (IsAskedFor)
            return;
        Hud.HideRespawnHint();
        IsOffered = false;
        player.CancelCalls(nameof(Controls.ReloadLevelWithLastCheckPoint));
        IsAskedFor = true;
        player.ReloadLevelWithLastCheckPoint();
    }

    public IEnumerator<Wait> Run()
    {
        var plays = CanPlayClip;
        // The first step runs at once; later ones find the next start's answer.
        var hasDied = ComesFromDeath;
        string[] dialogs = [];
        if (plays)
        {
            player.pauseButtonAllowed = false;
            player.ShowPauseButton(false);
            player.TakeControl(HeldBy.Respawn);
            Hud.ShowMobileControls(false);
            Hud.ShowJumpHelp(false, false);
            dialogs = TakeDialogs();
            player.PlayCameraClip(Clip);
            PlayTimes.Stop();
        }
        player.StartRoutine(HandOverWithPicture());
        yield return Wait.Seconds(0.2f);
        if (hasDied)
        {
            Hud.ShowIterationCount();
            Hud.ShowCycleCount();
        }
        yield return Wait.Seconds(0.5f);
        if (dialogs.Length > 0 && player.alive)
            player.PlayDialog(dialogs, 0, true, true);
        yield return Wait.Seconds(1.5f);
        if (player.alive)
        {
            player.DisplayHealthBar(true);
            player.ResetHealthbarTimer();
        }
        var clips = player.gameCamera.Get<ClipPlayer>();
        if (plays)
            yield return Wait.Seconds((clips?[Clip]?.Length ?? 0) - Lead);
        Hud.HideIterationCount();
        Hud.HideCycleCount();
        if (clips != null)
            clips.Culling = ClipCulling.WhileVisible;
    }

    /// <summary>Whoever sees where he is wants to go on: what is said and shown meanwhile does not hold him.</summary>
    private IEnumerator<Wait> HandOverWithPicture()
    {
        // Whoever leaves the window meanwhile finds the pause menu, before a picture without its black.
        yield return Wait.Until(() => !player.pause && !Controls.IsPictureHidden);
        HandOver();
        yield return Wait.Seconds(0.1f);
        Hud.ShowMobileControls(true);
        Hud.ShowJumpHelp(true, false);
        if (player.Journey.Level.Start.HasFlag(Loadout.SoulEffects) && player.HasLeftFirstRoom)
            Controls.AllowJumpHelp();
    }

    private void HandOver()
    {
        Controls.QuickloadFinished = Controls.PlayerAtFinalSavedPos = true;
        player.SetPause(false);
        player.GiveControl(HeldBy.Respawn);
        player.m_initializing = false;
        player.AllowAndShowPauseButton();
        Hud.ShowHintButtonIfAny();
        PlayTimes.Resume();
        Hud.RestoreJumpHelpFromSave();
    }

    private string[] TakeDialogs()
    {
        if (!ComesFromDeath)
            return [];
        if (!DialogHolder.HasDialog(PartName(1)))
            nextDialogs--;
        var parts = new List<string>();
        while (DialogHolder.HasDialog(PartName(parts.Count + 1)))
            parts.Add(PartName(parts.Count + 1));
        nextDialogs++;
        return [.. parts];

        string PartName(int part) => $"RespawnDialog_Level{player.currentLevel}_{nextDialogs}_Part{part}";
    }
}

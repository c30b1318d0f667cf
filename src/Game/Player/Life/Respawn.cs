namespace Velorn.Game.Player;

/// <summary>Coming back at a checkpoint: the fade-in, the camera clip, and a dialog.</summary>
internal sealed class Respawn(Controls player)
{
    private const string Clip = "RespawnIntro";

    /// <summary>Seconds that the routine has run when it starts waiting for the camera clip.</summary>
    private const float Lead = 2.2f;

    /// <summary>Seconds for which an event's result must have stood without a button held.</summary>
    private const float ReleasedFor = 1;

    private float quietSinceDeath;
    private bool isResultRead;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static Respawn? Instance => Controls.Instance?.respawn;

    /// <summary>The player comes back after a death, not by his own request or from a saved game.</summary>
    public static bool ComesFromDeath { get; private set; }

    /// <summary>That death was a fall into an abyss.</summary>
    public static bool ComesFromFall { get; private set; }

    /// <summary>He falls to his death now.</summary>
    public bool HasFallen { get; set; }

    /// <summary>The level was reloaded after his death.</summary>
    public bool HasWoken { get; private set; }

    /// <summary>The player can respawn now, without waiting for the automatic reload.</summary>
    public bool IsOffered { get; set; }

    public bool IsAskedFor { get; private set; }

    private static InGameUIManager Hud => Controls.Hud;

    /// <summary>Whoever dies shooting must see what the round brought before a click can begin the next.</summary>
    private bool MayGoOn => !player.Journey.Level.IsEvent || isResultRead;

    private bool CanPlayClip =>
        !player.posture.IsCrouched && player.place.HasFoundGround && !player.belongings.HoldsCube && !Controls.SkipsLessons;

    /// <summary>Called before the level is reloaded.</summary>
    public void Prepare() => (ComesFromDeath, ComesFromFall) = (!player.health.Lives, !player.health.Lives && HasFallen);

    /// <summary>Called when the player is in the reloaded level.</summary>
    public void Arrive()
    {
        (HasWoken, ComesFromDeath, IsAskedFor) = (ComesFromDeath, false, false);
        // A beam or a press is no reason to speak of flying.
        if (HasWoken && ComesFromFall)
            player.lessons.CallLater(nameof(Lessons.RemindOfFlying), 3);
    }

    /// <summary>A dead player can press a key to come back.</summary>
    public void TakeKey()
    {
        var actions = Controls.Actions;
        var isPressing = actions.Shoot.IsHeld || actions.Respawn.IsHeld || player.World.Input.Touches.Count > 0;
        quietSinceDeath = !IsOffered || isPressing ? 0 : quietSinceDeath + player.World.Time.Delta;
        isResultRead |= quietSinceDeath > ReleasedFor;
        if (IsOffered && MayGoOn && (actions.Respawn.WasPressed || actions.Shoot.WasPressed))
            Ask();
    }

    /// <summary>Or tap the screen.</summary>
    public void TakeTap()
    {
        if (MayGoOn)
            Ask();
    }

    /// <summary>Respawns at once, without waiting for the automatic reload.</summary>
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
        // Read now, because it is reset for the next start.
        var hasDied = ComesFromDeath;
        string[] dialogs = [];
        if (plays)
        {
            player.buttons.AllowPause(false);
            player.control.Take(HeldBy.Respawn);
            Hud.ShowTouchControls(false);
            dialogs = TakeDialogs();
            player.PlayCameraClip(Clip);
            PlayTimes.Current.Stop();
        }
        player.StartRoutine(HandOverWithPicture());
        yield return Wait.Seconds(0.2f);
        if (hasDied)
        {
            Hud.ShowIterationCount();
            Hud.ShowCycleCount();
        }
        yield return Wait.Seconds(0.5f);
        if (dialogs.Length > 0 && player.health.Lives)
            Hud.PlayDialog(dialogs, canRepeat: true, interrupt: true);
        yield return Wait.Seconds(1.5f);
        if (player.health.Lives)
        {
            player.health.ShowBar(true);
            player.health.KeepBar();
        }
        var clips = player.view.Head.Get<ClipPlayer>();
        if (plays)
            yield return Wait.Seconds((clips?[Clip]?.Length ?? 0) - Lead);
        Hud.HideIterationCount();
        Hud.HideCycleCount();
        if (clips != null)
            clips.Culling = ClipCulling.WhileVisible;
    }

    /// <summary>Returns control as soon as the picture shows, while dialog and statistics go on.</summary>
    private IEnumerator<Wait> HandOverWithPicture()
    {
        // Not during a pause, which the player may have opened meanwhile.
        yield return Wait.Until(() => !player.control.IsPaused && !Controls.IsPictureHidden);
        HandOver();
        yield return Wait.Seconds(0.1f);
        Hud.ShowTouchControls(true);
        if (player.Journey.Level.Start.HasFlag(Loadout.SoulEffects) && player.HasLeftFirstRoom)
            Controls.AllowJumpHelp();
    }

    private void HandOver()
    {
        player.hasArrived = true;
        player.SetPause(false);
        player.control.Give(HeldBy.Respawn);
        player.m_initializing = false;
        player.AllowAndShowPauseButton();
        Hud.ShowHintButtonIfAny();
        PlayTimes.Current.Resume();
        Hud.RestoreJumpHelpFromSave();
    }

    private string[] TakeDialogs()
    {
        if (!ComesFromDeath)
            return [];
        // All that fit, once each, also after the game was left in between. Then she has said enough, and he just goes on.
        var last = GameProgress.WordsAfterDeathIn(player.currentLevel);
        var (level, checkpoint) = (player.Journey.Level, player.Journey.Checkpoint);
        var next = Enumerable.Range(1, int.MaxValue).TakeWhile(number => DialogHolder.HasDialog(PartName(number, 1)))
            .Where(number => !level.WordsOnlyAt.TryGetValue(number, out var places) || places.Contains(checkpoint))
            .Where(number => ComesFromFall || !level.WordsAfterFall.Contains(number))
            .FirstOrDefault(number => number > last.Value);
        if (next == 0)
            return [];
        last.Value = next;
        var parts = new List<string>();
        while (DialogHolder.HasDialog(PartName(next, parts.Count + 1)))
            parts.Add(PartName(next, parts.Count + 1));
        return [.. parts];

        string PartName(int number, int part) => $"RespawnDialog_Level{player.currentLevel}_{number}_Part{part}";
    }
}

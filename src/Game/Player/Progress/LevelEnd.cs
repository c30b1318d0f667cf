namespace Velorn.Game.Player;

/// <summary>Finishing a level: its results, the last words, and loading the next one.</summary>
internal sealed class LevelEnd(Controls player)
{
    /// <summary>Seconds in the dark before the next level, without and with last words.</summary>
    private const float Dark = 3, DarkWithWords = 8;

    /// <summary>Seconds until the loading page is fully there.</summary>
    private const float PageShows = 0.4f;

    /// <summary>The story's place before the end was reached, to restore it when the change is called off.</summary>
    private (int Level, string Checkpoint) before = (1, Journey.StartCheckpoint);

    private Routine? farewell;
    private bool hasSeenEnough;

    /// <summary>That of the player in the loaded level, or null when there is none.</summary>
    public static LevelEnd? Instance => Controls.Instance?.levelEnd;

    private static InGameUIManager Hud => Controls.Hud;

    private static IMenu? FrontEnd => IMenu.Current;

    private Level Level => player.Journey.Level;

    /// <summary>The next level of the story.</summary>
    private Level? Next => player.World.Scenes.After(Level);

    private float Outlook => Next == null || player.demo || player.beta ? 0 : Level.Outlook;

    private bool WasDeveloperModeUsed => Session.IsDeveloping || DeveloperMode.WasUsed || player.developerMode.IsOn;

    /// <summary>The player has entered the volume "End".</summary>
    public void Reach()
    {
        if (DeveloperMode.IsGhost)
            player.developerMode.BecomeGhost(false);
        Report();
        PlayTimes.Current.Stop();
        player.DisableAllDebugFeatures();
        if (Level.LastWords.Length > 0)
        {
            ScreenFade.Begin(1.2f);
            player.buttons.MayPause = false;
            player.buttons.ShowPause(false);
        }
        else if (Outlook == 0)
        {
            player.guiController?.StartScreenFadeOut();
        }
        Unlock();
        Hud.ShowJumpHelp(false, false);
        Leave();
        if (Next is { } next)
        {
            (GameProgress.Level.Value, GameProgress.Checkpoint.Value) = (next.Number, Journey.StartCheckpoint);
            // Those of an earlier journey.
            GameProgress.DeathsIn(next.Number).Value = 0;
        }
        player.loudness.LowerMusic(SoundLevels.FromSlider(0), 0, 1);
        VelornSave.RequestToSave(true, false);
    }

    /// <summary>Reports the times to the leaderboards.</summary>
    public void Report()
    {
        var services = AchievementsController.Instance;
        services.uploadEntireGameLBAfterSuccess = false;
        services.entireGameValueWhenLeaderboardUploadCalled = 0;
        if (Level.Reward != null)
            services.Unlock(Level.Reward);
        if (Level.Chapter == 0)
            return;
        // Deaths count for the chapter, too.
        player.currentLevel = Level.Chapter;
        if (!GameProgress.IsShortWay.Value)
            Results.ReportChapter(Level, PlayTimes.Current.InChapter(Level), WasDeveloperModeUsed);
        if (Level.EndsGame && FrontEnd != null && !Session.IsSingleChapter)
            PlayTimes.Current.Game = Results.ReportGame(PlayTimes.Current.Game, WasDeveloperModeUsed);
    }

    public void Unlock()
    {
        var deaths = Controls.GetChapterDeaths();
        player.World.Analytics.Send("Level Completed",
            ("Level", player.World.Scenes.Active.Name),
            ("Current Level Deaths", deaths),
            ("Level Seconds", GameProgress.SecondsIn(player.currentLevel - 1).Value),
            ("Total Deaths", GameProgress.Deaths.Value));
        Results.Unlock(Level, deaths);
    }

    /// <summary>The ending in which the story begins anew.</summary>
    public void FinishLoop()
    {
        Report();
        Unlock();
        Results.UnlockEnding("loopEnding", wasOtherSeen: GameProgress.HasSeenTreeEnding.Value);
        StoryEnd.Loop(player.World);
    }

    public void FinishTree()
    {
        Report();
        Unlock();
        Results.UnlockEnding("treeEnding", wasOtherSeen: GameProgress.HasSeenLoopEnding.Value);
        StoryEnd.Tree(player.World);
    }

    private void Leave()
    {
        if (player.demo)
            return;
        if (player.beta)
        {
            player.lessons.Begin("ThankYouBeta");
            GameProgress.HasJetPack.Value = true;
            player.CallLater(nameof(Controls.FinishedBetaLoadMenu), 3);
            return;
        }
        player.StopFlyingAndJumping();
        Hud.PrepareForNextLevel();
        Session.IsChangingLevel = true;
        before = (player.currentLevel, GameProgress.Checkpoint.ValueOr(Journey.StartCheckpoint));
        // After a level outside the story the player returns to the menu.
        if (Next is not { } next)
        {
            player.CallLater(nameof(Controls.FinishedGameLoadMenu), Dark);
            return;
        }
        var speaks = Level.LastWords.Length > 0;
        if (speaks || Outlook == 0)
            player.CallLater(nameof(Controls.NextLevel), speaks ? DarkWithWords : Dark);
        farewell = player.StartRoutine(speaks ? SpeakLastWords() : Announce(next));
    }

    private IEnumerator<Wait> SpeakLastWords()
    {
        yield return Wait.Seconds(1.8f);
        Hud.PlayDialog(Level.LastWords, canRepeat: true);
        yield return Wait.Seconds(6);
        player.guiController?.StartScreenFadeOut();
    }

    /// <summary>Shows the loading page as soon as it is dark, so that the player knows the game goes on.</summary>
    private IEnumerator<Wait> Announce(Level next)
    {
        if (Outlook > 0)
        {
            for (var left = Outlook; left > 0 && !hasSeenEnough; left -= player.World.Time.Delta)
                yield return Wait.NextFrame;
            player.guiController?.StartScreenFadeOut();
            player.CallLater(nameof(Controls.NextLevel), Dark);
        }
        yield return Wait.Seconds(1);
        // The page is still covered by the fade, so uncover it.
        if (FrontEnd?.Announce(next.Scene) == true)
            player.guiController?.CallLater(nameof(GUIController.RevealPage), PageShows);
    }

    public void EndOutlook() => hasSeenEnough = true;

    public void LoadNext()
    {
        Controls.ForgetVisit();
        var next = GameProgress.Level.Value;
        if (Session.IsDeveloping)
            Log.Info($"Loading Level {next} at Checkpoint {player.Journey.Checkpoint}");
        player.ClearCurrentLBStats();
        if (FrontEnd != null)
        {
            player.loudness.SilenceEffects();
            player.StopFlyingAndJumping();
            player.posture.ForgetRunning();
            player.CancelAnyZeroGMovements();
            player.CancelAnyDodge();
            Session.IsChangingLevel = true;
        }
        player.LoadLevel(next);
    }

    /// <summary>The change to the next level is called off, and the story's place is restored.</summary>
    public void CallOff()
    {
        player.CancelCalls(nameof(Controls.NextLevel));
        player.StopRoutine(farewell);
        if (!Session.IsChangingLevel)
            return;
        Session.IsChangingLevel = false;
        // Only story levels have changed it.
        if (Level.IsStory)
            (GameProgress.Level.Value, GameProgress.Checkpoint.Value) = before;
    }
}

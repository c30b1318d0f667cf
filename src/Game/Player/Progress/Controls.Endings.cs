namespace Velorn.Game.Player;

/// <summary>What a finished chapter or game brings: scores, achievements, and what is loaded next.</summary>
public sealed partial class Controls
{
    public bool beta;
    public bool demo;
    public string currentEndLevelAchievementID = "";
    public string currentEndLevelPerfectAchievementID = "";

    private static bool WasDeveloperModeUsed => MenuController.DebugMode || DeveloperMode.WasUsed
        || Instance is { debug: true } || FrontEnd is { m_debug: true };

    /// <summary>What the story goes on with.</summary>
    private Level? NextLevelOfStory => World.Scenes.After(Journey.Level);

    private void FinishChapter()
    {
        if (m_godMode)
            ForceGodMode(false);
        UpdateLevelLeaderboard();
        StopCountingSeconds();
        DisableAllDebugFeatures();
        if (Journey.Level.LastWords.Length > 0)
        {
            StartWidgetFadeOut(1.2f, false);
            pauseButtonAllowed = false;
            ShowPauseButton(false);
            CallLater(nameof(Chapter4FinalDialogs), 1.8f);
        }
        else
        {
            guiController?.StartScreenFadeOut();
        }
        UnlockEndAchievement();
        Hud.ShowJumpHelp(false, false);
        LeaveFinishedChapter();
        if (NextLevelOfStory is { } next)
        {
            GameProgress.Level.Value = next.Number;
            GameProgress.Checkpoint.Value = Journey.StartCheckpoint;
        }
        ReduceMusicVolume(MenuController.GetAttenuationFromSlider(0), 0, 1);
        VelornSave.RequestToSave(true, false);
    }

    private void LeaveFinishedChapter()
    {
        if (demo)
            return;
        if (beta)
        {
            ShowTutorialNow("ThankYouBeta");
            GameProgress.HasJetPack.Value = true;
            CallLater(nameof(FinishedBetaLoadMenu), 3);
            return;
        }
        StopFlyingAndJumping();
        isLoadingNextChapter = true;
        Hud.PrepareForNextLevel();
        lastCheckpointBeforeReachEndTrigger = GameProgress.Checkpoint.ValueOr(Journey.StartCheckpoint);
        currentLevelBeforeReachEndTrigger = currentLevel;
        // Nothing follows the other levels: the player chooses in the menu, and the story waits where he left it.
        if (NextLevelOfStory == null)
        {
            CallLater(nameof(FinishedGameLoadMenu), 3);
            return;
        }
        var endsSlowly = Journey.Level.LastWords.Length > 0;
        CallLater(nameof(NextLevel), endsSlowly ? 8 : 3);
        if (!endsSlowly)
            CallLater(nameof(AnnounceNextChapter), 1);
    }

    private void StopFlyingAndJumping()
    {
        if (m_isUsingJetPack)
            StopJetPack();
        ForgetJump();
    }

    internal void Chapter4FinalDialogs()
    {
        PlayDialog(Journey.Level.LastWords, 0, true, false);
        CallLater(nameof(Chapter4RealFadeOut), 6);
    }

    /// <summary>As soon as it is dark: nobody shall wonder whether something is still to come.</summary>
    internal void AnnounceNextChapter()
    {
        if (FrontEnd is not { } frontEnd || NextLevelOfStory is not { } next)
            return;
        frontEnd.Announce(next.Scene);
        // The page comes up behind the dark.
        if (frontEnd.m_loadingPage.IsShowing)
            guiController?.CallLater(nameof(GUIController.RevealPage), LoadingPage.ShowTime);
    }

    internal void NextLevel()
    {
        ForgetVisit();
        var next = GameProgress.Level.Value;
        if (MenuController.DebugMode)
            Log.Info($"Loading Level {next} at Checkpoint {Journey.Checkpoint}");
        ClearCurrentLBStats();
        if (FrontEnd != null)
        {
            TurnSFXDownToZero();
            StopFlyingAndJumping();
            CancelAnyDodge();
            CancelAnySprintRequests();
            CancelAnyZeroGMovements();
            isLoadingNextChapter = true;
        }
        LoadLevel(next);
    }

    public void ClearCurrentLBStats()
    {
        foreach (var best in World.All<GetLeaderboardBestTime>(includeInactive: true))
        {
            FrontEnd?.ResetLeaderboardsDisplay(best.leaderboardID);
            best.ClearScoreState();
            best.NotYetInLeaderboard();
        }
    }

    public void UpdateLevelLeaderboard()
    {
        var (services, level) = (AchievementsController.Instance, Journey.Level);
        services.uploadEntireGameLBAfterSuccess = false;
        services.entireGameValueWhenLeaderboardUploadCalled = 0;
        if (level.Reward != null)
            services.Unlock(level.Reward);
        if (level.Chapter == 0)
            return;
        // Its deaths, too, count for the chapter.
        currentLevel = level.Chapter;
        Results.ReportChapter(level, PlayTimes.InChapter(level), WasDeveloperModeUsed);
        if (level.EndsGame && FrontEnd is { m_inChapterMode: false })
            PlayTimes.Game = Results.ReportGame(PlayTimes.Game, WasDeveloperModeUsed);
    }

    public void UnlockEndAchievement()
    {
        var deaths = GetChapterDeaths();
        World.Analytics.Send("Level Completed",
            ("Level", SceneName),
            ("Current Level Deaths", deaths),
            ("Level Seconds", GameProgress.SecondsIn(currentLevel - 1).Value),
            ("Total Deaths", GameProgress.Deaths.Value));
        Results.Unlock(Journey.Level, deaths);
    }

    /// <summary>The story closes in on itself: chapter 1 begins again.</summary>
    public void FinishedGameLoopEnding()
    {
        FinishLastChapter();
        BeginNextRound("Loop");
        GameProgress.Checkpoint.Value = Journey.StartCheckpoint;
        // A new round shows again what was shown once a game.
        VelornSave.DeleteAllKinePlayedKeys();
        World.Scenes.Load(GameScene.Level1);
        UnlockLoopEndGameAchievement();
    }

    public void FinishedGameTreeEnding()
    {
        FinishLastChapter();
        GameProgress.HasFinished.Value = true;
        GameProgress.Level.Forget();
        GameProgress.Checkpoint.Forget();
        GameProgress.HasSeenTreeEnding.Value = true;
        BeginNextRound("Tree");
        UnlockTreeEndGameAchievement();
    }

    private void FinishLastChapter()
    {
        UpdateLevelLeaderboard();
        UnlockEndAchievement();
    }

    private void BeginNextRound(string choice)
    {
        GameProgress.IsNewGame.Value = true;
        if (FrontEnd is { } frontEnd)
        {
            frontEnd.m_isLaunchingNewGame = true;
            frontEnd.SetIsInChapterMode(false);
        }
        GameProgress.HasBlowTorch.Value = false;
        GameProgress.HasSoulEffects.Value = false;
        GameProgress.HasTaser.Value = false;
        GameProgress.HasJetPack.Value = false;
        var completions = GameProgress.Round.Value;
        World.Analytics.Send("Game Finished",
            ("Choice", choice),
            ("Total Seconds", GameProgress.Seconds.Value),
            ("Total Deaths", GameProgress.Deaths.Value),
            ("Total Completions", completions));
        for (var chapter = 1; chapter <= 5; chapter++)
        {
            if (GameProgress.SecondsIn(chapter).IsSet)
                GameProgress.SecondsIn(chapter).Value = 0;
        }
        GameProgress.Round.Value = completions + 1;
    }

    public void UnlockLoopEndGameAchievement() => UnlockEnding("loopEnding", GameProgress.HasSeenTreeEnding);

    public void UnlockTreeEndGameAchievement() => UnlockEnding("treeEnding", GameProgress.HasSeenLoopEnding);

    private static void UnlockEnding(string ending, Saved<bool> otherEnding) => Results.UnlockEnding(ending,
        wasOtherSeen: otherEnding.Value, wasAssisted: GameProgress.WasAssisted.Value);

    public void UnlockEndTreeAchievement()
    {
        AchievementsController.Instance.Unlock(currentEndLevelAchievementID);
        if (GameProgress.DeathsIn(5).Value == 0)
            AchievementsController.Instance.Unlock(currentEndLevelPerfectAchievementID);
    }

    internal void FinishedBetaLoadMenu() => World.Scenes.Load(GameScene.Menu);

    public void FinishedGameLoadMenu()
    {
        FinishedDemoLoadMenu();
        if (FrontEnd is { } frontEnd)
            frontEnd.ReturnToMainMenu();
        else
            World.Scenes.Load(GameScene.Menu);
    }

    public void FinishedDemoLoadMenu() => VelornSave.autoLaunchGame = VelornSave.shouldLaunchNewGamePlus = false;

    public void UnlockAchievement(string _achievement) => AchievementsController.Instance.Unlock(_achievement);
}

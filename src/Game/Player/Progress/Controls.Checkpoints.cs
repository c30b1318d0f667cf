namespace Velorn.Game.Player;

/// <summary>Progress within a chapter: passing checkpoints, reloading after a death, restarting.</summary>
public sealed partial class Controls
{
    /// <summary>For so many seconds after a checkpoint was told, the next one is silent: many a puzzle saves when it is solved, and again behind its door.</summary>
    private const float Told = 20;

    private float toldAt = float.NegativeInfinity;

    /// <summary>The last checkpoint's "Spawn", or the checkpoint itself.</summary>
    public SceneObject? lastCheckPoint;

    public void OnCheckpointPassed(string _checkpointName, SceneObject? _objectCollided)
    {
        if (IMenu.Current is { IsLoading: true })
            return;
        if (_objectCollided is { ActiveInHierarchy: true } && _objectCollided.Get<CheckpointController>() is { } checkpoint)
        {
            checkpoint.SetAlreadySaved(true, false);
            checkpoint.OnSaveHere();
        }
        ReportCheckpoint(_checkpointName);
        if (_checkpointName == Journey.EndCheckpoint)
        {
            if (IsInStory)
                SaveProgress();
            levelEnd.Reach();
            return;
        }
        lastCheckPoint = _objectCollided?.FindChild("Spawn");
        _objectCollided?.SetActive(false);
        var passed = _objectCollided?.Get<CheckpointController>();
        var isNews = Journey.Checkpoint != _checkpointName && passed is not { isTold: false } && Time.Now > toldAt + Told;
        Journey.Pass(_checkpointName, Carried);
        Hud.placeTask.OnCheckpoint();
        if (IsInStory)
            SaveProgress();
        if (!isNews)
            return;
        toldAt = Time.Now;
        passed?.onTold.Fire();
        VelornSave.WhenSafe(() => Hud.ShowNotification(InGameUIManager.NotificationType.Checkpoint, InGameUIManager.NotificationColor.Blue, 0, 0.5f));
    }

    /// <summary>What the player has now.</summary>
    private Loadout Carried => (belongings.HasTaser ? Loadout.Taser : 0) | (belongings.HasJetPack ? Loadout.JetPack : 0)
        | (belongings.HasBlowTorch ? Loadout.BlowTorch : 0) | (soulEffects.IsActive || soulEffects.IsBeginning ? Loadout.SoulEffects : 0);

    private void ReportCheckpoint(string name)
    {
        World.Analytics.Send("Checkpoint",
            ("Level", SceneName),
            ("Checkpoint Name", name),
            ("Deaths Since Last Checkpoint", Journey.Stay.Deaths),
            ("Elapsed Time Since Last Checkpoint", Journey.Stay.Seconds),
            ("Elapsed Time Entire Game", PlayTimes.Current.Game));
        Journey.Stay.Begin();
    }

    private void SaveProgress()
    {
        SaveTimeValues();
        GameProgress.Dialog.Value = currentDialogID;
        GameProgress.Ammo.Value = (int)(gunController?.currentAmmo ?? 0);
        GameProgress.MostAmmo.Value = (int)(gunController?.maxAmmo ?? 0);
        health.Points = MathF.Max(1, health.Points);
        GameProgress.Health.Value = health.Whole;
        Hud.SaveJumpHelpAuthorizedState();
        if (FrontEnd != null)
            GameProgress.IsNewGame.Value = Session.IsNewGame = false;
    }

    /// <summary>Back to the last checkpoint, with what the player had there.</summary>
    public void ReloadLevelWithLastCheckPoint()
    {
        if (LevelEditorController.Instance is { } editor)
        {
            // In the level editor, reloading the scene would lose the level.
            editor.BeginAgain();
            return;
        }
        respawn.Prepare();
        lessons.CancelCalls(nameof(Lessons.ShowHint));
        LeaveEventLevel();
        Hud.EnterPauseMode(true);
        if (guiController.Exists())
            guiController.fadesVisible = true;
        Hud.ForceHideObjective(true);
        Hud.HideRespawnHint();
        Hud.SetWidgetFadesVisible(true);
        Time.Scale = 1;
        if (IMenu.Current is { IsLoading: true })
            return;
        Hud.HideSubtitles(true);
        LoadLevel(currentLevel);
    }

    private void LeaveEventLevel()
    {
        if (IsInXmasEvent())
            Hud.HideWinEvent();
        roundScores.CancelCalls(nameof(RoundScores.Show));
    }

    /// <summary>Restarts the chapter. From its second scene, that leads back to the first.</summary>
    public void ReloadLevel()
    {
        var first = Journey.Level.IsContinuation ? Journey.Level.Chapter : currentLevel;
        lessons.CancelCalls(nameof(Lessons.ShowHint));
        if (IsInXmasEvent())
        {
            Hud.HideWinEvent();
            AchievementsController.Instance.ShowLeaderboardFor("xmas", ScoreSpan.AllTime);
        }
        Hud.ForceHideObjective(true);
        DeveloperMode.WasUsed = false;
        foreach (var level in (ReadOnlySpan<int>)[first, currentLevel])
        {
            GameProgress.DeathsIn(level).Value = 0;
            VelornSave.DeleteKinePlayedKeysForLevel(level);
        }
        ResetCurrentLevelSecondsCounter(false);
        Journey.Restart();
        if (IsInStory)
            ForgetProgressInChapter();
        Hud.HideSubtitles(true);
        LoadLevel(first);
    }

    private void ForgetProgressInChapter()
    {
        GameProgress.Health.Forget();
        GameProgress.HealthPacks.Forget();
        GameProgress.TaserClips.Forget();
        if (Journey.Level.BeginsStory)
            GameProgress.OldChapter1.Forget();
    }

    internal void LoadLevel(int level)
    {
        var scene = GameScenes.OfLevel(level);
        if (FrontEnd is { } frontEnd)
            frontEnd.AsynchronousLoad((int)scene);
        else
            World.Scenes.Load(World.Scenes.Has(scene) ? scene : GameScene.Menu);
    }
}

namespace Velorn.Game.Levels;

/// <summary>
/// What a new game writes into the save, and a chapter that is begun anew, and whether a place in the story would be lost by it. Going on
/// writes nothing.
/// </summary>
internal static class StoryStart
{
    public const int LastChapter = 5;
    private const int FullTaser = 6;

    /// <summary>There is a game to go on with.</summary>
    public static bool HasGame => GameProgress.Level.Value > 0;

    /// <summary>The saved level exists in this edition, too.</summary>
    public static bool CanGoOn => HasGame && World.Current.Scenes.Has(GameScenes.OfLevel(GameProgress.Level.Value));

    /// <summary>The saved game is still in the first room.</summary>
    public static bool HasOnlyBegun => GameProgress.Level.Value == 1 && GameProgress.Checkpoint.Value is "" or Journey.StartCheckpoint;

    /// <summary>A new game would overwrite progress: in a later round also what was kept from those before.</summary>
    public static bool WouldLosePlace => HasGame && (!HasOnlyBegun || GameProgress.IsNewGamePlus.Value);

    /// <summary>A journey through the story takes the place of a single chapter that waits, but never that of another journey.</summary>
    public static bool CanJourneyWait => HasGame && (Session.IsSingleChapter
        ? !WaitingJourney.Exists && GameProgress.Level.Value < LastChapter
        : !WaitingJourney.Exists || WaitingJourney.IsSingleChapter);

    public static void BeginGame(bool keepsUpgrades)
    {
        Log.Info(keepsUpgrades ? "Requesting NEW GAME+" : "Requesting fresh NEW GAME");
        ForgetQuickSaves();
        GameProgress.Level.Value = 1;
        GameProgress.Checkpoint.Value = Journey.StartCheckpoint;
        GameProgress.IsNewGame.Value = true;
        GameProgress.IsNewGamePlus.Value = keepsUpgrades;
        GameProgress.KnowsJump.Value = false;
        LayDownEquipment();
        ForgetHealth();
        GameProgress.ForgetOldKeys();
        VelornSave.DeleteAllKinePlayedKeys();
        ForgetLastTime();
        if (keepsUpgrades)
            return;
        // What was found stays, and so does the number of deaths that achievements go by.
        GameProgress.DeathsInJourney = 0;
        GameProgress.HealthPacks.Forget();
        GameProgress.TaserClips.Forget();
        GameProgress.HasHealed.Forget();
        GameProgress.ForgetOldUpgrades();
        VelornSave.ResetAllUpgradeComputerUseStates();
    }

    /// <summary>From the chapter's beginning, or from a later place.</summary>
    public static void BeginChapter(Level level, string checkpoint)
    {
        var chapter = level.Number;
        ForgetQuickSaves();
        ForgetHealth();
        VelornSave.DeleteKinePlayedKeysForLevel(chapter);
        GameProgress.Checkpoint.Value = checkpoint;
        GameProgress.IsNewGamePlus.Value = StoryEnd.IsKnown;
        GameProgress.Ammo.Value = FullTaser;
        GameProgress.MostAmmo.Value = FullTaser;
        GameProgress.KnowsJump.Value = chapter > 1;
        GameProgress.IsShortWay.Value = checkpoint != Journey.StartCheckpoint || level.IsContinuation;
        // From a later place on, the deaths on the way there still count.
        if (checkpoint == Journey.StartCheckpoint)
            GameProgress.DeathsIn(chapter).Value = GameProgress.DeathsInJourney = 0;
        else
            PlayTimes.Current.Level = GameProgress.LevelTime.Value = 0;
        if (chapter == 1)
        {
            GameProgress.OldChapter1.Forget();
            GameProgress.WasAssisted.Forget();
        }
        GameProgress.SecondsPlayed.Value = 0;
        ForgetLastTime();
    }

    /// <summary>Whoever begins a round, whether new or the next, has nothing with him.</summary>
    public static void LayDownEquipment()
    {
        GameProgress.HasTaser.Value = GameProgress.HasJetPack.Value = GameProgress.HasBlowTorch.Value = GameProgress.HasSoulEffects.Value = false;
        GameProgress.WasAssisted.Forget();
    }

    public static void ForgetTimes()
    {
        for (var chapter = 1; chapter <= LastChapter; chapter++)
        {
            if (GameProgress.SecondsIn(chapter).IsSet)
                GameProgress.SecondsIn(chapter).Value = 0;
        }
    }

    public static void ForgetQuickSaves()
    {
        VelornSave.DeleteQuickSaveSaveForAllLevels();
        VelornSave.DeleteAutoSaveSaveForAllLevels();
    }

    /// <summary>What the chapters remember of the last time: how long it took, and what was said after deaths.</summary>
    private static void ForgetLastTime()
    {
        for (var chapter = 1; chapter <= LastChapter; chapter++)
            GameProgress.WordsAfterDeathIn(chapter).Forget();
        ForgetTimes();
    }

    private static void ForgetHealth()
    {
        GameProgress.Health.Forget();
        VelornSave.DeleteLevelKey(GameProgress.Health.Key);
    }
}

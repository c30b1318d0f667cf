/*
 * Holds the flags, achievement ids and counters that belong to the end of a level, and offers the
 * calls for finished levels, endings, bonus rooms and leaderboards. The methods have empty bodies:
 * a call returns at once, saves and loads nothing, and leaves these fields as they were. The
 * fields are plain storage without checks, so whoever sets an id or a flag here is responsible for
 * its value.
 */
namespace Velorn.Game.Player;

/// <summary>What a finished chapter or game brings: scores, achievements, and what is loaded next.</summary>
public sealed partial class Controls
{
    public bool beta;
    public bool demo;
    public string currentEndLevelAchievementID = "";
    public string currentEndLevelPerfectAchievementID = "";

    /// <summary>The cinematic of chapter 5 that brings the log.</summary>
    public SceneObject? logAppearKine;
    internal bool endedBeta;
    internal int numberOfGrassTilesFlipped;

    internal void NextLevel() { }

    public void ClearCurrentLBStats() { }

    public void UpdateLevelLeaderboard() { }

    public void UnlockEndAchievement() { }

    public void FinishedGameLoopEnding() { }

    public void FinishedGameTreeEnding() { }

    public void UnlockLoopEndGameAchievement() { }

    public void UnlockTreeEndGameAchievement() { }

    public void UnlockEndTreeAchievement() { }

    internal void FinishedBetaLoadMenu() { }

    public void FinishedGameLoadMenu() { }

    public void FinishedDemoLoadMenu() { }

    public void FinishLevel() { }

    internal void Chapter4FinalDialogs() { }

    public void SetBonusRoomCompletedForCurrentLevel(int _id) { }

    public void SetBonusRoomNotCompletedForCurrentLevel(int _id) { }

    public void SetBonusRoomCompletedState(int _level, int _id, bool _completedState) { }

    public void UpdateGrassTileAchievement() { }

    internal void LogAppearLevel5() { }

    public void UnlockAchievement(string _achievement) { }
}

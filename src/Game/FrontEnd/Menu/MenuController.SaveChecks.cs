namespace Velorn.Game.FrontEnd;

/// <summary>What the save allows: resuming, and extras for players who have finished the game.</summary>
public sealed partial class MenuController
{
    private bool m_hasGameToResume;

    /// <summary>The saved game is still in the first room.</summary>
    private bool hasOnlyBegun;
    private int m_levelToResume;
    private bool m_gameFinishedAtLeastOnce;

    public void CheckSaveForResume()
    {
        var level = GameProgress.Level.Value;
        var checkpoint = GameProgress.Checkpoint.Value;
        m_hasGameToResume = level > 0;
        hasOnlyBegun = level == 1 && checkpoint is "" or "Start";
        m_levelToResume = level;
    }

    /// <summary>A new game would overwrite progress: in a later round also what was kept from those before.</summary>
    private bool HasPlaceToLose => m_hasGameToResume && (!hasOnlyBegun || GameProgress.IsNewGamePlus.Value);

    /// <summary>A journey through the story takes the place of a single chapter that waits, but never that of another journey.</summary>
    private bool CanJourneyWait => m_hasGameToResume
        && (m_inChapterMode ? !WaitingJourney.Exists && m_levelToResume < LastChapter : !WaitingJourney.Exists || WaitingJourney.IsSingleChapter);

    public void CheckSaveForFinished() => m_gameFinishedAtLeastOnce = GameProgress.HasFinished.IsSet;

    public bool HasGameToResume() => m_hasGameToResume;

    /// <summary>The saved level exists in this edition.</summary>
    public bool GameToResumeIsValid() => World.Scenes.Has(GameScenes.OfLevel(m_levelToResume));

    /// <summary>Offered only when the player has had the taser, to give nothing away.</summary>
    public bool KnowsTaser() => GameFinishedOnce() || GameProgress.HasHadTaser;

    /// <summary>He has seen one of the two endings.</summary>
    public bool KnowsOneEnding => GameProgress.HasSeenLoopEnding.Value != GameProgress.HasSeenTreeEnding.Value && World.Scenes.Has(GameScene.Level5);

    /// <summary>A journey waits. Where it is a way to the other ending, "take the other way" leads to it.</summary>
    public bool HasOtherJourney => WaitingJourney.Exists && !(KnowsOneEnding && WaitingJourney.IsOtherWay);

    /// <summary>The choice of chapters would give nothing away.</summary>
    public bool KnowsWholeStory => GameFinishedOnce() || DebugMode;

    public bool GameFinishedOnce() =>
        m_gameFinishedAtLeastOnce || GameProgress.HasFinishedChapter4.Value;
}

namespace Velorn.Game.FrontEnd;

/// <summary>What the save allows: going on, and what only those may who have finished the game.</summary>
public sealed partial class MenuController
{
    private bool m_hasGameToResume;

    /// <summary>Somebody has woken in the first cell, and come no further.</summary>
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

    /// <summary>The story would go on somewhere, and what begins anew takes that place.</summary>
    private bool HasPlaceToLose => m_hasGameToResume && !hasOnlyBegun;

    public void CheckSaveForFinished() => m_gameFinishedAtLeastOnce = GameProgress.HasFinished.IsSet;

    public bool HasGameToResume() => m_hasGameToResume;

    /// <summary>The saved level is part of this edition.</summary>
    public bool GameToResumeIsValid() => World.Scenes.Has(GameScenes.OfLevel(m_levelToResume));

    /// <summary>Before that its colours would only tell what is still to come.</summary>
    public bool KnowsTaser() => GameFinishedOnce() || GameProgress.HasTaser.Value;

    /// <summary>Nothing would be given away by a choice of chapters.</summary>
    public bool KnowsWholeStory => GameFinishedOnce() || m_debug || DebugMode;

    public bool GameFinishedOnce() =>
        m_gameFinishedAtLeastOnce || GameProgress.HasFinishedChapter4.Value;

    /// <summary>The player's birth year is known.</summary>
    public bool HasBirthdate() => GameProgress.BirthYear.Value != "";
}

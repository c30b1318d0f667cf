namespace Velorn.Game.FrontEnd;

/// <summary>Extras for players who have finished the game.</summary>
public sealed partial class MenuController
{
    private bool m_gameFinishedAtLeastOnce;

    public void CheckSaveForFinished() => m_gameFinishedAtLeastOnce = GameProgress.HasFinished.IsSet;

    /// <summary>Offered only when the player has had the taser, to give nothing away.</summary>
    public bool KnowsTaser() => GameFinishedOnce() || GameProgress.HasHadTaser;

    /// <summary>The choice of chapters would give nothing away.</summary>
    public bool KnowsWholeStory => GameFinishedOnce() || DebugMode;

    public bool GameFinishedOnce() =>
        m_gameFinishedAtLeastOnce || GameProgress.HasFinishedChapter4.Value;
}

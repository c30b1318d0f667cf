/*
 * Fills a label with a page of best times, or switches its object off where they are not offered.
 * Enabling it schedules CheckIfShouldBeDisplayed, which picks the leaderboard and calls Refresh.
 * Refresh writes a waiting text and requests the scores, and OnMobileGPGScoresReceived replaces
 * that text with rows or a message. A change of language repeats the request, so that the texts
 * follow it.
 */
using System.Text;

namespace Velorn.Game.Devices;

/// <summary>
/// A board in a level with the best times of all players. Only shown to players who have finished the game or play for
/// time.
/// </summary>
public sealed class HallOfFameController : Component
{
    private const string OwnColour = "[2DFFA1]", OtherColour = "[A8FFFF]";

    public Label playersLabel = null!;
    public Label? titleLabel;

    /// <summary>Show the whole game's times instead of the chapter's.</summary>
    public bool entireGame;
    public string leaderboardID = "";
    public int maxScores = 30;

    protected override void OnEnable()
    {
        World.Texts.Changed += OnLanguageChanged;
        CallLater(nameof(CheckIfShouldBeDisplayed), 0.1f);
    }

    protected override void OnDisable() => World.Texts.Changed -= OnLanguageChanged;

    public void CheckIfShouldBeDisplayed()
    {
        var level = World.Scenes.Active();
        if (!AchievementsController.LoggedIn || !IsOfferedIn(level))
        {
            Object.SetActive(false);
            return;
        }
        leaderboardID = GetLeaderboardIDBasedOnLevel(level.Number);
        Refresh();
    }

    /// <summary>
    /// The whole game's board wins over the level's. "chapter1" is used when no scene is found for
    /// the level, or when the scene has no board.
    /// </summary>
    public string GetLeaderboardIDBasedOnLevel(int level) => entireGame
        ? Leaderboards.EntireGame
        : World.Scenes.Find(GameScenes.OfLevel(level))?.Board ?? "chapter1";

    public void Refresh()
    {
        SetTitle();
        playersLabel.Text = Utils.GetLoc("PleaseWait");
        AchievementsController.service.LoadScores(leaderboardID, ScoreSpan.AllTime, maxScores, OnMobileGPGScoresReceived);
    }

    public void OnMobileGPGScoresReceived(ScorePage page)
    {
        // The scores may arrive after the board has been destroyed, and then there is nothing left
        // to write to.
        if (!this.Exists())
            return;
        if (!page.IsValid)
        {
            playersLabel.Text = $"[FFD3D3]{Utils.GetLoc("ConnectionError")}[-]";
            return;
        }
        // A player's own score at rank 3 under the name "[X]Bob" becomes "[2DFFA1]3 | time |
        // XBob[-]" and a line break.
        var text = new StringBuilder();
        foreach (var score in page.Scores)
        {
            // Brackets would be read as markup.
            text.Append(score.IsOwn ? OwnColour : OtherColour).Append(score.Rank).Append(" | ").Append(Leaderboards.Show(page.Leaderboard, score.Value))
                .Append(" | ").Append(score.PlayerName.Replace("[", "").Replace("]", "")).Append("[-]\n");
        }
        playersLabel.Text = page.Scores.Count == 0 ? Utils.GetLoc("NoBestTimeFound") : text.ToString();
    }

    /// <summary>Without a leaderboard it is not decided yet whether the board is shown.</summary>
    private void OnLanguageChanged()
    {
        if (leaderboardID.Length > 0)
            Refresh();
    }

    private void SetTitle()
    {
        if (!titleLabel.Exists())
            return;
        titleLabel.Text = entireGame ? Utils.GetLoc("EntireGameTitle")
            : $"{AchievementsController.GetChapterTitle(-1, false)} | {AchievementsController.GetChapterName(-1, false)}";
    }

    /// <summary>
    /// One true condition is enough. The menu matters to the last one alone: without a current
    /// menu, neither IsSingleChapter nor a finished game counts.
    /// </summary>
    private static bool IsOfferedIn(Level level) => Session.KeepsUpgrades || Session.IsDeveloping
        || level.IsSeasonal
        || GameProgress.IsNewGamePlus.Value
        || IMenu.Current is { } menu && (Session.IsSingleChapter || menu.GameFinishedOnce());
}

/*
 * Lists the chapters as buttons, with a row of other best times below them. AddLists builds the
 * rows, and every best time label gets a GetLeaderboardBestTime that knows its board. Each time
 * the page is shown, OnShow collects these components, hands them to BestTimes and asks for a
 * refresh. A click on a chapter runs its command through ButtonController, as on other menu
 * buttons.
 */
using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>Starts any chapter from its beginning. For players who have finished the game.</summary>
public sealed class ChaptersPage : ListPage
{
    /// <summary>
    /// The position decides the chapter's number, which AddChapter uses for the scene, the
    /// leaderboard and the texts. The third entry becomes "Chapter 3", "Chapter3_Title" and
    /// "chapter3", so the order must not change. The name here is only that of the button's object.
    /// </summary>
    private static readonly (Command Command, string Name)[] chapters =
    [
        (Command.CHAPTER_1, "1_ChapterOne"), (Command.CHAPTER_2, "2_ChapterTwo"), (Command.CHAPTER_3, "3_ChapterThree"),
        (Command.CHAPTER_4, "4_ChapterFour"), (Command.CHAPTER_5, "5_ChapterFive"),
    ];

    public override string Title => "Chapters";

    public override MenuPlace Place => MenuPlace.Play;

    public override bool IsOffered => StoryEnd.MayBeTold || OptionsController.ShowDebugModeOption;

    public override Command Command => Command.CHAPTERS;

    public override MenuController.UIContext Context => MenuController.UIContext.CHAPTERS;

    protected override float RowGap => Theme.Gap;

    protected override void AddLists() => AddList(Title, list =>
    {
        foreach (var (i, (command, name)) in chapters.Index())
            AddChapter(list, i + 1, command, name);
        AddOtherBests(list);
    });

    protected override void OnShow()
    {
        base.OnShow();
        // Inactive objects are included, so labels in hidden rows are found too. Refresh takes no
        // argument, so the displays must be set before it.
        BestTimes.Displays = [.. Object.GetAllInChildren<GetLeaderboardBestTime>(includeInactive: true)];
        BestTimes.Refresh();
    }

    /// <summary>The player's best time or score on a leaderboard.</summary>
    private static void AddBest(SceneObject row, string leaderboard, float width, Vector2 at)
    {
        var best = row.AddLabel("Best time", "", new Vector2(width, 34), at, TextAlignment.Left);
        (best.FontSize, best.Overflow) = (Theme.SmallSize - 4, TextOverflow.Shrink);
        best.Object.Add<GetLeaderboardBestTime>(made => (made.leaderboardID, made.bestTimeLabel) = (leaderboard, best));
    }

    /// <summary>Below the chapters, those of the whole game and of the events.</summary>
    private static void AddOtherBests(SceneObject list)
    {
        var size = new Vector2(OptionRow.Size.X, 76);
        var row = list.AddSprite("Other best times", "Square", size, Theme.Ink.WithAlpha(0.82f)).Object;
        // The whole game's time is the longest text.
        (string Board, float From, float Until)[] columns =
            [(Leaderboards.EntireGame, 0, 0.44f), (Leaderboards.Halloween, 0.44f, 0.72f), (Leaderboards.Christmas, 0.72f, 1)];
        foreach (var (board, from, until) in columns)
        {
            // From and Until are parts of the row's width. With a row of 1000 and a gap of 20, the
            // column from 0.44 to 0.72 is 280 wide, which leaves 260 here and 240 for its labels.
            var width = (until - from) * size.X - Theme.Gap;
            // Positions count from the middle of the row, hence the "- 1". In the same example the
            // column's middle is at 0.08 * 1000 = 80, and half a gap moves it to 90.
            var x = (from + until - 1) / 2 * size.X + Theme.Gap / 2;
            var title = row.AddLabel("Title", "", new Vector2(width - Theme.Gap, 32), new Vector2(x, 14), TextAlignment.Left);
            (title.FontSize, title.Overflow) = (Theme.SmallSize, TextOverflow.Shrink);
            title.Reading(Leaderboards.TitleOf(board));
            AddBest(row, board, width - Theme.Gap, new Vector2(x, -16));
        }
    }

    private void AddChapter(SceneObject list, int number, Command command, string name)
    {
        var size = new Vector2(OptionRow.Size.X, 104);
        var button = list.AddButton(name, "", size).Object;
        var heading = button.Caption();
        (heading.FontSize, heading.Alignment, heading.Width) = (Theme.SmallSize, TextAlignment.Left, 200);
        // The 100 is half of the heading's width, so its left edge is two gaps inside the button.
        heading.Object.LocalPosition = new Vector3(-size.X / 2 + 2 * Theme.Gap + 100, 0, 0);
        heading.Reading($"Chapter {number}");
        var title = button.AddLabel("Title", "", new Vector2(400, 60), new Vector2(100, 12), TextAlignment.Left);
        title.FontSize = Theme.HeadingSize;
        title.Reading($"Chapter{number}_Title");
        AddBest(button, "chapter" + number, 400, new Vector2(100, -size.Y / 2 + 24));
        button.Add<ButtonController>(made => made.m_type = command);
        button.Add<CenterOnHover>();
        // The condition is passed as a function rather than as a result. A chapter whose scene is
        // not there keeps its row, but the row isn't offered.
        button.Add<OptionRow>(row => row.OfferWhen(() => World.Scenes.Has(GameScenes.OfLevel(number))));
    }
}

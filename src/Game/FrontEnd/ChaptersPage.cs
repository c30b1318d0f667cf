using Command = Velorn.Game.FrontEnd.ButtonController.Type;

namespace Velorn.Game.FrontEnd;

/// <summary>Starts any chapter from its beginning. For players who have finished the game.</summary>
public sealed class ChaptersPage : ListPage
{
    private static readonly (Command Command, string Name)[] chapters =
    [
        (Command.CHAPTER_1, "1_ChapterOne"), (Command.CHAPTER_2, "2_ChapterTwo"), (Command.CHAPTER_3, "3_ChapterThree"),
        (Command.CHAPTER_4, "4_ChapterFour"), (Command.CHAPTER_5, "5_ChapterFive"),
    ];

    public override string Title => "Chapters";

    public override MenuPlace Place => MenuPlace.Play;

    public override bool IsOffered => FrontEnd.KnowsWholeStory;

    public override Command Command => Command.CHAPTERS;

    public override MenuController.UIContext Context => MenuController.UIContext.CHAPTERS;

    protected override float RowGap => Theme.Gap;

    protected override void AddLists() => AddList(Title, list =>
    {
        foreach (var (i, (command, name)) in chapters.Index())
            AddChapter(list, i + 1, command, name);
    });

    protected override void OnShow()
    {
        base.OnShow();
        BestTimes.Displays = [.. Object.GetAllInChildren<GetLeaderboardBestTime>(includeInactive: true)];
        FrontEnd.RefreshLeaderboardsDisplay();
    }

    private static void AddBestTime(SceneObject button, int number, Vector2 size)
    {
        var best = button.AddLabel("Best time", "", new Vector2(400, 34), new Vector2(100, -size.Y / 2 + 24), TextAlignment.Left);
        best.FontSize = Theme.SmallSize - 4;
        best.Object.Add<GetLeaderboardBestTime>(made => (made.leaderboardID, made.bestTimeLabel) = ("chapter" + number, best));
    }

    private void AddChapter(SceneObject list, int number, Command command, string name)
    {
        var size = new Vector2(OptionRow.Size.X, 104);
        var button = list.AddButton(name, "", size).Object;
        var heading = button.Caption();
        (heading.FontSize, heading.Alignment, heading.Width) = (Theme.SmallSize, TextAlignment.Left, 200);
        heading.Object.LocalPosition = new Vector3(-size.X / 2 + 2 * Theme.Gap + 100, 0, 0);
        heading.Reading($"Chapter {number}");
        var title = button.AddLabel("Title", "", new Vector2(400, 60), new Vector2(100, 12), TextAlignment.Left);
        title.FontSize = Theme.HeadingSize;
        title.Reading($"Chapter{number}_Title");
        AddBestTime(button, number, size);
        button.Add<ButtonController>(made => made.m_type = command);
        button.Add<CenterOnHover>();
        button.Add<OptionRow>(row => row.OfferWhen(() => World.Scenes.Has(GameScenes.OfLevel(number))));
    }
}

namespace Velorn.Game.FrontEnd;

/// <summary>Any chapter of this edition from its beginning, for those who have finished the game.</summary>
public sealed class ChaptersPage : MenuPage
{
    private static readonly Vector2 rowSize = new(680, 104);
    private const float RowDistance = 104 + Theme.Gap;
    private const float Top = 320;

    private static readonly (ButtonController.Type Command, string Name)[] chapters =
    [
        (ButtonController.Type.CHAPTER_1, "1_ChapterOne"), (ButtonController.Type.CHAPTER_2, "2_ChapterTwo"),
        (ButtonController.Type.CHAPTER_3, "3_ChapterThree"), (ButtonController.Type.CHAPTER_4, "4_ChapterFour"),
        (ButtonController.Type.CHAPTER_5, "5_ChapterFive"),
    ];

    private ScrollView list = null!;
    private SceneObject back = null!;

    protected override SceneObject? FirstButton => list.Content!.Children.FirstOrDefault(row => row.Active)?.Children[0] ?? back;

    public static ChaptersPage Build(SceneObject frontEnd)
    {
        var page = new SceneObject("Chapters", frontEnd, active: false);
        page.Add<Panel>();
        GameTitle.BuildHeading(page, "Chapters");
        var holder = new SceneObject("Choices", page) { LocalPosition = new Vector3(0, Top, 0) };
        holder.Add<Area>(area => area.Size = rowSize);
        holder.Add<Anchors>(anchors => anchors.Left = new Anchor(GameTitle.Left));
        var list = holder.AddScrollView("ScrollPanel", new Vector2(rowSize.X + 40, chapters.Length * RowDistance),
            new Vector2(20, -chapters.Length * RowDistance / 2));
        list.Content!.Add<Grid>(grid => grid.CellHeight = RowDistance);
        foreach (var (i, (command, name)) in chapters.Index())
            AddChapter(list.Content!, i + 1, command, name);
        var back = holder.AddCommand(ButtonController.Type.BACK, "Back");
        return page.Add<ChaptersPage>(made => (made.list, made.back) = (list, back));
    }

    protected override void OnShow()
    {
        foreach (var (i, row) in list.Content!.Children.Index())
            row.SetActive(World.Scenes.Has(GameScenes.OfLevel(i + 1)));
        list.Content.Get<Grid>()!.LayOut();
        list.ResetPosition();
        var shown = list.Content.Children.Count(row => row.Active);
        back.LocalPosition = new Vector3((WidgetBuilding.ButtonSize.X - rowSize.X) / 2, -shown * RowDistance - Theme.RowHeight / 2 - Theme.Gap, 0);
    }

    private static void AddChapter(SceneObject content, int number, ButtonController.Type command, string name)
    {
        // Rows of a scroll view hang below its upper left corner.
        var row = new SceneObject(name + " row", content);
        var button = row.AddButton(name, "", rowSize, new Vector2(rowSize.X, -rowSize.Y) / 2).Object;
        var heading = button.FindChild("Label")!.Get<Label>()!;
        (heading.FontSize, heading.Alignment, heading.Width) = (Theme.SmallSize, TextAlignment.Left, 200);
        heading.Object.LocalPosition = new Vector3(-rowSize.X / 2 + 2 * Theme.Gap + 100, 0, 0);
        heading.Object.Add<LocalisedLabel>(text => text.Key = $"Chapter {number}");
        var title = button.AddLabel("Title", "", new Vector2(400, rowSize.Y), new Vector2(100, 0), TextAlignment.Left);
        title.FontSize = Theme.HeadingSize;
        title.Object.Add<LocalisedLabel>(text => text.Key = $"Chapter{number}_Title");
        button.Add<ButtonController>(made => made.m_type = command);
        button.Add<CenterOnHover>();
    }
}

namespace Velorn.Game.FrontEnd;

/// <summary>The list of achievements. Those that would reveal later parts of the game stay secret.</summary>
public sealed class AchievementsPage : ListPage
{
    private static readonly Vector2 rowSize = new(OptionRow.Size.X, 96);

    private Dictionary<string, AchievementState> states = [];
    private Label count = null!;

    public override string Title => "Achievements";

    public override MenuPlace Place => MenuPlace.Collection;

    public override bool IsOffered => AchievementsController.service.IsSignedIn;

    public override ButtonController.Type Command => ButtonController.Type.ACHIEVEMENTS;

    public override MenuController.UIContext Context => MenuController.UIContext.ACHIEVEMENTS_LIST;

    public override void Build()
    {
        base.Build();
        count = Object.AddLabel("Count", "", new Vector2(300, 50), new Vector2(0, -446), TextAlignment.Right);
        (count.FontSize, count.Colour, count.Shadow) = (Theme.TextSize, Theme.Dust, 0.8f);
        count.Object.Add<Anchors>(anchors => anchors.Right = new Anchor(GameTitle.Left, rowSize.X));
    }

    protected override void AddLists()
    {
        foreach (var group in Enum.GetValues<AchievementGroup>())
        {
            AddList("Achievements_" + group, list =>
            {
                foreach (var achievement in Achievements.All.Where(one => one.Group == group))
                    AddRow(list, achievement);
            });
        }
    }

    protected override void OnShow()
    {
        base.OnShow();
        AchievementsController.service.LoadAchievements(known =>
        {
            states = known.ToDictionary(state => state.Id);
            count.Text = $"{known.Count(state => state.IsComplete)} / {known.Count}";
            if (Object.Exists())
                RefreshRows();
        });
    }

    private void AddRow(SceneObject list, Achievement achievement)
    {
        var row = list.AddButton(achievement.Id, "", rowSize).Object;
        // As text, it changes colour with the highlighted row.
        var mark = row.AddLabel("Mark", "", new Vector2(60, 60), new Vector2(-rowSize.X / 2 + 48, 0));
        mark.FontSize = Theme.HeadingSize;
        var title = row.Caption();
        var width = rowSize.X - 285;
        // One line high: a long title gets smaller, and leaves the line below it free.
        (title.Alignment, title.Width, title.Height, title.Overflow) = (TextAlignment.Left, width, 44, TextOverflow.Shrink);
        title.Object.LocalPosition = new Vector3(-rowSize.X / 2 + 90 + width / 2, 18, 0);
        var text = row.AddLabel("Text", "", new Vector2(rowSize.X - 110, 36), new Vector2(35, -24), TextAlignment.Left);
        (text.FontSize, text.Overflow) = (Theme.SmallSize, TextOverflow.Shrink);
        var when = row.AddLabel("When", "", new Vector2(160, 36), new Vector2(rowSize.X / 2 - 100, 18), TextAlignment.Right);
        when.FontSize = Theme.SmallSize;
        row.Add<CenterOnHover>();
        row.Add<ButtonController>();
        row.Add<OptionRow>().Show(() =>
        {
            var state = states.GetValueOrDefault(achievement.Id);
            var isSecret = !state.IsComplete && achievement.IsSecretTo(Achievements.FurthestChapter);
            (mark.Text, mark.Colour) = isSecret ? (@"/Lock\", Theme.Line) : (@"/Star\", state.IsComplete ? Theme.Amber : Theme.Line);
            title.Text = Utils.GetLoc(isSecret ? "Achievement_Secret" : "Achievement_" + achievement.Id);
            text.Text = Utils.GetLoc(isSecret ? "Achievement_Secret_Text" : $"Achievement_{achievement.Id}_Text");
            // Only what is achieved is bright, so that it stands out in the list.
            title.Colour = text.Colour = when.Colour = state.IsComplete ? Theme.Bone : Theme.Dust;
            when.Text = state.IsComplete ? Utils.GetDay(state.Day)
                : achievement.Steps > 1 && !isSecret ? $"{MathF.Round((float)(state.Percent * achievement.Steps / 100))} / {achievement.Steps}" : "";
        });
    }
}

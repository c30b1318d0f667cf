namespace Velorn.Game.FrontEnd;

/// <summary>The loading page: the level's name, a progress bar, and an animated lodestar.</summary>
public sealed class LoadingPage : Component
{
    public const float ShowTime = 0.4f;
    private const float HideTime = 1;
    private const float BarTime = 0.2f;
    private const int OverHud = 35;

    /// <summary>Seconds for reading what was achieved.</summary>
    private const float ReadingTime = 2.5f;

    /// <summary>The part of the bar for building the scene and its light. What comes before is soon done.</summary>
    private const float ScenePart = 0.95f;

    /// <summary>The star's colour, as in the list of all achievements: in grey it would still be to do.</summary>
    private const string Reached = "FFB648";

    private static readonly Drawing ring = new(1, (painter, look) =>
    {
        Span<Vector2> places = stackalloc Vector2[48];
        for (var i = 0; i < places.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / places.Length);
            places[i] = look.Centre + new Vector2(cos * 0.46f, sin * 0.17f) * look.Width;
        }
        painter.Polyline(places, look.Width * 0.02f, look.Colour, close: true);
    });

    private static readonly Drawing sun = new(1, (painter, look) =>
    {
        painter.Glow(look.Area.Grown(-look.Width * 0.32f), look.Width, look.Width * 0.3f, look.Colour.WithAlpha(0.5f));
        painter.Circle(look.Centre, look.Width * 0.17f, look.Colour);
    });

    public ProgressBar m_loadingProgressBar = null!;
    public Label m_loadingProgressBarPercent = null!;

    private Sprite sheet = null!;
    private Label heading = null!;
    private Label title = null!;
    private Label achieved = null!;

    /// <summary>The colour of what an achievement is for.</summary>
    private string faint = "";

    /// <summary>How many achievements it tells, and since when.</summary>
    private (int Count, float Since) told;
    private SceneObject star = null!;
    private SceneObject[] rings = [];

    public bool IsShowing => Object.Active;

    /// <summary>From then on it tells nothing more, which could not be read: the level does.</summary>
    public bool IsLeaving { get; set; }

    /// <summary>Nothing on it is still to be read.</summary>
    public bool IsRead => told.Count == 0 || Time.RealNow - told.Since > ReadingTime;

    public static LoadingPage Build(SceneObject frontEnd)
    {
        var page = new SceneObject("Loading", frontEnd, active: false);
        page.Add<Panel>(panel => panel.Order = 50);
        var sheet = page.AddSprite("Sheet", "Square", new Vector2(8000, 4000), Theme.Ink);
        sheet.Object.Add<HitArea>();
        var heading = page.AddLabel("Heading", "", new Vector2(800, 50), new Vector2(0, 130));
        heading.Colour = Theme.Dust;
        var title = page.AddTitle("Title", "", new Vector2(800, 100), new Vector2(0, 60));
        (title.Alignment, title.Overflow) = (TextAlignment.Centre, TextOverflow.Shrink);
        Drawings.Add("LodestarRing", ring);
        Drawings.Add("Lodestar", sun);
        var star = page.AddSprite("Lodestar", "Lodestar", new Vector2(150), Theme.Amber).Object;
        var bar = page.AddProgressBar("Bar", new Vector2(720, 10), new Vector2(0, -60));
        var percent = bar.Object.AddLabel("Percent", "", new Vector2(200, 50), new Vector2(0, -50));
        (percent.FontSize, percent.Colour) = (Theme.SmallSize, Theme.Dust);
        var achieved = page.AddLabel("Achieved", "", new Vector2(1700, 300), new Vector2(0, -300), TextAlignment.Left);
        (achieved.LineHeight, achieved.Overflow) = (1.6f, TextOverflow.Shrink);
        return page.Add<LoadingPage>(made =>
        {
            made.achieved = achieved;
            (made.m_loadingProgressBar, made.m_loadingProgressBarPercent) = (bar, percent);
            (made.sheet, made.heading, made.title, made.star) = (sheet, heading, title, star);
            made.rings = [Ring(Theme.Bone), Ring(Theme.Amber)];
        });

        SceneObject Ring(Colour colour) => star.AddSprite("Ring", "LodestarRing", new Vector2(150), colour).Object;
    }

    protected override void OnEnable()
    {
        World.Stage.SceneAwaited = ShowScene;
        Raise(OverHud);
    }

    protected override void OnDisable()
    {
        World.Stage.SceneAwaited = null;
        Raise(GameTitle.PageOrder);
        if (told.Count > 0 && IsRead)
            InGameUIManager.Instance.achievementCard.Forget(told.Count);
        told = default;
        achieved.Text = "";
    }

    protected override void OnFrame()
    {
        TurnRings();
        if (heading.Text.Length > 0 && !IsLeaving)
            TellAchieved();
    }

    /// <summary>What the last chapter's end brought belongs to it, and would disturb the next one's beginning.</summary>
    private void TellAchieved()
    {
        string[] waiting = [.. InGameUIManager.Instance.achievementCard.Waiting];
        if (waiting.Length == told.Count)
            return;
        // One line for each, with what it is for: titles alone would read like one text.
        var lines = waiting.Select(id =>
            $"[{Reached}]/Star\\ [-]{Utils.GetLoc("Achievement_" + id)}   [{faint}]{Utils.GetLoc($"Achievement_{id}_Text")}[-]");
        achieved.Text = string.Join('\n', lines.Prepend($"[{faint}]{AchievementCard.Heading(waiting.Length)}[-]"));
        // In the middle as a whole.
        achieved.Object.LocalPosition = achieved.Object.LocalPosition with { X = (achieved.Width - achieved.TextSize.X) / 2 };
        told = (waiting.Length, Time.RealNow);
    }

    /// <summary>Shows the page above the HUD while it loads, so that the next level's HUD stays hidden.</summary>
    private void Raise(int order) => Object.GetInParents<InterfaceRoot>()?.Camera?.Order = order;

    public void Show()
    {
        if (!IsShowing)
        {
            IsLeaving = false;
            Name(null);
            Dress(InGameUIManager.Instance.fadeColour);
            m_loadingProgressBar.Object.SetActive(false);
        }
        Object.Appear(ShowTime);
    }

    public void Hide(bool atOnce) => Object.Disappear(atOnce ? 0 : HideTime);

    /// <summary>Shows the level's name; nothing for null.</summary>
    public void Name(int? chapter)
    {
        heading.Text = chapter == null ? "" : Utils.GetLoc($"Chapter {chapter}");
        title.Text = chapter == null ? "" : Utils.GetLoc($"Chapter{chapter}_Title");
        star.LocalPosition = new Vector3(0, chapter == null ? 70 : 240, 0);
    }

    /// <summary>Uses the colour to which the previous level faded out.</summary>
    private void Dress(Colour colour)
    {
        var isDark = colour == Colour.Black;
        sheet.Colour = isDark ? Theme.Ink : colour;
        heading.Colour = m_loadingProgressBarPercent.Colour = isDark ? Theme.Dust : Theme.Ink.WithAlpha(0.7f);
        title.Colour = achieved.Colour = isDark ? Theme.Bone : Theme.Ink;
        faint = isDark ? "9FB6B3" : "48585B";
    }

    public void ShowLoadingBar()
    {
        UpdateLoadingBar(0);
        var bar = m_loadingProgressBar.Object;
        bar.LocalScale = Vector3.Zero;
        bar.SetActive(true);
        bar.TweenScale(Vector3.One, BarTime);
    }

    /// <summary>The progress until the scene is built.</summary>
    public void UpdateLoadingBar(float progress) => ShowBar((1 - ScenePart) * Math.Clamp(progress, 0, 1));

    public void FillLoadingBar() => ShowBar(1);

    private void ShowScene(float part)
    {
        ShowBar(1 - ScenePart + ScenePart * part);
        TurnRings();
    }

    /// <summary>In real time, because the game's clock stops meanwhile.</summary>
    private void TurnRings()
    {
        var seconds = Environment.TickCount64 % 360_000 / 1000f;
        for (var i = 0; i < rings.Length; i++)
            rings[i].LocalAngles = new Vector3(0, 0, i == 0 ? 25 + 40 * seconds : 100 - 60 * seconds);
    }

    private void ShowBar(float progress)
    {
        m_loadingProgressBar.Value = progress;
        m_loadingProgressBarPercent.Text = MathF.Ceiling(100 * progress) + "%";
    }
}

using Velorn.Engine.Animation;

namespace Velorn.Game.FrontEnd;

/// <summary>What shows while a level is loaded: its name, and how far it is.</summary>
public sealed class LoadingPage : Component
{
    private const float ShowTime = 0.4f;
    private const float HideTime = 1;
    private const float BarTime = 0.2f;

    public ProgressBar m_loadingProgressBar = null!;
    public Label m_loadingProgressBarPercent = null!;

    private Label heading = null!;
    private Label title = null!;

    public bool IsShowing => Object.Active;

    public static LoadingPage Build(SceneObject frontEnd)
    {
        var page = new SceneObject("Loading", frontEnd, active: false);
        page.Add<Panel>(panel => panel.Order = 50);
        page.AddSprite("Sheet", "Square", new Vector2(8000, 4000), Theme.Ink).Object.Add<HitArea>();
        var heading = page.AddLabel("Heading", "", new Vector2(800, 50), new Vector2(0, 130));
        heading.Colour = Theme.Dust;
        var title = page.AddTitle("Title", "", new Vector2(800, 100), new Vector2(0, 60));
        (title.Alignment, title.Overflow) = (TextAlignment.Centre, TextOverflow.Shrink);
        var bar = page.AddProgressBar("Bar", new Vector2(720, 10), new Vector2(0, -60));
        var percent = bar.Object.AddLabel("Percent", "", new Vector2(200, 50), new Vector2(0, -50));
        (percent.FontSize, percent.Colour) = (Theme.SmallSize, Theme.Dust);
        return page.Add<LoadingPage>(made =>
        {
            (made.m_loadingProgressBar, made.m_loadingProgressBarPercent) = (bar, percent);
            (made.heading, made.title) = (heading, title);
        });
    }

    public void Show()
    {
        if (!IsShowing)
        {
            Name(null);
            m_loadingProgressBar.Object.SetActive(false);
        }
        Object.Appear(ShowTime);
    }

    public void Hide(bool atOnce) => Object.Disappear(atOnce ? 0 : HideTime);

    /// <summary>The level's name; none for what is no chapter.</summary>
    public void Name(int? chapter)
    {
        heading.Text = chapter == null ? "" : Utils.GetLoc($"Chapter {chapter}");
        title.Text = chapter == null ? "" : Utils.GetLoc($"Chapter{chapter}_Title");
    }

    public void ShowLoadingBar()
    {
        UpdateLoadingBar(0);
        var bar = m_loadingProgressBar.Object;
        bar.LocalScale = Vector3.Zero;
        bar.SetActive(true);
        bar.TweenScale(Vector3.One, BarTime);
    }

    public void UpdateLoadingBar(float progress)
    {
        progress = Math.Clamp(progress, 0, 1);
        m_loadingProgressBar.Value = progress;
        m_loadingProgressBarPercent.Text = MathF.Ceiling(100 * progress) + "%";
    }
}

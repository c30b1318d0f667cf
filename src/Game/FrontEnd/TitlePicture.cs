namespace Velorn.Game.FrontEnd;

/// <summary>
/// The menu's view as a still picture, for what comes before the menu: the first thing that anybody sees is the light, long before
/// the well around it is built. It goes along into the next scene, and leaves when the menu stands behind it.
/// </summary>
public sealed class TitlePicture : Component
{
    /// <summary>How long the menu's page takes to come to its place; a slow frame counts only in part.</summary>
    private const float Stay = 0.4f, SlowFrame = 0.05f;

    private const float FadeTime = 0.3f;

    private static Task<Texture>? ahead;

    private TextureWidget view = null!;
    private SceneEntry? home;
    private float passed;

    /// <summary>To be called as soon as the program starts: it is read while the window opens.</summary>
    public static void LoadAhead() => ahead = Task.Run(Load);

    private static Texture Load() => Texture.Load(Assets.PathOf("Pictures/Title.jpg"));

    /// <summary>To be called first: the rest of the page lies before the picture.</summary>
    public static void Build(SceneObject page)
    {
        page.KeepAcrossLoads();
        page.Add<Panel>();
        var view = page.AddWidget<TextureWidget>("View", new Vector2(Theme.PageWidth, Theme.PageHeight));
        view.Texture = ahead?.GetAwaiter().GetResult() ?? Load();
        ahead = null;
        view.Object.Add<Anchors>(anchors => (anchors.Left, anchors.Right, anchors.Bottom, anchors.Top) = (new Anchor(0), new Anchor(1), new Anchor(0), new Anchor(1)));
        page.Add<TitlePicture>(made => made.view = view);
    }

    protected override void OnFrame()
    {
        Fit();
        home ??= World.Scenes.Active;
        if (World.Scenes.Active == home || passed > Stay)
            return;
        Get<InterfaceRoot>()!.Camera!.Order = GameTitle.PageOrder + 1;
        passed += MathF.Min(Time.RealDelta, SlowFrame);
        if (passed > Stay)
            Object.TweenAlpha(0, FadeTime).Then(() => Object.Destroy());
    }

    /// <summary>The saved game still knows the page that the picture was on, which would keep 20 MB for it in memory.</summary>
    protected override void OnDestroy() => view.Texture = null;

    /// <summary>Fills the page, and is cut off at its sides as the view itself is in a narrow window.</summary>
    private void Fit()
    {
        var picture = view.Texture!;
        var shape = view.Width / view.Height * picture.Height / picture.Width;
        var seen = new Vector2(MathF.Min(shape, 1), MathF.Min(1 / shape, 1));
        view.Part = new Rect((1 - seen.X) / 2, (1 - seen.Y) / 2, seen.X, seen.Y);
    }
}

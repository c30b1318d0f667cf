namespace Velorn.Templates;

/// <summary>
/// The game's name. It is the first thing to be seen, while the save is read, and stays in its place when the
/// menu appears around it.
/// </summary>
internal static class GameTitle
{
    public const float Left = -760;

    public static void Build(SceneObject page)
    {
        var title = new SceneObject("Title", page) { LocalPosition = new(Left, 190, 0) };
        title.Add<Label>(label =>
        {
            (label.Font, label.FontSize, label.Spacing) = (Theme.DisplayFont, Theme.TitleSize * 1.9f, 0.32f);
            (label.Width, label.Height) = (900, label.FontSize * 1.4f);
            (label.Alignment, label.Pivot) = (TextAlignment.Left, new(0, 0.5f));
        });
        title.Add<LocalisedLabel>(localised => localised.Key = "Game_Title");
    }
}

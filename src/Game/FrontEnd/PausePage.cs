namespace Velorn.Game.FrontEnd;

/// <summary>What shows while the game is paused: on with it, back to the last checkpoint, or back to the menu.</summary>
public sealed class PausePage : Component
{
    private const float RowDistance = Theme.RowHeight + Theme.Gap;

    public static SceneObject Build(SceneObject frontEnd)
    {
        var page = new SceneObject("Pause", frontEnd, active: false);
        page.AddSprite("Dim", "Square", new Vector2(8000, 4000), Theme.Ink.WithAlpha(0.72f));
        var actions = page.Add<PausePage>();
        page.AddTitle("Title", "", new Vector2(800, 100), new Vector2(0, 210)).Alignment = TextAlignment.Centre;
        Localise(page.FindChild("Title")!, "Paused");
        var rows = new SceneObject("Choices", page);
        AddChoice(rows, actions, "Pause_Continue", nameof(Continue), 60).StartsHovered = true;
        AddChoice(rows, actions, "Pause_LastCheckpoint", nameof(LastCheckpoint), 60 - RowDistance);
        AddChoice(rows, actions, "Pause_Menu", nameof(Menu), 60 - 2 * RowDistance);
        return page;
    }

    private static KeyNavigation AddChoice(SceneObject rows, PausePage actions, string text, string action, float height)
    {
        var button = rows.AddButton(text, "", at: new Vector2(0, height));
        button.Clicked.Add(actions, action);
        Localise(button.Object.FindChild("Label")!, text);
        return button.Get<KeyNavigation>()!;
    }

    private static void Localise(SceneObject label, string key) => label.Add<LocalisedLabel>(text => text.Key = key);

    public void Continue() => MenuController.GetInstance()?.ResumeGame();

    public void LastCheckpoint()
    {
        MenuController.GetInstance()?.CancelAnyNextLevelLoading();
        Continue();
        Controls.Instance?.ReloadLevelWithLastCheckPoint();
    }

    public void Menu() => MenuController.GetInstance()?.ReturnToMainMenu();
}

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
        page.FindChild("Title")!.Add<LocalisedLabel>(title => title.Key = "Paused");
        AddChoice("Pause_Continue", nameof(Continue), 0).Get<KeyNavigation>()!.StartsHovered = true;
        AddChoice("Pause_LastCheckpoint", nameof(LastCheckpoint), 1);
        AddChoice("Pause_Menu", nameof(Menu), 2);
        return page;

        Button AddChoice(string text, string action, int row)
        {
            var choice = page.AddLocalisedButton(text, new Vector2(0, 60 - row * RowDistance));
            choice.Clicked.Add(actions, action);
            return choice;
        }
    }

    public void Continue() => MenuController.GetInstance()?.ResumeGame();

    public void LastCheckpoint()
    {
        MenuController.GetInstance()?.CancelAnyNextLevelLoading();
        Continue();
        Controls.Instance?.ReloadLevelWithLastCheckPoint();
    }

    public void Menu() => MenuController.GetInstance()?.ReturnToMainMenu();
}

using Velorn.Engine.Interface;
using Velorn.Scenes.Level1;

namespace Velorn.Scenes.Menu;

/// <summary>The menu, before the lodestar.</summary>
public sealed class MenuScene : Scene
{
    public override void Build(World world)
    {
        Level1Scene.SetAir(world);
        new SceneObject(world, "Utils").Add<Utils>();
        BuildView(world);

        // The front-end is made once and then kept.
        if (MenuController.GetInstance() == null)
        {
            var frontEnd = new SceneObject(world, "Front-end");
            frontEnd.Add<MenuController>();
            frontEnd.KeepAcrossLoads();
        }

        var front = new SceneObject(world, "MainMenu");
        front.Add<InterfaceRoot>();
        front.Add<InterfaceCamera>();
        BuildPage(front);
    }

    private static void BuildView(World world)
    {
        Well.Build(new SceneObject(world, "LevelDesign"));
        var eye = new SceneObject(world, "Eye");
        eye.Add<Camera>(camera => (camera.FieldOfView, camera.FarPlane) = (52, 160));

        // A minute of drifting, hardly to be noticed.
        eye.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Drift", loops: true)
            .Move("", (0, new(-7, 4, 42)), (32, new(-4, 7.5f, 46)), (64, new(-7, 4, 42)))
            .Turn("", (0, new(-2, -2, 0)), (32, new(2, -6, 0)), (64, new(-2, -2, 0))));
    }

    private static void BuildPage(SceneObject front)
    {
        var page = new SceneObject("Page", front);
        var actions = page.Add<StartPage>();
        GameTitle.Build(page);

        var first = Choice(page, actions, "NewGame", nameof(StartPage.NewGame), -40);
        if (StartPage.CanResume())
            first = Choice(page, actions, "Resume", nameof(StartPage.Resume), 50);
        Choice(page, actions, "Quit", nameof(StartPage.Quit), -130);
        first.Get<KeyNavigation>()!.StartsHovered = true;
    }

    private static SceneObject Choice(SceneObject page, StartPage actions, string text, string action, float height)
    {
        var choice = new SceneObject(text, page) { LocalPosition = new(GameTitle.Left, height, 0) };
        choice.Add<Sprite>(plate =>
        {
            (plate.Name, plate.Width, plate.Height) = ("Button", 420, 74);
            plate.Pivot = new(0, 0.5f);
        });
        choice.Add<Button>(button => button.Clicked.Add(actions, action));
        choice.Add<KeyNavigation>();
        var words = new SceneObject("Text", choice) { LocalPosition = new(30, 0, 0) };
        words.Add<Label>(label =>
        {
            (label.Width, label.Height) = (360, Theme.TextSize * 1.4f);
            (label.Alignment, label.Pivot) = (TextAlignment.Left, new(0, 0.5f));
        });
        words.Add<LocalisedLabel>(localised => localised.Key = text);
        return choice;
    }
}

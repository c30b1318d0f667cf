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
            frontEnd.Add<InterfaceRoot>();
            frontEnd.Add<InterfaceCamera>(camera => camera.Order = 20);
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
        eye.Add<Camera>(camera => (camera.FieldOfView, camera.FarPlane) = (46, 160));

        // A buttress keeps half of the picture dark, for the words. A minute of drifting, hardly to be noticed.
        eye.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Drift", loops: true)
            .Move("", (0, new(-13.1f, 2, 23)), (32, new(-13.1f, 5, 22.5f)), (64, new(-13.1f, 2, 23)))
            .Turn("", (0, new(-6, -3.5f, 0)), (32, new(-3, -4, 0)), (64, new(-6, -3.5f, 0))));
    }

    private static void BuildPage(SceneObject front)
    {
        var page = new SceneObject("Page", front);
        var actions = page.Add<StartPage>();

        GameTitle.Build(page);
        var choices = new List<(string Text, string Action)>
        {
            ("NewGame", nameof(StartPage.NewGame)), ("Quit", nameof(StartPage.Quit)),
        };
        if (StartPage.CanResume())
            choices.Insert(0, ("Resume", nameof(StartPage.Resume)));
        foreach (var (i, (text, action)) in choices.Index())
        {
            var choice = page.AddLocalisedButton(text, new(GameTitle.Left + WidgetBuilding.ButtonSize.X / 2, -20 - i * (Theme.RowHeight + Theme.Gap)));
            choice.Clicked.Add(actions, action);
            choice.Get<KeyNavigation>()!.StartsHovered = i == 0;
        }
    }
}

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

        // The front-end is only created once.
        if (MenuController.GetInstance() == null)
            AddSounds(FrontEndTemplate.Build(world));
    }

    private static void AddSounds(MenuController menu)
    {
        menu.showNewPageSound = Sound("DisplayShow");
        menu.hidePageSound = Sound("Cancel");
        menu.pressSound = Sound("Ok");
        menu.hoverSound = Sound("Hover");
        var settings = menu.pages.Of<OptionsPage>();
        settings.effectSample = Sample(menu, SoundGroup.Effects, AudioClip.Load("Sounds/Player/Jump1.ogg"));
        settings.voiceSample = Sample(menu, SoundGroup.Voices, DialogHolder.GetClip("WellDone"));
    }

    private static AudioSource Sample(MenuController menu, SoundGroup group, AudioClip? sound) =>
        new SceneObject($"{group} sample", menu.Object).Add<AudioSource>(source => (source.Group, source.Clip) = (group, sound));

    private static AudioClip Sound(string name) => AudioClip.Load($"Sounds/Interface/{name}.ogg");

    private static void BuildView(World world)
    {
        Well.Build(new SceneObject(world, "LevelDesign"));
        var eye = new SceneObject(world, "Eye");
        eye.Add<Camera>(camera => (camera.FieldOfView, camera.FarPlane) = (46, 160));

        // A buttress keeps the left side dark for the text. The camera drifts slowly.
        eye.Add<ClipPlayer>(player => player.PlaysOnEnable = true).Add(new AnimationClip("Drift", loops: true)
            .Move("", (0, new(-13.1f, 2, 23)), (32, new(-13.1f, 5, 22.5f)), (64, new(-13.1f, 2, 23)))
            .Turn("", (0, new(-6, -3.5f, 0)), (32, new(-3, -4, 0)), (64, new(-6, -3.5f, 0))));
    }
}

namespace Velorn.Scenes;

/// <summary>Says why this copy of the game ends: another one has the saved game.</summary>
public sealed class AlreadyRunningScene : Scene
{
    public override void Build(World world)
    {
        // The player's choice lies in the save, which is the other's.
        world.Texts.Choose(Localisation.SystemLanguage);
        new SceneObject(world, "Camera").Add<Camera>(camera => camera.Clear = CameraClear.Colour);
        var page = new SceneObject(world, "Page");
        GameTitle.MakePage(page);
        GameTitle.Build(page);
        var notice = TitleNotice.Build(page, isShown: true);
        notice.Text.Object.Add<LocalisedLabel>(text => text.Key = "AlreadyRunning");
        notice.Confirm.Clicked.Add(page.Add<Leaving>(), nameof(Leaving.Leave));
    }

    private sealed class Leaving : Component
    {
        /// <summary>Seconds to read it. Nobody may be there to press the button.</summary>
        private const float Patience = 20;

        protected override void OnStart() => CallLater(nameof(Leave), Patience);

        public void Leave() => World.Quit();
    }
}

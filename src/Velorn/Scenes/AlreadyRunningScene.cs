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
        page.Add<InterfaceRoot>();
        page.Add<InterfaceCamera>();
        GameTitle.Build(page);
        var reason = page.AddLabel("Reason", "", new(1200, 120), new(GameTitle.Left + 600, 0), TextAlignment.Left);
        reason.Object.Add<LocalisedLabel>(text => text.Key = "AlreadyRunning");
        var leave = page.AddLocalisedButton("OK", new(GameTitle.Left + WidgetBuilding.ButtonSize.X / 2, -140));
        leave.Get<KeyNavigation>()!.StartsHovered = true;
        leave.Clicked.Add(page.Add<Leaving>(), nameof(Leaving.Leave));
    }

    private sealed class Leaving : Component
    {
        /// <summary>Seconds to read it. Nobody may be there to press the button.</summary>
        private const float Patience = 20;

        protected override void OnStart() => CallLater(nameof(Leave), Patience);

        public void Leave() => World.Quit();
    }
}

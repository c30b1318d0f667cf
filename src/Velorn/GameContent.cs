using Velorn.Game.Services.Local;
using Velorn.Scenes;
using Velorn.Scenes.Bonus;
using Velorn.Scenes.Christmas;
using Velorn.Scenes.Editor;
using Velorn.Scenes.Endless;
using Velorn.Scenes.Halloween;
using Velorn.Scenes.Level1;
using Velorn.Scenes.Level2;
using Velorn.Scenes.Level3;
using Velorn.Scenes.Level4;
using Velorn.Scenes.Level5;
using Velorn.Scenes.Menu;
using Velorn.Scenes.TreeEnding;

namespace Velorn;

/// <summary>Everything that the engine finds by name: the scenes in their order, and the templates that the game builds while it runs.</summary>
public static class GameContent
{
    public static void AddTo(World world)
    {
        GameLayers.Apply(world.Physics);
        AddPlayers();
        AddScenes(world);
        AddTemplates(world);
    }

    /// <summary>Several people can each have a game of their own on this computer.</summary>
    private static void AddPlayers()
    {
        var players = new LocalGamesService();
        players.Screens = new PlayerScreens(players);
        AchievementsController.service = players;
    }

    private static void AddScenes(World world)
    {
        world.Scenes.Add(GameScene.Boot, () => new BootScene());
        world.Scenes.Add(GameScene.Menu, () => new MenuScene());
        world.Add(Chapter1.Level, () => new Level1Scene());
        world.Add(Chapter2.Level, () => new Level2Scene());
        world.Add(Chapter3.Level, () => new Level3Scene());
        world.Add(Chapter4.Level, () => new Level4Scene());
        world.Add(Chapter5.Level, () => new Level5Scene());
        world.Add(LastMorning.Level, () => new TreeEndingScene());
        world.Add(EditorLevel.Level, () => new LevelEditorScene());
        world.Add(Gallery.Level, () => new BonusScene());
        world.Add(HalloweenScene.Level, () => new HalloweenScene());
        world.Add(ChristmasScene.Level, () => new ChristmasScene());
        world.Add(EndlessScene.Level, () => new EndlessScene());
    }

    private static void AddTemplates(World world)
    {
        world.Templates.Add("Templates/System/InputActionsSingleton", made =>
        {
            made.Add<DeviceFollower>();
            made.Add<SaveView>();
            made.Add<InputActionsSingleton>();
        });
        world.Templates.Add("Templates/System/MusicManager", MusicPlayer);
        world.Templates.Add(TaserPreview.Template, TaserHand.BuildPreview);
        world.Templates.Add(SoulOverlay.Path, SoulOverlay.Build);
        world.Templates.Add("Templates/Activable/Flower", Keepsakes.Flower);
        world.Templates.Add(FlowerCall.Template, Keepsakes.FlowerCall);
        world.Templates.Add(HudTemplate.Path, hud =>
        {
            HudTemplate.Build(hud);
            HudSounds.AddTo(hud.Get<InGameUIManager>()!);
        });
    }

    private static void MusicPlayer(SceneObject made)
    {
        var ears = made.Add<AudioListener>();
        made.Add<MusicManager>(music => (music.m_audioListener, music.m_menuMusicClip) = (ears, AudioClip.Load("Music/Menu.ogg")));
    }
}

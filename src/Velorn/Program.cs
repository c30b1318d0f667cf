using Velorn;
using Velorn.Engine.Desktop;
using Velorn.Scenes;
using Velorn.Scenes.Yard;

// Another scene can be tried out by its name: "velorn Level1", "velorn DeviceYard".
return DesktopGame.Run("Velorn", world =>
{
    GameContent.AddTo(world);
    world.Scenes.Add(GameScene.MovementCourse, () => new MovementCourse());
    world.Scenes.Add(GameScene.DeviceYard, () => new DeviceYard());
    world.Scenes.Load(args is [var scene] ? scene : nameof(GameScene.Boot));
}, refuse: world =>
{
    world.Scenes.Add("AlreadyRunning", () => new AlreadyRunningScene());
    world.Scenes.Load("AlreadyRunning");
});

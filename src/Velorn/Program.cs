using Velorn;
using Velorn.Engine.Desktop;

return DesktopGame.Run("Velorn", world =>
{
    GameContent.AddTo(world);
    world.Scenes.Load(0);
});

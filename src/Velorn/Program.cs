using Velorn;
using Velorn.Engine.Desktop;
using Velorn.Scenes;

// Another scene can be tried out by its name: "velorn Level1", "velorn MovementCourse".
return DesktopGame.Run("Velorn", world =>
{
    GameContent.AddTo(world);
    // Among the chapters it would be taken for the next one.
    if (args is ["MovementCourse"])
        world.Scenes.Add("MovementCourse", () => new MovementCourse());
    world.Scenes.Load(args is [var scene] ? scene : "Boot");
});

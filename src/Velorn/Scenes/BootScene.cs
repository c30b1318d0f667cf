namespace Velorn.Scenes;

/// <summary>Black, while the save is read. The save store itself leads on to the menu.</summary>
public sealed class BootScene : Scene
{
    public override void Build(World world)
    {
        new SceneObject(world, "Utils").Add<Utils>();
        new SceneObject(world, "Save").Add<VelornSave>();
        new SceneObject(world, "Boot gate").Add<OBBManager>();
        new SceneObject(world, "Camera").Add<Camera>(camera => camera.Clear = CameraClear.Colour);
    }
}

namespace Velorn.Gallery;

/// <summary>One room with each kind of thing that can be drawn, for tests, figures and the eye.</summary>
public sealed class GalleryScene : Scene
{
    public override void Build(World world)
    {
        var eye = new SceneObject(world, "Eye") { Position = new Vector3(0, 1.7f, -6) };
        eye.Add<Camera>();
    }
}

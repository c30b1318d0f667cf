namespace Velorn.Engine.Scenes;

/// <summary>A scene is a class that builds its objects.</summary>
[Shared]
public abstract class Scene
{
    /// <summary>
    /// Work that can be done while another scene is still shown (reading models and sounds), in small steps,
    /// one a frame. It must leave the running scene alone.
    /// </summary>
    public virtual IEnumerable<object?> Prepare() => [];

    public abstract void Build(World world);
}

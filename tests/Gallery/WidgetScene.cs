namespace Velorn.Gallery;

/// <summary>The page of all widgets.</summary>
public sealed class WidgetScene : Scene
{
    public override void Build(World world) => _ = new WidgetGallery(world);
}

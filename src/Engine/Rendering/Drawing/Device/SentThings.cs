namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Lists the textures and meshes with a copy on the device. Many are cached for the whole run, so their copies would add up
/// with each chapter; they are deleted between two scenes.
/// </summary>
internal sealed class SentThings
{
    private readonly List<WeakReference<Texture>> textures = [];
    private readonly List<WeakReference<Mesh>> meshes = [];

    /// <summary>Counts the scenes.</summary>
    public int Round { get; private set; }

    public void Add(Texture texture) => textures.Add(new WeakReference<Texture>(texture));

    public void Add(Mesh mesh) => meshes.Add(new WeakReference<Mesh>(mesh));

    public void SceneBegins() => Round++;

    /// <summary>Once a scene is prepared, nobody asks for the pixels of what was sent before another one comes.</summary>
    public void PackTextures() => Parallel.ForEach(textures, static known =>
    {
        if (known.TryGetTarget(out var texture))
            texture.Pack();
    });

    /// <summary>Deletes the textures' copies that were not used since the scene began. They are uploaded again when needed.</summary>
    public void ForgetTextures(GraphicsContext context) =>
        textures.RemoveAll(known =>
        {
            if (!known.TryGetTarget(out var texture) || texture.Gpu is not { } gpu)
                return true;
            // Keep those that only exist on the device, and those that 2D drawing refers to.
            if (gpu.Round == Round || !texture.CanBeSent || gpu.Surface != null || gpu.Picture != null)
                return false;
            context.Release(texture);
            return true;
        });

    /// <summary>
    /// The same for meshes. They share pages, so what a scene leaves in them has to go before the next one's come: a few that stay
    /// would keep all pages.
    /// </summary>
    public void ForgetMeshes(GraphicsContext context) =>
        meshes.RemoveAll(known =>
        {
            if (!known.TryGetTarget(out var mesh) || mesh.Gpu is not { } gpu)
                return true;
            if (gpu.Round == Round)
                return false;
            context.Release(mesh);
            return true;
        });
}

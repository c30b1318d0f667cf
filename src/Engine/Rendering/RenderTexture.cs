namespace Velorn.Engine.Rendering;

/// <summary>
/// A texture that is drawn instead of read: by a camera (<c>Camera.Target</c>), or in 2D between
/// <see cref="GraphicsContext.Begin2D(RenderTexture)"/> and <see cref="GraphicsContext.End2D"/>.
/// </summary>
public sealed class RenderTexture : Texture
{
    public RenderTexture(int width, int height)
        : base(width, height) => Wrap = TextureWrap.Clamp;

    /// <summary>Releases what was drawn on it.</summary>
    internal void ForgetDrawn() => Gpu?.Release(this);
}

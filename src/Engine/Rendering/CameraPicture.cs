namespace Velorn.Engine.Rendering;

/// <summary>A camera's picture in memory.</summary>
/// <param name="Distances">How far ahead of the camera each pixel lies, in metres, row by row from the top.</param>
public sealed record CameraPicture(Texture Colours, float[] Distances);

/// <summary>A requested picture, which is rendered with the next frame.</summary>
internal sealed record PictureWish(Camera Camera, RenderTexture Texture, Action<CameraPicture>? Taken);

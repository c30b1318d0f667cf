namespace Velorn.Engine.Rendering;

/// <summary>What a camera saw at one moment, in memory.</summary>
/// <param name="Distances">How far ahead of the camera each pixel lies, in metres, row by row from the top.</param>
public sealed record CameraPicture(Texture Colours, float[] Distances);

/// <summary>A wish for one, which the next drawn frame fulfils.</summary>
internal sealed record PictureWish(Camera Camera, RenderTexture Texture, Action<CameraPicture>? Taken);

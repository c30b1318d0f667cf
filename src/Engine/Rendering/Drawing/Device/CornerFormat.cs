using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>How the device reads the corners of a kind of meshes.</summary>
/// <param name="Size">In bytes.</param>
/// <param name="Describe">Tells it to the device, for the bound buffer.</param>
internal sealed record CornerFormat(int Size, Action<GL> Describe);

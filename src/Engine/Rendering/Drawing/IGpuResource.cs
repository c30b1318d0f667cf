using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>Something on the graphics device that goes when nothing in memory refers to it any more.</summary>
internal interface IGpuResource
{
    void Delete(GL gl);
}

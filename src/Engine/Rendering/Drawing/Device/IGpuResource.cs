using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>A resource of the graphics device, released after its owner's garbage collection.</summary>
internal interface IGpuResource
{
    void Delete(GL gl);
}

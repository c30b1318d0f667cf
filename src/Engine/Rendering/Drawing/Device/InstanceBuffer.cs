using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>What the things drawn together bring along, filled anew for each picture.</summary>
internal sealed class InstanceBuffer(GL gl) : IDisposable
{
    private readonly uint buffer = gl.GenBuffer();

    public void Bind() => gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);

    public void Fill(ReadOnlySpan<Instance> instances)
    {
        Bind();
        gl.BufferData(BufferTargetARB.ArrayBuffer, instances, BufferUsageARB.StreamDraw);
    }

    public void Dispose() => gl.DeleteBuffer(buffer);
}

using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// The triangles of a picture that may be seen, for software drawing: chosen anew for each picture, between corners that stay as they are.
/// </summary>
internal sealed class ChosenTriangles(GL gl) : IDisposable
{
    private readonly uint buffer = gl.GenBuffer();
    private int[] indices = new int[1 << 16];
    private int count;

    public void Clear() => count = 0;

    /// <summary>Room for so many corners at most.</summary>
    public Span<int> Ask(int most)
    {
        if (count + most > indices.Length)
            Array.Resize(ref indices, Math.Max(indices.Length * 2, count + most));
        return indices.AsSpan(count, most);
    }

    /// <summary>Keeps so many of those that were written there.</summary>
    public (int First, int Count) Keep(int written)
    {
        count += written;
        return (count - written, written);
    }

    /// <summary>Hands them to the device.</summary>
    public void Send()
    {
        // A vertex array that is still bound would take this buffer for its own.
        gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, buffer);
        gl.BufferData(BufferTargetARB.CopyWriteBuffer, (ReadOnlySpan<int>)indices.AsSpan(0, count), BufferUsageARB.StreamDraw);
    }

    /// <summary>To the bound vertex array.</summary>
    public void Bind() => gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, buffer);

    public void Dispose() => gl.DeleteBuffer(buffer);
}

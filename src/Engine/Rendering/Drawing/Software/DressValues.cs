using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// The values of dresses, one after the other, in a texture: see <see cref="ValuePlaces"/>. Software drawing reads them later, when it
/// fills in the pixels of what wears them, and straight from our memory.
/// </summary>
internal sealed unsafe class DressValues : IDisposable
{
    public static readonly ValuePlaces Places = new("dressValues", "dress", new()
    {
        ["colour"] = (0, "xyzw"),
        ["polish"] = (1, "xyzw"),
        ["emission"] = (2, "xyzw"),
        ["probePlace"] = (3, "xyz"), ["probeStrength"] = (3, "w"),
        ["probeLow"] = (4, "xyz"), ["probeBlur"] = (4, "w"),
        ["probeHigh"] = (5, "xyz"), ["sunLooks"] = (5, "w"),
        ["lampPlace"] = (6, ""),
        ["lampLight"] = (10, ""),
        ["lampAim"] = (14, ""),
        ["toShadow"] = (18, "xyzw"),
    });

    /// <summary>The texture's pixels for each of them.</summary>
    private const int Width = 22;

    /// <summary>No texture of that kind may have more than 65,536 pixels. A frame needs a few hundred dresses.</summary>
    private const int Count = 2048;

    private readonly GL gl;
    private readonly uint buffer, texture;
    private readonly Vector4* pixels;

    /// <summary>Reached when the device has drawn all that wears the first or the second half of them.</summary>
    private readonly nint[] drawn = new nint[2];

    private int last;

    public DressValues(GL gl)
    {
        this.gl = gl;
        const int size = Count * Width * 16;
        buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.TextureBuffer, buffer);
        const uint kind = (uint)(MapBufferAccessMask.WriteBit | MapBufferAccessMask.PersistentBit | MapBufferAccessMask.CoherentBit);
        gl.BufferStorage(BufferStorageTarget.TextureBuffer, size, null, kind);
        pixels = (Vector4*)gl.MapBufferRange(BufferTargetARB.TextureBuffer, 0, size, kind);
        texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.TextureBuffer, texture);
        gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, buffer);
    }

    public void Use()
    {
        gl.ActiveTexture(TextureUnit.Texture0 + Units.DressValues);
        gl.BindTexture(TextureTarget.TextureBuffer, texture);
    }

    /// <summary>Begins the next dress.</summary>
    /// <returns>Where it begins in the texture.</returns>
    public int Next()
    {
        last = (last + 1) % Count;
        if (last % (Count / 2) == 0)
            ChangeHalf(last == 0 ? 0 : 1);
        return last * Width;
    }

    /// <returns>Whether the value belongs to a dress.</returns>
    public bool Put(string name, ReadOnlySpan<float> numbers) => Places.Put(name, numbers, new Span<Vector4>(pixels + last * Width, Width));

    public void Dispose()
    {
        foreach (var half in drawn)
            gl.DeleteSync(half);
        gl.DeleteTexture(texture);
        gl.DeleteBuffer(buffer);
    }

    private void ChangeHalf(int next)
    {
        drawn[1 - next] = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        if (drawn[next] == 0)
            return;
        gl.ClientWaitSync(drawn[next], SyncObjectMask.Bit, ulong.MaxValue);
        gl.DeleteSync(drawn[next]);
        drawn[next] = 0;
    }
}

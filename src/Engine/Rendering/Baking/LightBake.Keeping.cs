using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>What took long to work out, as bytes: for the next run of the game.</summary>
internal sealed partial class LightBake
{
    /// <summary>Gives what writes it all down. That takes a while and may be done beside the game, whatever changes meanwhile.</summary>
    private Action<MemoryStream> Writer()
    {
        // Light thrown from wall to wall belongs to the lamps as they were.
        var (glows, thrownBack) = (lamps.ConvertAll(lamp => lamp.Glow), gathered.ToArray());
        var numbers = lamps.Index().ToDictionary(one => one.Item, one => one.Index);
        var shares = surfaces.ConvertAll(surface => surface.Lamps);
        var (ways, replaced, openness) = (seen, standIns, open);
        return bytes =>
        {
            // Growing bit by bit would leave many times as much memory behind.
            bytes.Capacity = ways.Length * sizeof(int) * 2;
            Write<int>([shares.Count, numbers.Count, openness.Length]);
            Write<int>(ways);
            Write<int>(replaced);
            Write<Half>([.. openness.Select(part => (Half)part)]);
            Write<Vector3>([.. glows]);
            Write<Half>([.. MemoryMarshal.Cast<Vector3, float>(thrownBack).ToArray().Select(light => (Half)light)]);
            foreach (var ofSurface in shares)
            {
                Write<int>([ofSurface.Length]);
                foreach (var share in ofSurface)
                {
                    Write<int>([numbers[share.Lamp], share.At.Length]);
                    Write<int>(share.At);
                    Write<float>(share.Parts);
                }
            }

            void Write<T>(ReadOnlySpan<T> values) where T : struct => bytes.Write(MemoryMarshal.AsBytes(values));
        };
    }

    /// <summary>Takes over what an earlier run has worked out. False when it does not fit.</summary>
    private bool TryRead(ReadOnlySpan<byte> bytes)
    {
        try
        {
            Read(bytes);
            return true;
        }
        catch (Exception error) when (error is InvalidDataException or ArgumentException or OverflowException)
        {
            Log.Warn($"The kept light of this scene does not fit: {error.Message}");
            foreach (var surface in surfaces)
                surface.Lamps = [];
            return false;
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Read(ReadOnlySpan<byte> bytes)
    {
        if (!Take<int>(3, ref bytes).SequenceEqual([surfaces.Count, lamps.Count, places.Length]))
            throw new InvalidDataException("it is that of another scene");
        Check(Take<int>(seen.Length, ref bytes), SeesUnknown, places.Length).CopyTo(seen);
        Check(Take<int>(standIns.Length, ref bytes), 0, places.Length).CopyTo(standIns);
        var openness = Take<Half>(open.Length, ref bytes);
        for (var i = 0; i < open.Length; i++)
            open[i] = (float)openness[i];
        var glows = Take<Vector3>(lamps.Count, ref bytes);
        var light = Take<Half>(gathered.Length * 3, ref bytes);
        for (var i = 0; i < gathered.Length; i++)
            gathered[i] = new Vector3((float)light[i * 3], (float)light[i * 3 + 1], (float)light[i * 3 + 2]);
        foreach (var surface in surfaces)
        {
            surface.Lamps = new LampShare[Check(Take<int>(1, ref bytes), 0, lamps.Count + 1)[0]];
            for (var i = 0; i < surface.Lamps.Length; i++)
            {
                var head = Take<int>(2, ref bytes);
                var lamp = lamps[Check(head[..1], 0, lamps.Count)[0]];
                var at = Check(Take<int>(head[1], ref bytes), 0, surface.Count).ToArray();
                surface.Lamps[i] = new LampShare(lamp, surface, at, Take<float>(at.Length, ref bytes).ToArray());
            }
        }
        Connect();
        for (var i = 0; i < lamps.Count; i++)
        {
            if (Vector3.DistanceSquared(glows[i], lamps[i].Glow) > 1e-6f)
            {
                AddUpAll();
                return;
            }
        }
        ForAllSurfaces(AddLamps);
        ForAllSurfaces(Throw);
        ForAllSurfaces(Write);
    }

    private static ReadOnlySpan<T> Take<T>(int count, ref ReadOnlySpan<byte> bytes) where T : unmanaged
    {
        var length = checked(count * Unsafe.SizeOf<T>());
        if (length < 0 || length > bytes.Length)
            throw new InvalidDataException("it is cut short");
        var taken = MemoryMarshal.Cast<byte, T>(bytes[..length]);
        bytes = bytes[length..];
        return taken;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static ReadOnlySpan<int> Check(ReadOnlySpan<int> values, int least, int end)
    {
        foreach (var value in values)
        {
            if (value < least || value >= end)
                throw new InvalidDataException("it points to what is not there");
        }
        return values;
    }
}

using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>What took long to work out, as a file: for the next run of the game.</summary>
internal sealed partial class LightBake
{
    /// <summary>Gives what writes it all down. That takes a while and may be done beside the game, whatever changes meanwhile.</summary>
    private Action<SealedWriter> Writer()
    {
        // Light thrown from wall to wall belongs to the lamps as they were.
        var (glows, thrownBack) = (lamps.ConvertAll(lamp => lamp.Glow), HalvesOf(gathered));
        var numbers = lamps.Index().ToDictionary(one => one.Item, one => one.Index);
        var shares = surfaces.ConvertAll(surface => surface.Lamps);
        var (looks, replaced, openness) = (seen, standIns, open);
        return file =>
        {
            file.Write<int>([shares.Count, numbers.Count, openness.Length]);
            file.Write<int>(looks);
            file.Write<int>(replaced);
            file.Write<float>(openness);
            file.Write<Vector3>([.. glows]);
            file.Write<Half>(thrownBack);
            foreach (var ofSurface in shares)
            {
                file.Write<int>([ofSurface.Length]);
                foreach (var share in ofSurface)
                {
                    file.Write<int>([numbers[share.Lamp], share.At.Length]);
                    file.Write<int>(share.At);
                    file.Write<float>(share.Parts);
                }
            }
        };
    }

    /// <summary>Takes over what an earlier run has worked out, together with the glow that the lamps had then.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Read(SealedReader file, Vector3[] glows)
    {
        var head = new int[3];
        file.Read<int>(head);
        if (!head.SequenceEqual([surfaces.Count, lamps.Count, pointCount]))
            throw new InvalidDataException("It is that of another scene");
        ReadNumbers(file, seen, SeesUnknown, pointCount);
        ReadNumbers(file, standIns, 0, pointCount);
        file.Read<float>(open);
        file.Read<Vector3>(glows);
        foreach (var surface in surfaces)
        {
            var light = new Half[surface.Count * 3];
            file.Read<Half>(light);
            for (var i = 0; i < surface.Count; i++)
                gathered[surface.First + i] = new Vector3((float)light[i * 3], (float)light[i * 3 + 1], (float)light[i * 3 + 2]);
        }
        foreach (var surface in surfaces)
        {
            surface.Lamps = new LampShare[ReadNumber(file, lamps.Count + 1)];
            for (var i = 0; i < surface.Lamps.Length; i++)
            {
                var lamp = lamps[ReadNumber(file, lamps.Count)];
                var at = new int[ReadNumber(file, surface.Count + 1)];
                var parts = new float[at.Length];
                ReadNumbers(file, at, 0, surface.Count);
                file.Read<float>(parts);
                surface.Lamps[i] = new LampShare(lamp, surface, at, parts);
            }
        }
    }

    private static int ReadNumber(SealedReader file, int end)
    {
        Span<int> number = [0];
        ReadNumbers(file, number, 0, end);
        return number[0];
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void ReadNumbers(SealedReader file, Span<int> numbers, int least, int end)
    {
        file.Read(numbers);
        foreach (var number in numbers)
        {
            if (number < least || number >= end)
                throw new InvalidDataException("It points to what is not there");
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static Half[] HalvesOf(Vector3[] light)
    {
        var halves = new Half[light.Length * 3];
        for (var i = 0; i < light.Length; i++)
            (halves[i * 3], halves[i * 3 + 1], halves[i * 3 + 2]) = ((Half)light[i].X, (Half)light[i].Y, (Half)light[i].Z);
        return halves;
    }
}

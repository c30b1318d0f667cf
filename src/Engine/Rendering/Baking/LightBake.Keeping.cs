/*
 * Writes the computed light as sections and reads it back. The first section holds the glow of the
 * lamps, and each one after it the data of one surface, in the order of Scene.FirstSurfaces.
 * Lengths that follow from the scene are not stored, so the function from Writer and the Read
 * methods must agree on order, types and sizes. Indices are checked on reading, and one out of
 * range ends the load with an InvalidDataException.
 */
using System.Runtime.CompilerServices;
using System.Runtime.ExceptionServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>Saves the computed light to a file, for the next run of the game.</summary>
internal sealed partial class LightBake
{
    /// <summary>Saves the computed light for the next run.</summary>
    public void Keep(KeptLight? kept, BackgroundWork background)
    {
        if (isNew)
            kept?.Keep(fingerprint, Writer(), background);
        // Cleared even when kept is null, so another call saves nothing until isNew is set again.
        isNew = false;
    }

    /// <summary>Returns a function that writes the data. It can run on another thread while the game goes on.</summary>
    private Action<SealedWriter> Writer()
    {
        var surfaces = Scene.FirstSurfaces;
        // The reflected light depends on the lamps' present state, so copy both now.
        var (glows, thrownBack) = (Scene.Lamps.ConvertAll(lamp => lamp.Glow), table.Gathered.ToArray());
        // Lamps are stored by their position in Scene.Lamps, so that list must have the same order
        // when the file is read.
        var numbers = Scene.Lamps.Index().ToDictionary(one => one.Item, one => one.Index);
        // Forget gives a surface a new array instead of changing the old one, so the arrays taken
        // here keep their shares.
        var shares = Array.ConvertAll(surfaces, surface => surface.Lamps);
        // Only references are taken here, so the contents must not change until the file is
        // written.
        var (rays, replaced, openness) = (table.Seen, table.StandIns, table.Open);
        return file =>
        {
            file.Write<Vector3>([.. glows]);
            file.EndSection();
            foreach (var (i, surface) in surfaces.Index())
            {
                var (first, count) = (surface.First, surface.Count);
                file.Write<SmallIndex>(rays.AsSpan(first * LightTable.RaysPerPoint, count * LightTable.RaysPerPoint));
                file.Write<short>(replaced.AsSpan(first, count));
                file.Write<SmallPart>(openness.AsSpan(first, count));
                file.Write<SmallLight>(thrownBack.AsSpan(first, count));
                file.Write<bool>(surface.Shade.IsShaded);
                file.Write<int>([shares[i].Length]);
                foreach (var share in shares[i])
                {
                    // Read takes these two as single numbers, the lamp first.
                    file.Write<int>([numbers[share.Lamp], share.At.Length]);
                    file.Write<int>(share.At);
                    file.Write<float>(share.Parts);
                }
                file.EndSection();
            }
        };
    }

    /// <summary>Loads the light of an earlier run, with the lamps' brightness at that time.</summary>
    private void Read(SealedReader file, Vector3[] glows)
    {
        // One section for the glows and one for each surface: 3 surfaces need 4 sections.
        if (file.Count != Scene.FirstSurfaces.Length + 1)
            throw new InvalidDataException("It is that of another scene");
        file.Read(0, content => content.Read<Vector3>(glows));
        try
        {
            // Surfaces are read in parallel, so their ranges in the table must not overlap.
            Parallel.For(0, Scene.FirstSurfaces.Length, i => file.Read(i + 1, content => Read(content, Scene.FirstSurfaces[i])));
        }
        catch (AggregateException several)
        {
            // Parallel.For wraps what its steps throw. The first inner exception is passed on with
            // its stack trace, so callers can catch the InvalidDataException itself.
            ExceptionDispatchInfo.Throw(several.InnerException!);
        }
    }

    /// <summary>Whether the lamps are as bright as in that run.</summary>
    private bool HaveSameGlow(Vector3[] glows)
    {
        for (var i = 0; i < glows.Length; i++)
        {
            // The distance is squared, so lamps may differ by up to 0.001.
            if (Vector3.DistanceSquared(glows[i], Scene.Lamps[i].Glow) > 1e-6f)
                return false;
        }
        return true;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void Read(SealedContent content, BakedSurface surface)
    {
        var (first, count) = (surface.First, surface.Count);
        content.Read(table.Seen.AsSpan(first * LightTable.RaysPerPoint, count * LightTable.RaysPerPoint));
        for (var i = first * LightTable.RaysPerPoint; i < (first + count) * LightTable.RaysPerPoint; i++)
            Check(table.Seen[i], LightTable.SeesUnknown, Scene.Space.Points);
        content.Read(table.StandIns.AsSpan(first, count));
        for (var i = 0; i < count; i++)
            Check(i + table.StandIns[first + i], 0, count);
        content.Read(table.Open.AsSpan(first, count));
        content.Read(table.Gathered.Slice(first, count));
        content.Read<bool>(surface.Shade.IsShaded = new bool[Scene.Sun == null ? 0 : surface.Layout.Patches.Length]);
        // The end is excluded, hence the + 1: with 5 lamps, 0 to 5 shares are accepted.
        var shares = new LampShare[ReadNumber(content, Scene.Lamps.Count + 1)];
        for (var i = 0; i < shares.Length; i++)
        {
            var lamp = Scene.Lamps[ReadNumber(content, Scene.Lamps.Count)];
            var at = new int[ReadNumber(content, count + 1)];
            var parts = new float[at.Length];
            ReadNumbers(content, at, 0, count);
            content.Read<float>(parts);
            shares[i] = new LampShare(lamp, surface, at, parts);
        }
        surface.Begin(shares);
    }

    private static int ReadNumber(SealedContent content, int end)
    {
        Span<int> number = [0];
        ReadNumbers(content, number, 0, end);
        return number[0];
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void ReadNumbers(SealedContent content, Span<int> numbers, int least, int end)
    {
        content.Read(numbers);
        foreach (var number in numbers)
            Check(number, least, end);
    }

    private static void Check(int number, int least, int end)
    {
        if (number < least || number >= end)
            throw new InvalidDataException("It points to what is not there");
    }
}

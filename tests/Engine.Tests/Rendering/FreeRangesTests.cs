/*
 * Takes and returns random ranges of a 1000-long FreeRanges, checking each against a plain list of
 * those still held. In the end all go back and the whole is asked for at once, which works only if
 * neighbours have been joined again.
 */
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Tests.Rendering;

public class FreeRangesTests
{
    [Fact]
    public void Pieces_never_overlap_and_all_that_comes_back_is_one_again()
    {
        const int count = 1000;
        var (ranges, random) = (new FreeRanges(count), new Random(5));
        var taken = new List<(int First, int Count)>();
        for (var i = 0; i < 5000; i++)
        {
            // A refused request gives a negative number and falls through to the other branch,
            // which gives a range back.
            if (random.Next(3) > 0 && random.Next(120) is var wanted && ranges.Take(wanted) is >= 0 and var first)
            {
                Assert.InRange(first + wanted, 0, count);
                Assert.DoesNotContain(taken, other => first < other.First + other.Count && other.First < first + wanted);
                taken.Add((first, wanted));
            }
            else if (taken.Count > 0)
            {
                var at = random.Next(taken.Count);
                ranges.GiveBack(taken[at].First, taken[at].Count);
                taken.RemoveAt(at);
            }
        }
        foreach (var (first, length) in taken)
            ranges.GiveBack(first, length);
        Assert.Equal((0, -1), (ranges.Take(count), ranges.Take(1)));
    }
}

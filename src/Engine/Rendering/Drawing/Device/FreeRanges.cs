namespace Velorn.Engine.Rendering.Drawing;

/// <summary>Shares out the places of a long row in pieces, and takes them back.</summary>
internal sealed class FreeRanges(int count)
{
    /// <summary>In order, and never touching each other.</summary>
    private readonly List<(int First, int Count)> free = [(0, count)];

    /// <summary>The first of so many places side by side; -1 when there are not as many.</summary>
    public int Take(int wanted)
    {
        if (wanted == 0)
            return 0;
        var at = free.FindIndex(range => range.Count >= wanted);
        if (at < 0)
            return -1;
        var (first, left) = free[at];
        if (left == wanted)
            free.RemoveAt(at);
        else
            free[at] = (first + wanted, left - wanted);
        return first;
    }

    public void GiveBack(int first, int returned)
    {
        if (returned == 0)
            return;
        var at = free.FindIndex(range => range.First > first);
        at = at < 0 ? free.Count : at;
        if (at < free.Count && free[at].First == first + returned)
        {
            returned += free[at].Count;
            free.RemoveAt(at);
        }
        if (at > 0 && free[at - 1].First + free[at - 1].Count == first)
            free[at - 1] = (free[at - 1].First, free[at - 1].Count + returned);
        else
            free.Insert(at, (first, returned));
    }
}

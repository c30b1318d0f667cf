namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// Each point sends out a few rays only, and those around it send theirs other ways: together they look into all. So each takes the mean
/// of what its neighbours have found.
/// </summary>
internal static class Neighbours
{
    /// <summary>Within squares of this many points a side, all look different ways.</summary>
    public const int Square = 4;

    /// <summary>The neighbours that a point shares with, along a row or across it: two on either side.</summary>
    public static (int From, int To) Around(int at, int count) => (Math.Max(0, Math.Min(at - 2, count - Square)), Math.Min(count - 1, Math.Max(at + 2, Square - 1)));

    /// <summary>
    /// What one of them counts. The outermost look the same ways, so they share. Beyond the rim there are none, and those that look the
    /// same ways on this side count in their place: else the rim would be blotchy.
    /// </summary>
    public static float ShareOf(int neighbour, int at, int count)
    {
        return Near(neighbour - at) + (neighbour < Square ? Near(neighbour - Square - at) : 0) + (neighbour >= count - Square ? Near(neighbour + Square - at) : 0);

        static float Near(int apart) => Math.Abs(apart) switch { 0 or 1 => 1, 2 => 0.5f, _ => 0 };
    }
}

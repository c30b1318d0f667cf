using System.Runtime.CompilerServices;

namespace Velorn.Engine.Rendering.Baking;

/// <summary>
/// Where light comes from along a row of points: the three parts of each direction, and how much comes from there. Equal parts lie
/// side by side, so that four points can be compared to others at a time.
/// </summary>
/// <param name="room">For four numbers of each point, and of those around the row.</param>
internal readonly ref struct WayRow(Span<float> room)
{
    private const int Four = 4;

    private readonly Span<float> numbers = room;

    /// <summary>One more before the first point, and up to three after the last.</summary>
    public static int RoomFor(int points) => (points / Four + 2) * Four;

    /// <summary>From one part to the next.</summary>
    private int Step => numbers.Length / Four;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Set(int at, Vector4 x, Vector4 y, Vector4 z, Vector4 length)
    {
        x.CopyTo(numbers[(at + 1)..]);
        y.CopyTo(numbers[(Step + at + 1)..]);
        z.CopyTo(numbers[(Step * 2 + at + 1)..]);
        length.CopyTo(numbers[(Step * 3 + at + 1)..]);
    }

    public float LengthAt(int at) => numbers[Step * 3 + at + 1];

    public void Turn(int at, Vector3 way) => (numbers[at + 1], numbers[Step + at + 1], numbers[Step * 2 + at + 1]) = (way.X, way.Y, way.Z);

    /// <summary>Nothing is before the first point, which is compared to the second instead.</summary>
    public void Close() => (numbers[0], numbers[Step], numbers[Step * 2]) = (numbers[2], numbers[Step + 2], numbers[Step * 2 + 2]);

    /// <summary>The same part of four directions: 0 to 2, or 3 for how much comes from there.</summary>
    /// <param name="from">Counted from the one before the first point.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public Vector4 Part(int which, int from) => new(numbers[(Step * which + from)..]);
}

namespace Velorn.Scenes.TreeEnding;

/// <summary>Pebbles that lie around something. Each heap of neighbours is drawn by itself, so that those out of view take no time.</summary>
internal sealed class Pebbles(int heaps)
{
    private readonly MeshBuilder[] built = [.. Enumerable.Range(0, heaps).Select(_ => new MeshBuilder())];

    /// <param name="turn">The way to it from the middle.</param>
    /// <param name="number">Any: gives it its shape.</param>
    public void Add(Vector3 at, float turn, float size, int number)
    {
        var high = size * 0.6f;
        // Nobody looks at them from below.
        var underside = new Plane(Vector3.UnitY, high / 2 - at.Y);
        built[(int)(turn / MathF.Tau * heaps) % heaps].Add(Forms.Boulder(new(size * 1.3f, high, size), number % 7, around: 7, up: 4), at, Angles.FromEuler(0, number * 83, 0), underside);
    }

    public void Lay(SceneObject parent, Vector3 middle)
    {
        foreach (var heap in built)
            parent.Fine("Pebbles", heap.Build("Pebbles", isMeasured: false), [Rocks.Weathered], middle);
    }
}

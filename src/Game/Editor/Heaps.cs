using EditorObjectInfo = Velorn.Game.Editor.LevelEditorController.EditorObjectInfo;

namespace Velorn.Game.Editor;

/// <summary>
/// Finds things that stand inside each other. The editor lets nobody build that, but a file may hold a heap of them, which
/// would bring the game to a halt.
/// </summary>
internal static class Heaps
{
    /// <summary>Files may have been made by other rules, so a few are allowed.</summary>
    private const int MostInside = 2;

    /// <summary>Half of this part of its size counts, so that neighbours may touch.</summary>
    private const float InnerPart = 0.8f;

    /// <summary>Leaves out the things that stand in several others of their kind.</summary>
    public static OrderedDictionary<string, EditorObjectInfo> Without(OrderedDictionary<string, EditorObjectInfo> objects, Func<string, Placeable?> find)
    {
        var left = new OrderedDictionary<string, EditorObjectInfo>();
        var places = new Dictionary<Placeable, List<Bounds>>();
        foreach (var (name, info) in objects)
        {
            if (find(info.sourceObjName) is { } kind)
            {
                if (!places.TryGetValue(kind, out var taken))
                    places[kind] = taken = [];
                var place = PlaceOf(kind, info);
                // Cubes push each other away, which takes long.
                if (IsCrowded(place, taken, kind.Family == Family.Cube ? 0 : MostInside))
                    continue;
                taken.Add(place);
            }
            left.Add(name, info);
        }
        return left;
    }

    private static bool IsCrowded(in Bounds place, List<Bounds> taken, int most)
    {
        var count = 0;
        foreach (var other in taken)
        {
            if (other.Overlaps(place) && ++count > most)
                return true;
        }
        return false;
    }

    private static Bounds PlaceOf(Placeable kind, EditorObjectInfo info) =>
        Bounds.Around(Vector3.Zero, kind.Size * Vector3.Abs(info.scale) * (InnerPart / 2))
            .Transformed(Matrix4x4.CreateFromQuaternion(Angles.FromEuler(info.euler) * kind.Upright) * Matrix4x4.CreateTranslation(info.position));
}

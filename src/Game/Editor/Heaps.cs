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

    /// <summary>Leaves out the things that stand in several others of their kind, and cubes that stand in anything.</summary>
    public static OrderedDictionary<string, EditorObjectInfo> Without(OrderedDictionary<string, EditorObjectInfo> objects, Func<string, Placeable?> find)
    {
        var places = new Dictionary<Placeable, List<Bounds>>();
        var crowded = new HashSet<EditorObjectInfo>();
        // Cubes come last, as they push everything away, which takes long.
        foreach (var (info, kind) in objects.Values.Select(info => (info, find(info.sourceObjName))).OrderBy(one => one.Item2?.Family == Family.Cube))
        {
            if (kind == null)
                continue;
            if (!places.TryGetValue(kind, out var taken))
                places[kind] = taken = [];
            var place = PlaceOf(kind, info);
            if (kind.Family == Family.Cube ? places.Any(one => one.Key.Stands == null && IsCrowded(place, one.Value, 0)) : IsCrowded(place, taken, MostInside))
                crowded.Add(info);
            else
                taken.Add(place);
        }
        return new(objects.Where(one => !crowded.Contains(one.Value)));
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

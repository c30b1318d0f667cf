namespace Velorn.Engine.Scenes;

/// <summary>The named layers of scene objects, 32 at most. Masks choose them in ray casts, cameras and lights.</summary>
public static class Layers
{
    public const int All = -1;

    /// <summary>The layer that rays and casts pass through unless their mask asks for it.</summary>
    public const int IgnoreRaycast = 1;

    /// <summary>What rays and casts meet when no mask is given.</summary>
    public const int Hittable = ~(1 << IgnoreRaycast);

    private static readonly List<string> names = ["Default", "Ignore Raycast"];

    /// <summary>Makes a layer known; defining it again changes nothing.</summary>
    public static int Define(string name)
    {
        var index = names.IndexOf(name);
        if (index >= 0)
            return index;
        if (names.Count == 32)
            throw new InvalidOperationException($"No room for layer {name}");
        names.Add(name);
        return names.Count - 1;
    }

    public static int Index(string name)
    {
        var index = names.IndexOf(name);
        return index >= 0 ? index : throw new ArgumentException($"There is no layer {name}");
    }

    public static int Mask(params ReadOnlySpan<string> layers)
    {
        var mask = 0;
        foreach (var layer in layers)
            mask |= 1 << Index(layer);
        return mask;
    }

    public static bool Contains(int mask, int layer) => (mask & (1 << layer)) != 0;
}

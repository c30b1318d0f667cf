using Velorn.Engine.Interface.Glyphs;

namespace Velorn.Engine.Interface;

/// <summary>The requested size and colour of a drawing, and its highlight (0 to 1).</summary>
public readonly record struct DrawingLook(float Width, float Height, Colour Colour, float Highlight)
{
    public Rect Area => new(0, 0, Width, Height);

    public Vector2 Centre => new(Width / 2, Height / 2);
}

/// <summary>A vector drawing. Only its highlight may reach beyond its area: anything else out there would be left behind when it moves.</summary>
/// <param name="Aspect">Its width as a part of its height; 0 when it fills any shape.</param>
/// <param name="FillsWhole">A bar's filling keeps its round ends: it is drawn shorter, not cut off.</param>
public sealed record Drawing(float Aspect, Action<Painter, DrawingLook> Draw, bool FillsWhole = false);

/// <summary>
/// The drawings that sprites and labels show by name: plates, icons, and a sign for every key, mouse button and
/// gamepad control ("Keyboard_Space", "XboxOne_Left Trigger").
/// </summary>
public static class Drawings
{
    private static readonly Dictionary<string, Drawing?> known = [];

    static Drawings()
    {
        Plates.AddTo(Add);
        Icons.AddTo(Add);
    }

    /// <summary>Adds a drawing, or replaces the one of the same name.</summary>
    public static void Add(string name, Drawing drawing) => known[name] = drawing;

    public static bool Has(string name) => Find(name) != null;

    public static Drawing? Find(string name)
    {
        if (!known.TryGetValue(name, out var drawing))
            known[name] = drawing = KeyGlyphs.Find(name) ?? PadGlyphs.Find(name);
        return drawing;
    }

    /// <summary>Width as a part of the height, for a place in a text.</summary>
    internal static float Aspect(string name) => Find(name) is { Aspect: > 0 } drawing ? drawing.Aspect : 1;
}

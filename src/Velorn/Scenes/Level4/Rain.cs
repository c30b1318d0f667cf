/*
 * Makes windows with rain on them and the sound of rain. A window is a frame around two panels, a
 * glowing sky and the water in front of it, and no real view lies behind it. Both materials are
 * static, so the windows share them and a change to one shows in all of them.
 */
namespace Velorn.Scenes.Level4;

/// <summary>Rain, heard everywhere in this chapter and visible at the windows.</summary>
internal static class Rain
{
    /// <summary>A wet window at dusk. It faces against its z axis, like a panel.</summary>
    public static SceneObject Window(SceneObject parent, Vector3 at, Vector3 angles, Vector2 size)
    {
        const float Frame = 0.09f;
        var window = parent.Group("Rainy window", at);
        window.LocalAngles = angles;
        // As the window faces against z, the larger z lies further back: the sky at 0.03 is behind
        // the water at 0.02.
        window.Fine("Sky", Shapes.Panel(size.X, size.Y), [sky], new(0, 0, 0.03f));
        window.Fine("Water", Shapes.Panel(size.X, size.Y), [water], new(0, 0, 0.02f));
        // The uprights are longer by one Frame, so they end level with the outer edges of the
        // rails and fill the corners.
        foreach (var side in (ReadOnlySpan<int>)[-1, 0, 1])
            window.Detail("Upright", Shapes.BevelledBox(Frame, size.Y + Frame, 0.08f, 0.015f), Natural.Wood, new(side * size.X / 2, 0, 0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            window.Detail("Rail", Shapes.BevelledBox(size.X, Frame, 0.08f, 0.015f), Natural.Wood, new(0, side * size.Y / 2, 0));
        // The middle rail is thinner and less deep than the others, so the middle upright stands
        // out in front of it.
        window.Detail("Rail", Shapes.BevelledBox(size.X, 0.05f, 0.06f, 0.01f), Natural.Wood);
        return window;
    }

    public static void Sound(SceneObject room, Vector3 at, float reach, float volume = 1) => room.Hum("Ambience/Rain", at, reach, volume, reach / 3);

    private static readonly Material sky = new("Rainy sky")
    {
        Colour = Palette.Hex("14121E"), Emission = Memory.DuskLight * 0.75f, HasReflections = false,
        EmissionMap = Surfaces.Make("Rainy sky", (u, v) => new SurfacePoint(0.6f + 0.35f * TileNoise.Cloud(u, v, 3, 4, 12) + 0.1f * v, 0, 1), 128).Colour,
        TextureScale = new(0.4f),
    };

    /// <summary>Drops that run down a pane, each with a trail.</summary>
    public static readonly Material water = new("Running water")
    {
        Shading = Shading.Decal, Colour = Palette.Hex("D8DCF4"), TextureScale = new(0.8f),
        Texture = Surfaces.Make("Running water", (u, v) =>
        {
            // Three and seven whole waves fit between v = 0 and 1, so the shift is the same at
            // both ends and the trails meet where the texture repeats. Fractions would leave a
            // seam.
            var winding = u + 0.012f * MathF.Sin(v * MathF.Tau * 3) + 0.006f * MathF.Sin(v * MathF.Tau * 7);
            var run = TileNoise.Spots(winding, v, 42, 3, 3);
            var drop = TileNoise.Spots(u, v, 56, 4);
            // Zero where both patterns stay below their thresholds, so most of a pane can stay
            // clear. Trails add up to 0.3 and drops up to 0.4, together at most 0.7.
            return new SurfacePoint(1, 0, 0.3f * Smoothing.SmoothStep(0.62f, 0.85f, run) + 0.4f * Smoothing.SmoothStep(0.74f, 0.84f, drop));
        }).Colour,
    };
}

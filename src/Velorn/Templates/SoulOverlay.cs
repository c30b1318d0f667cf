namespace Velorn.Templates;

/// <summary>The overlay for the changed state in chapter 5: pale and grey, with noise and dark moments.</summary>
public static class SoulOverlay
{
    public const string Path = "Templates/GUI/SoulEffects";

    public static void Build(SceneObject overlay)
    {
        overlay.Add<Panel>(layer => layer.Order = -10);
        Cover(overlay, "Pale", pale);
        Cover(overlay.Group("SnowHolder"), "Snow", snow);
        Cover(overlay.Group("Black"), "Cover", null);
        // These two cover all else on the page, too.
        foreach (var name in (ReadOnlySpan<string>)["SnowHolder", "Black"])
            overlay.FindChild(name)!.Add<Panel>(layer => layer.Order = 1);
    }

    /// <summary>Wider than any window.</summary>
    private static void Cover(SceneObject parent, string name, Texture? picture)
    {
        var size = new Vector2(4200, 1400);
        if (picture == null)
            parent.AddSprite(name, "Square", size * 2, Colour.Black);
        else
            parent.AddWidget<TextureWidget>(name, size).Texture = picture;
    }

    private static readonly Texture pale = Grey("Pale", (u, v) =>
    {
        // Round like the shade in the picture's corners: straight edges would be seen as a frame where all is white.
        var far = new Vector2((u - 0.5f) * 2.7f, (v - 0.5f) * 1.6f).Length();
        return 0.1f + 0.4f * Smoothing.SmoothStep(0.4f, 1.5f, far);
    }), snow = Grey("Snow", (u, v) => 0.25f + 0.7f * TileNoise.Hash((int)(u * 256), (int)(v * 256)));

    /// <summary>White of that strength.</summary>
    private static Texture Grey(string name, Func<float, float, float> strength)
    {
        const int Side = 256;
        var pixels = new byte[Side * Side * 4];
        for (var i = 0; i < Side * Side; i++)
        {
            pixels.AsSpan(i * 4, 3).Fill(225);
            pixels[i * 4 + 3] = (byte)(255 * Math.Clamp(strength((i % Side + 0.5f) / Side, (i / Side + 0.5f) / Side), 0, 1));
        }
        return new Texture(Side, Side, pixels) { Name = name, Wrap = TextureWrap.Clamp };
    }
}

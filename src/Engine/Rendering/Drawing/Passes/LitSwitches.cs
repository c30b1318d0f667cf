namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// What the shader of a lit thing has to do. Its files ask for the same names in capitals: <c>#ifdef BAKED</c>. Each combination
/// that is drawn has a shader of its own.
/// </summary>
[Flags]
internal enum LitSwitches
{
    /// <summary>Its light is kept in the scene's light map.</summary>
    Baked = 1,

    /// <summary>It reflects its surroundings.</summary>
    Mirrors = 2,

    Lamps = 4,
    Glass = 8,

    /// <summary>A texture says where it glows.</summary>
    Pattern = 16,

    /// <summary>Its texture holds the bumps too.</summary>
    Relief = 32,

    /// <summary>Under an open sky, with a sun.</summary>
    Open = 64,

    /// <summary>Wires and bars, which must stay visible from afar.</summary>
    Fine = 128,

    /// <summary>It moves in the wind, like a flag.</summary>
    Flutters = 256,

    /// <summary>Without shine, for weak machines.</summary>
    Even = 512,

    /// <summary>It reaches into the sea of clouds.</summary>
    Sinks = 1024,

    /// <summary>A lamp throws sharp shadows on it.</summary>
    Shaded = 2048,

    /// <summary>A pane without a texture or bumps.</summary>
    Bare = 4096,

    /// <summary>Under an open sky, but no sun falls on what is seen of it.</summary>
    Sunless = 8192,

    /// <summary>Only a part of it is drawn: see <see cref="Drawing.Cut"/>.</summary>
    Cut = 16384,
}

internal static class LitSwitchNames
{
    public static string ForShader(this LitSwitches switches) =>
        switches == 0 ? "" : switches.ToString().Replace(",", "").ToUpperInvariant();
}

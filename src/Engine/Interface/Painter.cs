using SkiaSharp;

namespace Velorn.Engine.Interface;

/// <summary>What widgets draw with.</summary>
public sealed class Painter
{
    public SKCanvas Canvas { get; internal set; } = null!;

    /// <summary>The alpha of everything above the widget.</summary>
    public float Alpha { get; internal set; } = 1;
}

/// <summary>How a widget was last drawn, to tell whether it must be drawn again.</summary>
internal sealed class DrawnState
{
    public int Version;
}

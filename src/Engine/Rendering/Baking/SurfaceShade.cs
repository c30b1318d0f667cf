namespace Velorn.Engine.Rendering.Baking;

/// <summary>What <see cref="SunShade"/> knows of a surface.</summary>
internal sealed class SurfaceShade
{
    /// <summary>
    /// For each patch of its layout: whether fixed things keep the sun from all of it. Not worked out for what is turned away from
    /// the sun.
    /// </summary>
    public bool[] IsShaded = [];

    /// <summary>The sides on which sun may fall; null when it may fall on any.</summary>
    public SunnySide[]? SunnySides;

    /// <summary>
    /// Large even sides on which no sun falls, the largest first, and whether that is because others shade them. Null until somebody
    /// asks for them.
    /// </summary>
    public (Plane Face, bool IsShaded)[]? SunlessSides;

    /// <summary>How many of the things that kept the sun from it are gone.</summary>
    public int Uncovered;
}

/// <summary>A side of a fixed thing that is turned to the sun.</summary>
/// <param name="Face">Where it lies, if it is even: from behind it nobody sees it.</param>
/// <param name="IsShaded">Whether other fixed things keep the sun from all of it.</param>
internal readonly record struct SunnySide(Plane? Face, bool IsShaded);

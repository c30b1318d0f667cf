namespace Velorn.Engine.Rendering.Drawing;

/// <summary>What is drawn of a thing in software drawing: see <see cref="Cutting"/>. Empty planes leave all of it.</summary>
/// <param name="First">Only what lies before it.</param>
/// <param name="Side">Only the side that lies in it.</param>
/// <param name="IsRest">All but that side instead.</param>
internal readonly record struct Cut(Plane First, Plane Side, bool IsRest)
{
    /// <summary>What lies so far behind a side still belongs to it, in metres.</summary>
    public const float SideDepth = 0.0005f;
}

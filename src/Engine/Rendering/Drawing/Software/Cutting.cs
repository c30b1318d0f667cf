using Silk.NET.OpenGL;

namespace Velorn.Engine.Rendering.Drawing;

/// <summary>
/// Large things in two or more parts. Software drawing does for all pixels of a thing what a few of them need: looks for the sun, and
/// for the clouds in which its foot is lost. So those are drawn apart from the others.
/// </summary>
internal sealed class Cutting(GraphicsContext context)
{
    /// <summary>A part of a thing, and what is different for its pixels.</summary>
    public readonly record struct Part(bool Sinks, bool IsSunless, Cut Cut);

    /// <summary>No thing has more parts.</summary>
    public const int MostParts = 4;

    /// <summary>The least size of what is cut, relative to its distance.</summary>
    private const float LeastSize = 0.25f;

    /// <summary>Each part is drawn with all the thing's corners.</summary>
    private const int MostTriangles = 1000;

    /// <summary>In metres. Parts overlap a little, or the sky might shine through between them.</summary>
    private const float Overlap = 0.0002f;

    private readonly GL gl = context.Gl;
    private bool isOn;

    /// <summary>Materials on which light falls from behind are not divided, nor is what moves in the wind.</summary>
    /// <param name="nearest">The square of its distance; below 0 it is always large enough.</param>
    public bool IsWorth(MeshRenderer renderer, Material material, float nearest) => material is { Shading: Shading.Lit, IsTwoSided: false, LetsThrough: 0, OutlineWidth: 0 }
        && renderer is { Sway: 0, Flutter: 0, Grown: 1 } && renderer.Mesh!.TriangleCount <= MostTriangles
        && renderer.LastBounds.Size.LengthSquared() > LeastSize * LeastSize * nearest
        && context.Use(renderer.Mesh).FinenessOf(0).X == 0;

    /// <summary>What lies above the clouds apart from what is lost in them, and a large side without sun apart from all others.</summary>
    /// <param name="whole">The thing itself.</param>
    /// <param name="sunless">That side, if there is one.</param>
    /// <param name="clouds">Their height, if there are any.</param>
    /// <param name="parts">Has room for <see cref="MostParts"/>.</param>
    /// <returns>Those that there are.</returns>
    public static ReadOnlySpan<Part> Divide(Part whole, Plane? sunless, float? clouds, float eyeHeight, Span<Part> parts)
    {
        // From within the clouds all is seen through them.
        if (!whole.Sinks || clouds is not { } height || eyeHeight < height + Overlap)
            return parts[..AddSides(whole, sunless, parts)];
        var count = AddSides(whole with { Sinks = false, Cut = new Cut(new Plane(0, 1, 0, -height), default, false) }, sunless, parts);
        count += AddSides(whole with { Cut = new Cut(new Plane(0, -1, 0, height + Overlap), default, false) }, sunless, parts[count..]);
        return parts[..count];
    }

    /// <summary>Lets the device leave out all but a part of what is drawn next.</summary>
    /// <param name="shader">Null where nothing is cut.</param>
    public void Use(ShaderProgram? shader, in Cut cut, Vector3 eye)
    {
        if (isOn != (cut != default))
        {
            isOn = !isOn;
            foreach (var distance in (ReadOnlySpan<EnableCap>)[EnableCap.ClipDistance0, EnableCap.ClipDistance1])
            {
                if (isOn)
                    gl.Enable(distance);
                else
                    gl.Disable(distance);
            }
        }
        if (isOn)
        {
            // Where the rest begins is told by its triangles: a rim of it that was cut off would stay in the shade with the side.
            var side = cut.IsRest ? Vector4.UnitW : FromEye(cut.Side) + new Vector4(0, 0, 0, Cut.SideDepth);
            shader!.Set("cuts", (ReadOnlySpan<Vector4>)[FromEye(cut.First), side]);
        }

        Vector4 FromEye(in Plane plane) => new(plane.Normal, Plane.DotCoordinate(plane, eye));
    }

    /// <returns>How many there are now.</returns>
    private static int AddSides(in Part part, Plane? sunless, Span<Part> parts)
    {
        if (sunless is not { } side)
        {
            parts[0] = part;
            return 1;
        }
        parts[0] = part with { IsSunless = true, Cut = part.Cut with { Side = side } };
        parts[1] = part with { Cut = part.Cut with { Side = side, IsRest = true } };
        return 2;
    }
}

using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>
/// Large things in two or more parts. Software drawing does for all pixels of a thing what a few of them need: looks for the sun, and
/// for the clouds in which its foot is lost. So those are drawn apart from the others.
/// </summary>
public sealed partial class SceneRenderer
{
    /// <summary>The least size of what is cut, relative to its distance.</summary>
    private const float LeastCut = 0.25f;

    /// <summary>Each part is drawn with all the thing's corners.</summary>
    private const int MostCutTriangles = 1000;

    /// <summary>In metres. Parts overlap a little, or the sky might shine through between them.</summary>
    private const float CutOverlap = 0.0002f;

    private bool isCutting;

    /// <summary>Materials on which light falls from behind are not divided, nor is what moves in the wind.</summary>
    private bool IsWorthCutting(MeshRenderer renderer, Material material, float nearest) => context.IsSoftware && sun != null
        && material is { Shading: Shading.Lit, IsTwoSided: false, LetsThrough: 0, OutlineWidth: 0 }
        && renderer is { Sway: 0, Flutter: 0, Grown: 1 } && renderer.Mesh!.TriangleCount <= MostCutTriangles
        && (isRehearsing || renderer.LastBounds.Size.LengthSquared() > LeastCut * LeastCut * nearest)
        && context.Use(renderer.Mesh).FinenessOf(0).X == 0;

    /// <summary>What lies above the clouds apart from what is lost in them, and a large side without sun apart from all others.</summary>
    private void AddCut(in BatchKey key, MeshRenderer renderer, float distance)
    {
        var side = key.IsSunless || key.Material.IsEven && hasShine || key.Material.EmissionMap != null || !knowsSunless ? null : lightMap.Bake!.SunlessSide(renderer, eye.Place);
        // From within the clouds all is seen through them.
        if (!key.Sinks || stage.Surroundings.Clouds is not { } clouds || eye.Place.Y < clouds.Height + CutOverlap)
        {
            AddSides(key, side, renderer, distance);
            return;
        }
        AddSides(key with { Sinks = false, Cut = new Cut(new Plane(0, 1, 0, -clouds.Height), default, false) }, side, renderer, distance);
        AddSides(key with { Cut = new Cut(new Plane(0, -1, 0, clouds.Height + CutOverlap), default, false) }, side, renderer, distance);
    }

    private void AddSides(in BatchKey key, Plane? sunless, MeshRenderer renderer, float distance)
    {
        if (sunless is not { } side)
        {
            Add(key, renderer, distance);
            return;
        }
        Add(key with { IsSunless = true, Cut = key.Cut with { Side = side } }, renderer, distance);
        Add(key with { Cut = key.Cut with { Side = side, IsRest = true } }, renderer, distance);
    }

    /// <param name="shader">Null where nothing is cut.</param>
    private void UseCut(ShaderProgram? shader, in Cut cut)
    {
        if (isCutting != (cut != default))
        {
            isCutting = !isCutting;
            foreach (var distance in (ReadOnlySpan<EnableCap>)[EnableCap.ClipDistance0, EnableCap.ClipDistance1])
            {
                if (isCutting)
                    gl.Enable(distance);
                else
                    gl.Disable(distance);
            }
        }
        if (isCutting)
        {
            // Where the rest begins is told by its triangles: a rim of it that was cut off would stay in the shade with the side.
            var side = cut.IsRest ? Vector4.UnitW : FromEye(cut.Side) + new Vector4(0, 0, 0, Cut.SideDepth);
            shader!.Set("cuts", (ReadOnlySpan<Vector4>)[FromEye(cut.First), side]);
        }

        Vector4 FromEye(in Plane plane) => new(plane.Normal, Plane.DotCoordinate(plane, eye.Place));
    }
}

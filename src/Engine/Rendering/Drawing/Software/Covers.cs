using Silk.NET.OpenGL;
using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>
/// Large things are often drawn before others that cover them: a wall before the floor above it, whose middle is further away.
/// Without a graphics card each pixel of them takes its time, so the depths of those that cover others are drawn ahead.
/// </summary>
public sealed partial class SceneRenderer
{
    /// <summary>The least size of things that are looked at, relative to their distance.</summary>
    private const float LeastCover = 0.5f;

    /// <summary>Things with more triangles are not looked at.</summary>
    private const int MostCoverTriangles = 300;

    /// <summary>What spares fewer pixels is not worth its depths: as a part of the picture, and of the pixels on which it is seen.</summary>
    private const float LeastSpared = 0.005f, LeastSparedOfSeen = 0.05f;

    private readonly CoverSketch coverSketch = new();
    private readonly List<(int Order, MeshRenderer Renderer)> large = [];
    private (int Seen, int Spared)[] found = new (int, int)[64];
    private bool anyCovers;

    /// <summary>Finds out what covers others in the picture that was sorted last.</summary>
    private void FindCovers()
    {
        anyCovers = false;
        if (!context.IsSoftware || world.Display.Width * world.Display.Height < LeastPixels)
            return;
        Times.Begin("covers");
        GatherLarge();
        coverSketch.Begin(ToSketch);
        foreach (var (_, renderer) in large)
            coverSketch.Add(renderer.Mesh!, renderer.LastPlace);
        if (found.Length < large.Count)
            found = new (int, int)[large.Count * 2];
        coverSketch.Count(found);
        for (var i = 0; i < large.Count; i++)
        {
            if (found[i].Spared < Math.Max(LeastSpared * CoverSketch.Size, LeastSparedOfSeen * found[i].Seen))
                continue;
            large[i].Renderer.CoversAt = foundLook;
            anyCovers = true;
        }
        large.Clear();
    }

    /// <summary>In the order in which they are drawn.</summary>
    private void GatherLarge()
    {
        var order = 0;
        foreach (var first in rows)
        {
            for (var batch = first; batch != null; batch = batch.Next)
                batch.Order = order++;
        }
        MeshRenderer? last = null;
        foreach (var (batch, _, renderer) in pieces)
        {
            // All pieces of a thing lie side by side.
            if (renderer != last && batch.Count > 0 && renderer.Mesh!.TriangleCount <= MostCoverTriangles && KeepsItsShape(batch) && IsSolid(renderer, LeastCover))
                large.Add((batch.Order, renderer));
            last = renderer;
        }
        large.Sort(static (one, other) => one.Order.CompareTo(other.Order));
    }

    /// <summary>
    /// Whether it is drawn just where its corners are, and seen from its front alone. The edges of what is cut may lie a pixel further
    /// in, and nothing would be drawn there.
    /// </summary>
    private static bool KeepsItsShape(Batch batch) =>
        batch.Key is { Material: { Shading: Shading.Lit or Shading.Unlit, IsTwoSided: false }, Cut: var cut } && cut == default && !batch.Group.Dress.IsFine;

    private void DrawCovers()
    {
        if (!anyCovers)
            return;
        gl.ColorMask(false, false, false, false);
        gl.Enable(EnableCap.CullFace);
        // A little behind the things themselves, which are drawn over them later.
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(1, 4);
        Use("depth.vert", "depth.frag").Set("toPicture", eye.ToPicture);
        foreach (var (batch, number, renderer) in pieces)
        {
            if (renderer.CoversAt == foundLook && KeepsItsShape(batch))
                context.Use(batch.Key.Mesh).Draw(batch.Key.Part, instanceBuffer, batch.First + number, 1);
        }
        gl.Disable(EnableCap.PolygonOffsetFill);
        gl.ColorMask(true, true, true, true);
    }
}

using Velorn.Engine.Rendering.Drawing;

namespace Velorn.Engine.Rendering;

/// <summary>
/// Software drawing works out all corners and triangles on one thread, while the others wait for pixels to fill in. So it gets only
/// those triangles that may be seen: most look away, or lie beside the picture.
/// </summary>
public sealed partial class SceneRenderer
{
    /// <summary>Shapes with more of them care for themselves.</summary>
    private const int MostChosen = 20_000;

    /// <summary>
    /// The picture's size, as a part of what counts as seen: what is thinner than a pixel is drawn wider, and may reach into it from beside.
    /// </summary>
    private const float Within = 0.99f;

    private readonly ChosenTriangles? chosen;

    /// <summary>For what was sorted last. What is not seen at all is left out of its row.</summary>
    private void ChooseTriangles()
    {
        // Shaders are only ready once something was drawn with them.
        if (chosen == null || isRehearsing)
            return;
        Times.Begin("choose");
        chosen.Clear();
        var toPicture = eye.ToPicture * Matrix4x4.CreateScale(Within, Within, 1);
        var kept = 0;
        for (var i = 0; i < rows.Count; i++)
        {
            Batch? last = null;
            for (var batch = rows[i]; batch != null; batch = batch.Next)
            {
                if (!Choose(batch, toPicture))
                    continue;
                if (last == null)
                    rows[kept++] = batch;
                else
                    last.Next = batch;
                last = batch;
            }
            if (last != null)
                last.Next = null;
        }
        rows.RemoveRange(kept, rows.Count - kept);
        chosen.Send();
    }

    /// <returns>Whether anything of it may be seen.</returns>
    private bool Choose(Batch batch, in Matrix4x4 toPicture)
    {
        var (mesh, part, material) = (batch.Key.Mesh, batch.Key.Part, batch.Key.Material);
        if (batch.Key.Flutter > 0 || mesh.HasBlades || mesh.Gap > 0 || material.OutlineWidth > 0 || mesh.TriangleCount > MostChosen)
            return true;
        var triangles = context.Use(mesh).TrianglesOf(part, mesh);
        var written = triangles.Choose(instances.AsSpan(batch.First, batch.Count), eye.Place, material.IsTwoSided, toPicture, batch.Key.Cut, chosen!.Ask(triangles.Count));
        batch.Chosen = chosen.Keep(written);
        if (written > 0)
            return true;
        batch.Count = 0;
        return false;
    }
}

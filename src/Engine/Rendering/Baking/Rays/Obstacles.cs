namespace Velorn.Engine.Rendering.Baking;

/// <summary>A solid object and its position when it was checked.</summary>
/// <param name="Surface">The surface with its baked light, if it has one.</param>
/// <param name="Index">The renderer's index in the scene; -1 if it was added later.</param>
internal sealed record StandingThing(MeshRenderer Renderer, Mesh Mesh, Matrix4x4 Place, BakedSurface? Surface, int Index = -1)
{
    /// <summary>Replaced when the same scene is reloaded, and so is its mesh.</summary>
    public MeshRenderer Renderer { get; private set; } = Renderer;

    public Mesh Mesh { get; private set; } = Mesh;

    /// <summary>Continues with the same object, built again.</summary>
    public void ContinueWith(MeshRenderer again) => (Renderer, Mesh) = (again, again.Mesh!);

    public Bounds Bounds { get; } = Mesh.Bounds.Transformed(Place);
}

/// <summary>All solid objects that can block light. It never changes: when something moves, a new one is made.</summary>
internal sealed class Obstacles
{
    /// <summary>The positions of a triangle's corners on its surface; unused for objects without baked light.</summary>
    private readonly record struct Piece(BakedSurface? Surface, Vector2 A, Vector2 B, Vector2 C);

    private readonly Piece[] pieces;

    /// <summary>The end of each object's triangles, if this is the start of a scene.</summary>
    private readonly int[] ends = [];
    private readonly Obstacles? beginning;

    /// <summary>The obstacles at the start of a scene.</summary>
    public Obstacles(StandingThing[] things)
    {
        Things = things;
        (pieces, var corners) = Collect(things, ends = new int[things.Length]);
        Rays = new RayScene(corners);
    }

    /// <summary>
    /// The obstacles at a later time. Only the differences to the start are processed, because this runs whenever something
    /// comes to rest.
    /// </summary>
    /// <param name="things">First the objects that were there at the start, in the same order.</param>
    public Obstacles(StandingThing[] things, Obstacles beginning)
    {
        (Things, this.beginning) = (things, beginning);
        var gone = new bool[beginning.pieces.Length];
        var same = 0;
        for (var i = 0; i < beginning.Things.Length; i++)
        {
            if (same < things.Length && ReferenceEquals(things[same], beginning.Things[i]))
                same++;
            else
                gone.AsSpan((i == 0 ? 0 : beginning.ends[i - 1])..beginning.ends[i]).Fill(true);
        }
        var come = things[same..];
        (pieces, var corners) = Collect(come, new int[come.Length]);
        Rays = new RayScene(corners, beginning.Rays, gone);
    }

    private static (Piece[], Vector3[]) Collect(StandingThing[] things, int[] ends)
    {
        var solid = new List<(StandingThing Thing, int Part)>(things.Length);
        var triangles = 0;
        foreach (var (i, thing) in things.Index())
        {
            for (var part = 0; part < thing.Mesh.Parts.Count; part++)
            {
                // Lamps shine through their own glass.
                if (thing.Renderer.MaterialOf(part) is not { IsTransparent: false } material || IsLamp(material))
                    continue;
                solid.Add((thing, part));
                triangles += thing.Mesh.Parts[part].Length / 3;
            }
            ends[i] = triangles;
        }
        var pieces = new Piece[triangles];
        var corners = new Vector3[triangles * 3];
        var first = 0;
        foreach (var (thing, part) in solid)
        {
            var count = thing.Mesh.Parts[part].Length / 3;
            Add(thing, part, corners.AsSpan(first * 3, count * 3), pieces.AsSpan(first, count));
            first += count;
        }
        return (pieces, corners);
    }

    public StandingThing[] Things { get; }

    public RayScene Rays { get; }

    /// <summary>The surface point hit by a ray, as an index into all points; -1 for objects without baked light.</summary>
    public int PointOf(in RayHit hit)
    {
        var before = beginning?.pieces.Length ?? 0;
        var piece = hit.Triangle < before ? beginning!.pieces[hit.Triangle] : pieces[hit.Triangle - before];
        if (piece.Surface is not { } surface)
            return -1;
        var uv = piece.A + (piece.B - piece.A) * hit.B + (piece.C - piece.A) * hit.C;
        return surface.First + Math.Min((int)uv.Y, surface.Layout.Height - 1) * surface.Layout.Width
            + Math.Min((int)uv.X, surface.Layout.Width - 1);
    }

    private static void Add(StandingThing thing, int part, Span<Vector3> corners, Span<Piece> pieces)
    {
        var (_, mesh, place, surface, _) = thing;
        var isMirrored = place.GetDeterminant() < 0;
        var uvs = surface?.Layout.Uvs;
        var ends = mesh.Parts[part];
        for (var i = 0; i < ends.Length; i += 3)
        {
            int a = ends[i], b = ends[i + 1], c = ends[i + 2];
            if (isMirrored)
                (b, c) = (c, b);
            corners[i] = Vector3.Transform(mesh.Vertices[a].Position, place);
            corners[i + 1] = Vector3.Transform(mesh.Vertices[b].Position, place);
            corners[i + 2] = Vector3.Transform(mesh.Vertices[c].Position, place);
            if (uvs != null)
                pieces[i / 3] = new Piece(surface, uvs[a], uvs[b], uvs[c]);
        }
    }

    private static bool IsLamp(Material material) =>
        LightMaths.Luminance(material.Glow) > 1.5f;
}

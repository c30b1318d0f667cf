using System.Collections.Concurrent;

namespace Velorn.Templates;

/// <summary>Walkways, stairs and railings.</summary>
public static class Walkways
{
    public const float RailHeight = 1.05f;

    private const float RailWidth = 0.07f;

    /// <summary>Without bright spots: the post that mirrored a lamp would shine white among the dark ones.</summary>
    private static readonly Material post = Surfaces.Paint.Dress(new Material("Rail post")
    {
        Colour = Palette.Casing.Colour, Smoothness = Palette.Casing.Smoothness, HasHighlights = false,
    }, 1);

    private static readonly ConcurrentDictionary<(float Length, float Rise, bool HasFirstPost, float Before, float After), Mesh> railPieces = [];

    /// <summary>
    /// Steps rising along the z axis from the middle of their front edge. The collider is a slope, so that the
    /// camera moves smoothly.
    /// </summary>
    public static SceneObject Stairs(SceneObject parent, Vector3 at, float yaw, float width, float height, float depth, Material material)
    {
        var stairs = parent.Detail("Stairs", Shapes.Stairs(width, height, depth, StepsIn(height)), material, at, new Vector3(0, yaw, 0));
        var slope = Shapes.Ramp(width, height, depth);
        stairs.Add<MeshCollider>(collider => collider.Mesh = CollisionMesh.Of(slope));
        return stairs;
    }

    /// <summary>The number of steps of a flight of stairs.</summary>
    public static int StepsIn(float height) => (int)MathF.Round(height / 0.17f);

    /// <summary>A plate hanging over the drop, a line of amber around its edge.</summary>
    public static SceneObject HangingSlab(SceneObject parent, Vector3 at, float size, float rods)
    {
        var slab = parent.Group("Hanging slab", at);
        slab.Block("Plate", new Vector3(-size / 2, -0.35f, -size / 2), new Vector3(size / 2, 0, size / 2), Palette.PaleFloor, 0.04f);
        var line = Shapes.Box(size - 0.1f, 0.05f, 0.03f);
        var reach = size / 2 + 0.005f;
        for (var side = 0; side < 4; side++)
        {
            var (sin, cos) = MathF.SinCos(side * MathF.PI / 2);
            slab.Detail("Line", line, Palette.Amber, new Vector3(sin * reach, -0.12f, cos * reach), new Vector3(0, side * 90, 0));
        }
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            slab.Fine("Rod", Shapes.Cylinder(0.035f, rods, 6), [Palette.WornBrass], new Vector3(x * (size / 2 - 0.15f), rods / 2, z * (size / 2 - 0.15f)));
        return slab;
    }

    /// <summary>An amber line along a floor's edge, right at the top: a narrow rim over it would be dashed from afar.</summary>
    /// <param name="middle">Of the edge. The floor lies ahead of it, along its z axis.</param>
    public static void Edge(SceneObject parent, Vector3 middle, float length, float yaw = 0) =>
        parent.Detail("Edge", Shapes.Box(length, 0.06f, 0.04f), Palette.Amber, middle + Vector3.Transform(new(0, -0.028f, 0.01f), Angles.FromEuler(0, yaw, 0)), new(0, yaw, 0));

    /// <summary>A handrail along the edge of floors and flights of stairs, made of equal pieces. Where it turns, there is one post.</summary>
    /// <param name="places">Its ends and corners. One that ends where it begins is closed.</param>
    public static SceneObject Railing(SceneObject parent, params ReadOnlySpan<Vector3> places)
    {
        var railing = parent.Group("Railing");
        var closing = places[0] == places[^1] ? places[^1] - places[^2] : default;
        for (var i = 0; i + 1 < places.Length; i++)
        {
            var way = places[i + 1] - places[i];
            var before = i > 0 ? places[i] - places[i - 1] : closing;
            var after = i + 2 < places.Length ? places[i + 2] - places[i + 1] : closing == default ? default : places[1] - places[0];
            AddRail(railing, places[i], way, before == default, Over(before, way), Over(way, after));
        }
        return railing;
    }

    private static void AddRail(SceneObject railing, Vector3 from, Vector3 way, bool hasFirstPost, float before, float after)
    {
        var length = (way with { Y = 0 }).Length();
        var rail = new SceneObject("Rail", railing) { LocalPosition = from, LocalRotation = Angles.Look(way with { Y = 0 }) };
        var pieces = Math.Max(1, (int)MathF.Round(length / 1.6f));
        for (var i = 0; i < pieces; i++)
        {
            var piece = RailPiece(MathF.Round(length / pieces, 2), MathF.Round(way.Y / pieces, 2), hasFirstPost && i == 0, i == 0 ? before : 0, i == pieces - 1 ? after : 0);
            rail.Fine("Piece", piece, [post, Palette.WornBrass, Palette.Steel], new Vector3(0, way.Y, length) * ((i + 0.5f) / pieces));
        }
        var stop = rail.Barrier("Stop", new Vector3(-0.05f, 0, 0), new Vector3(0.05f, RailHeight + 0.25f, way.Length()));
        stop.Layer = GameLayers.PlayerCollisionOnly;
        var slope = Angles.Look(new Vector3(0, way.Y, length));
        (stop.LocalPosition, stop.LocalRotation) = (Vector3.Transform(stop.LocalPosition, slope), slope);
    }

    /// <summary>How far the handrail goes on over its last post: at a corner until it fills it.</summary>
    private static float Over(Vector3 way, Vector3 next)
    {
        if (way == default || next == default)
            return 0.015f;
        var straight = Vector3.Dot(Vector3.Normalize(way with { Y = 0 }), Vector3.Normalize(next with { Y = 0 }));
        return MathF.Round(RailWidth / 2 * MathF.Sqrt(MathF.Max(0, 1 - straight) / (1 + straight)), 3);
    }

    /// <summary>The posts are vertical, also on stairs. The first one belongs to the piece before, if there is one.</summary>
    private static Mesh RailPiece(float length, float rise, bool hasFirstPost, float before, float after)
    {
        if (railPieces.TryGetValue((length, rise, hasFirstPost, before, after), out var known))
            return known;
        var slope = Angles.Look(new Vector3(0, rise, length));
        var along = new Vector2(length, rise).Length();
        var build = new MeshBuilder();
        foreach (var end in (ReadOnlySpan<float>)(hasFirstPost ? [-0.5f, 0.5f] : [0.5f]))
            build.Box(new Vector3(0, RailHeight / 2 + end * rise, end * length), new Vector3(0.03f, RailHeight, 0.05f));
        build.NextPart().Add(Shapes.Box(RailWidth, 0.04f, before + along + after), new Vector3(0, RailHeight, 0) + Vector3.Transform(new Vector3(0, 0, (after - before) / 2), slope), slope);
        build.NextPart();
        foreach (var height in (ReadOnlySpan<float>)[0.35f, 0.68f])
            build.Add(Shapes.Box(0.012f, 0.012f, along), new Vector3(0, height, 0), slope);
        return railPieces[(length, rise, hasFirstPost, before, after)] = build.Build("Rail piece", isMeasured: false);
    }

    /// <summary>A metal deck on two beams: one sees the drop between its bars.</summary>
    public static SceneObject Grating(SceneObject parent, Vector3 from, Vector3 to)
    {
        var size = Vector3.Abs(to - from);
        var grating = parent.Group("Grating", (from + to) / 2);
        var alongZ = size.Z >= size.X;
        var (length, width, yaw) = alongZ ? (size.Z, size.X, 0f) : (size.X, size.Z, 90f);
        var deck = grating.Group("Deck", default, yaw);
        deck.Detail("Bars", Bars(width, length), grate);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            deck.Detail("Beam", Shapes.BevelledBox(0.08f, 0.2f, length, 0.015f), Palette.Casing, new Vector3(side * (width / 2 - 0.04f), -0.08f, 0));
        grating.Barrier("Hold", new Vector3(-size.X / 2, -0.2f, -size.Z / 2), new Vector3(size.X / 2, 0.02f, size.Z / 2));
        return grating;
    }

    /// <summary>From the middle of one bar to the next, about, and the width of a bar.</summary>
    private const float Pitch = 0.16f, Bar = 0.1f;

    /// <summary>Eight bars, and the shade between them for where one sees no longer through.</summary>
    private static readonly Material grate = Surfaces.Make("Grate", (u, v) =>
    {
        const float bars = 8;
        var toMiddle = MathF.Abs(v * bars % 1 - 0.5f) * Pitch;
        var on = Smoothing.SmoothStep(Bar / 2 + 0.003f, Bar / 2 - 0.001f, toMiddle);
        var wear = TileNoise.Cloud(u, v, 5, 3, 61);
        return new SurfacePoint(float.Lerp(0.25f, 0.94f + wear * 0.07f, on), 0, on * (0.85f + wear * 0.3f));
    }).Dress(new Material("Grate") { Colour = Palette.Deck.Colour, Smoothness = Palette.Deck.Smoothness }, 8 * Pitch);

    private static Mesh Bars(float width, float length)
    {
        const float height = 0.03f;
        var build = new MeshBuilder();
        var count = (int)(length / Pitch);
        Vector3 right = new(width - 0.1f, 0, 0), up = new(0, height, 0), ahead = new(0, 0, Bar);
        for (var i = 0; i < count; i++)
        {
            // Its faces lie on the texture where a bar is.
            var near = new Vector3(0, 0, (i + 0.5f) * length / count - length / 2) - (right + up + ahead) / 2;
            var middle = (i + 0.5f) * Pitch;
            build.Rectangle(near + up + ahead, right, -ahead, new Vector2(0, -middle - Bar / 2));
            build.Rectangle(near, right, ahead, new Vector2(0, middle - Bar / 2));
            build.Rectangle(near + up, right, -up, new Vector2(0, middle - height / 2));
            build.Rectangle(near + right + up + ahead, -right, -up, new Vector2(0, middle - height / 2));
        }
        return build.Build("Bars", gap: length / count - Bar);
    }
}

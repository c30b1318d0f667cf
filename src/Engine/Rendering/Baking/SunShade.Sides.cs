namespace Velorn.Engine.Rendering.Baking;

/// <summary>Works out once for a scene which sides of fixed things lie in the shade.</summary>
internal sealed partial class SunShade
{
    /// <summary>What keeps the sun from a place: the number of a triangle, or -1.</summary>
    private readonly record struct ShadowPoint(Vector3 Place, int Triangle);

    /// <summary>From one ray to the next where shadows meet, in metres. More where nobody comes close: see <see cref="Mesh.LightDetail"/>.</summary>
    private const float RayGap = 0.06f;

    /// <summary>The outermost rays start so far within a surface, in metres.</summary>
    private const float FromEdge = 0.02f;

    /// <summary>Shadows are looked up so far from a surface, in metres.</summary>
    private const float OffSurface = 0.03f;

    /// <summary>Things with more sides to the sun count as sunny: they would have to be asked for in each frame.</summary>
    private const int MostSunnySides = 24;

    private const float LongestShadow = 200;

    /// <summary>A side is large if it has so much of the largest one.</summary>
    private const float LeastSide = 0.25f;

    private (Plane Face, bool IsShaded)[] FindSunlessSides(BakedSurface surface)
    {
        // What is mirrored shows its other sides.
        if (surface.Shade.IsShaded.Length == 0 || surface.Place.GetDeterminant() <= 0)
            return [];
        var sides = new List<(Plane Face, float Size, bool FacesSun, bool IsSunny)>();
        for (var i = 0; i < surface.Shade.IsShaded.Length; i++)
        {
            if (FaceOf(surface, i) is not { } face)
                continue;
            var facesSun = FacesSun(surface, i);
            var (size, isSunny) = (SizeOf(surface, i), facesSun && !surface.Shade.IsShaded[i]);
            var at = sides.FindIndex(one => AreSame(one.Face, face));
            if (at < 0)
                sides.Add((face, size, facesSun, isSunny));
            else
                sides[at] = (face, sides[at].Size + size, sides[at].FacesSun || facesSun, sides[at].IsSunny || isSunny);
        }
        var least = sides.Select(static one => one.Size).DefaultIfEmpty().Max() * LeastSide;
        return [.. sides.Where(one => !one.IsSunny && one.Size >= least && IsOutermost(one.Face)).OrderByDescending(static one => one.Size).Select(static one => (one.Face, one.FacesSun))];

        bool IsOutermost(Plane face) =>
            Array.TrueForAll(surface.Mesh.VertexArray, one => Plane.DotCoordinate(face, Vector3.Transform(one.Position, surface.Place)) < 0.002f);
    }

    private static float SizeOf(BakedSurface surface, int patch)
    {
        var (vertices, size) = (surface.Mesh.VertexArray, 0f);
        foreach (var (a, b, c) in surface.Layout.TrianglesOf(patch))
            size += Vector3.Cross(vertices[b].Position - vertices[a].Position, vertices[c].Position - vertices[a].Position).Length();
        return size;
    }

    /// <summary>Finds out which of its patches other fixed things shade.</summary>
    public void FindShade(BakedSurface surface, Obstacles around)
    {
        if (scene.Sun is not { } sun)
            return;
        var patches = surface.Layout.Patches;
        surface.Shade.IsShaded = new bool[patches.Length];
        // Rooms that are shown later stand among other things.
        if (around != scene.FirstObstacles)
            return;
        var lit = surface.ShareOf(sun)?.At ?? [];
        for (var i = 0; i < patches.Length; i++)
            surface.Shade.IsShaded[i] = !Array.Exists(lit, at => IsOn(patches[i], at % surface.Layout.Width, at / surface.Layout.Width)) && IsShaded(surface, i);

        static bool IsOn(in LightPatch patch, int x, int y) =>
            x >= patch.Left && y >= patch.Top && x < patch.Left + patch.Width && y < patch.Top + patch.Height;
    }

    private bool IsShaded(BakedSurface surface, int patch)
    {
        var (vertices, turn, toSun) = (surface.Mesh.VertexArray, TurnOf(surface.Place), ToSun);
        var gap = RayGap / surface.Mesh.LightDetail;
        foreach (var (a, b, c) in surface.Layout.TrianglesOf(patch))
        {
            Vector3 normalA = NormalAt(a), normalB = NormalAt(b), normalC = NormalAt(c);
            if (Vector3.Dot(normalA, toSun) <= 0 && Vector3.Dot(normalB, toSun) <= 0 && Vector3.Dot(normalC, toSun) <= 0)
                continue;
            Vector3 atA = At(a), atB = At(b), atC = At(c), middle = (atA + atB + atC) / 3;
            if (!IsShaded(ShadowNear(atA, middle, normalA), ShadowNear(atB, middle, normalB), ShadowNear(atC, middle, normalC), gap))
                return false;
        }
        return true;

        Vector3 At(int vertex) => Vector3.Transform(vertices[vertex].Position, surface.Place);

        Vector3 NormalAt(int vertex) => Vector3.Normalize(Vector3.TransformNormal(vertices[vertex].Normal, turn));

        // A ray from the very edge might slip through between the walls that meet there.
        ShadowPoint ShadowNear(Vector3 corner, Vector3 middle, Vector3 normal) =>
            ShadowAt(corner + (middle - corner) * MathF.Min(0.5f, FromEdge / MathF.Max(Vector3.Distance(corner, middle), 1e-6f)) + normal * OffSurface);
    }

    /// <summary>
    /// Whether all of a triangle lies in the shade. That is certain where a single other triangle keeps the sun from its corners;
    /// elsewhere it is halved until no beam could fall between them.
    /// </summary>
    private bool IsShaded(in ShadowPoint a, in ShadowPoint b, in ShadowPoint c, float gap)
    {
        if (a.Triangle < 0 || b.Triangle < 0 || c.Triangle < 0)
            return false;
        if (a.Triangle == b.Triangle && a.Triangle == c.Triangle)
            return true;
        float ab = Vector3.DistanceSquared(a.Place, b.Place), bc = Vector3.DistanceSquared(b.Place, c.Place), ca = Vector3.DistanceSquared(c.Place, a.Place);
        if (MathF.Max(ab, MathF.Max(bc, ca)) < gap * gap)
            return ShadowAt(Somewhere(a.Place, b.Place, c.Place)).Triangle >= 0;
        if (bc > ab && bc >= ca)
            return Halve(b, c, a);
        return ca > ab ? Halve(c, a, b) : Halve(a, b, c);

        bool Halve(in ShadowPoint from, in ShadowPoint to, in ShadowPoint third)
        {
            var middle = ShadowAt((from.Place + to.Place) / 2);
            return IsShaded(from, middle, third, gap) && IsShaded(middle, to, third, gap);
        }
    }

    /// <summary>Not in rows like the corners, between which a long narrow beam could lie.</summary>
    private static Vector3 Somewhere(Vector3 a, Vector3 b, Vector3 c)
    {
        var seed = Vector3.Dot(a, new Vector3(71.3f, 37.9f, 53.7f));
        float u = MathF.Abs(seed) % 1, v = MathF.Abs(seed * 7.31f) % 1;
        return u + v > 1 ? a + (b - a) * (1 - u) + (c - a) * (1 - v) : a + (b - a) * u + (c - a) * v;
    }

    private ShadowPoint ShadowAt(Vector3 place) =>
        new(place, scene.FirstObstacles.Rays.Trace(place, ToSun, LongestShadow, out var hit) ? hit.Triangle : -1);

    private static Matrix4x4 TurnOf(in Matrix4x4 place)
    {
        Matrix4x4.Invert(place, out var inverse);
        return Matrix4x4.Transpose(inverse);
    }

    public void FindSunnySides(BakedSurface surface)
    {
        // What is mirrored shows its other sides.
        if (surface.Shade.IsShaded.Length == 0 || surface.Place.GetDeterminant() <= 0)
            return;
        var sides = new List<SunnySide>();
        for (var i = 0; i < surface.Shade.IsShaded.Length; i++)
        {
            if (!FacesSun(surface, i))
                continue;
            var side = new SunnySide(FaceOf(surface, i), surface.Shade.IsShaded[i]);
            if (side is { Face: null, IsShaded: false } || sides.Count == MostSunnySides)
                return;
            if (!sides.Exists(one => one.IsShaded == side.IsShaded && AreSame(one.Face, side.Face)))
                sides.Add(side);
        }
        surface.Shade.SunnySides = [.. sides];
    }

    private static bool AreSame(Plane? one, Plane? other) => one is { } a && other is { } b
        ? Vector3.DistanceSquared(a.Normal, b.Normal) < 1e-6f && MathF.Abs(a.D - b.D) < 0.002f : one == other;

    private bool FacesSun(BakedSurface surface, int patch)
    {
        var (vertices, turn, toSun) = (surface.Mesh.VertexArray, TurnOf(surface.Place), ToSun);
        foreach (var (a, b, c) in surface.Layout.TrianglesOf(patch))
        {
            if (Faces(a) || Faces(b) || Faces(c))
                return true;
        }
        return false;

        bool Faces(int vertex) => Vector3.Dot(Vector3.TransformNormal(vertices[vertex].Normal, turn), toSun) > 1e-4f;
    }

    /// <summary>The plane in which all of a patch lies; null when there is none.</summary>
    private static Plane? FaceOf(BakedSurface surface, int patch)
    {
        Plane? face = null;
        var vertices = surface.Mesh.VertexArray;
        foreach (var (a, b, c) in surface.Layout.TrianglesOf(patch))
        {
            Vector3 from = At(a), second = At(b), third = At(c);
            // Clockwise as seen from outside, with z pointing away from the eye.
            var across = Vector3.Cross(second - from, third - from);
            if (across.LengthSquared() < 1e-12f)
                continue;
            var normal = Vector3.Normalize(across);
            face ??= new Plane(normal, -Vector3.Dot(normal, from));
            if (Vector3.Dot(face.Value.Normal, normal) < 0.9999f || !IsOn(from) || !IsOn(second) || !IsOn(third))
                return null;
        }
        return face;

        Vector3 At(int vertex) => Vector3.Transform(vertices[vertex].Position, surface.Place);

        bool IsOn(Vector3 corner) => MathF.Abs(Plane.DotCoordinate(face.Value, corner)) < 0.005f;
    }
}
